// Four events in which tokens bring servants to the house.
#include "conf/conf.h"
#include "game/activity/sections.h"
#include "game/bag/bag.h"
#include "game/servant/servant.h"
#include "gameui/dialog.h"
#include "gameui/dress.h"
#include "gameui/icons.h"
#include "gameui/list.h"
#include "gameui/overseas.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/part.h"
#include "sc/event_hubs.h"
#include "sc/exchanges.h"
#include "sc/tracks.h"
#include "sornmvc/find.h"
#include "sornmvc/format.h"

namespace game::activity {

// Runs four exchange screens from one template, which differ in event id and layout number. On
// each draw candidatesOf turns the event's config into Candidate rows, and fillCandidate draws
// them with what the player owns. Pressing the button hands the row to invite, which asks first,
// checks again and then claims with the servant's id. Rows are copies made at drawing time, so
// invite reads the price afresh.
constexpr ArtPaths getServantNameIconUrl2{"disciple/compellation2/*.png"};  // second name picture
constexpr ArtPaths getfourWiseMenTitleUrl{"activity/5/title_*.png"};        // title of activity folder 5
constexpr ArtPaths getHeroinesBtnImgUrl{"activity/12/btn*.png"};            // heroines event button
constexpr ArtPaths getHeroinesBtnPressImgUrl{"activity/12/btn*_p.png"};     // heroines event button, pressed

static constexpr Id wiseMen = 270, generals = 271, heroines = 272, sons = 273;

namespace {
// Carries all that drawing and buying need, so neither has to know which of the four configs the
// row came from.
struct Candidate {
    Id event, servant, token;
    std::int64_t need;
    std::string dates;
};
}  // namespace

// One body serves four config types, which need to share just info and rwd with an id and a need.
template <class Config> static std::vector<Candidate> candidatesOf(Id event, const Config& cfg, Id token) {
    const std::string dates = lang("activity.time") + dateRange(cfg.info.sTime, cfg.info.eTime, DateForm::years);
    std::vector<Candidate> list;
    for (const auto& row : cfg.rwd) {
        // Servants missing from the hero table are dropped here, because fillCandidate later
        // indexes that table by the same id.
        if (!conf().hero.find(row.id)) continue;
        list.push_back({event, row.id, token, row.need, dates});
        // Not every row type has an itemid, so the access must be discarded at compile time for
        // those without. For the heroines, an itemid of 0 keeps the common token 138, and another
        // value replaces it for that row.
        if constexpr (requires { row.itemid; })
            if (event == heroines && row.itemid != 0) list.back().token = row.itemid;
    }
    return list;
}

static std::vector<Candidate> candidatesOf(Id event) {
    if (event == wiseMen) return candidatesOf(event, sc::jchuodong().jianchen.cfg, 130);
    if (event == generals) return candidatesOf(event, sc::jghuodong().jinguo.cfg, 129);
    if (event == heroines) return candidatesOf(event, sc::njhuodong().nvjiang.cfg, 138);
    // This takes every id not caught above, so a further event needs its own line before it.
    return candidatesOf(event, sc::wzljhuodong().wuzilj.cfg, 139);
}

static const servant::ServantRecord* ownServant(Id id) { return proxy<servant::ServantProxy>().getServantById(id); }

static void showSkills(const Node& box, const row::Hero& hero) {
    // Both grids are emptied first, or a second filling of the same box would add the skills
    // again.
    const Node aptitudes = box.at("scrollView").clear(), auras = box.at("scrollView2").clear();
    std::int64_t stars = 0;
    for (const Id id : hero.skills) {
        const auto& skill = conf().epSkill[id];
        const Node item = aptitudes.add(loadBox("activity/skillItem"));
        item.at("skillName").text(skill.name);
        item.at("starCnt").text("×" + toText(skill.star));
        stars += skill.star;
    }
    for (const Id id : hero.ghSkills) {
        const auto& skill = conf().pkSkill[id];
        const Node item = auras.add(loadBox("activity/ghSkillItem"));
        item.at("skillName").text(skill.name + "：" + skill.comm);
        setGHSkillItem(item, skill);
    }
    // The first child sets the cell size for its grid. A hero without skills of one kind leaves
    // that grid empty, and there is no first child to measure.
    for (const Node& grid : {aptitudes, auras})
        if (const auto items = grid.children(); !items.empty()) layoutBox(grid, items[0].size());
    // The sum over the first kind of skill alone: two skills with 3 and 4 stars show 7.
    box.at("zzText").text(toText(stars));
}

static void fillCandidate(const Node& box, const Candidate& one) {
    // Null means that he isn't in the house yet; the picture then uses dress 0, and the button
    // shows instead of the mark.
    const auto* owned = ownServant(one.servant);
    setServantImg(box.find("servantImg"), one.servant, owned ? owned->dress : 0);
    box.at("nameImg").image(getServantNameIconUrl2(one.servant));
    box.at("say").image(getfourWiseMenTitleUrl(one.servant)).visible(one.event == wiseMen);
    box.at("timeText").text(one.dates);
    // The event is copied because the countdown calls this after the reference to the candidate
    // may be gone.
    countDown(box.at("coolingText"), {.end = [event = one.event] { return entryOf(event).cd.next; }});
    showSkills(box, conf().hero[one.servant]);

    const std::int64_t tokens = bag::owned(one.token);
    const Node button = box.at("Button").visible(!owned);
    box.at("getedImg").visible(owned != nullptr);
    button.at("token").image(getSomeByKindAndId(1, one.token).icon);
    button.at("cntText").text(outOf(tokens, one.need));
    // Having exactly enough counts as enough: 10 of 10 is jade, 9 of 10 is coral.
    button.at("cntText").colour(tokens >= one.need ? "jade" : "coral");
    // Heroines can differ in token from row to row, so their button pictures are chosen by token
    // here and not fixed in the layout.
    if (one.event == heroines)
        button.as<engine::Button>().images(getHeroinesBtnImgUrl(one.token), getHeroinesBtnPressImgUrl(one.token));
}

static void invite(const Candidate& one) {
    // Builds the candidates again on each call, so the price is the current one. It is empty once
    // the servant has left the event's list.
    const auto price = [one] {
        const auto candidates = candidatesOf(one.event);
        const auto* now = findBy(candidates, &Candidate::servant, one.servant);
        return now ? std::optional(now->need) : std::nullopt;
    };
    bag::thingSure(one.token, lang("activity.zmmk"), price, [one, price] {
        // The question may stay open for a while, so tokens and ownership are looked at again when
        // it is answered, before anything is sent.
        if (bag::owned(one.token) < price()) return tip(lang("activity.zmbz"));
        if (ownServant(one.servant)) return tip(lang("activity.yymk"));
        getActRwd(one.event, one.servant);
    });
}

namespace {
template <Id Event, int Number> class ServantExchange : public Screen {
public:
    // The number completes the layout's name: ServantExchange<wiseMen, 5> loads
    // activity.actPopView5.
    ServantExchange() : Screen("activity.actPopView" + toText(Number)) {
        list_.on("invite", invite);
        // invite only sends the claim, so the message of success hangs on the proxy's signal.
        listen(proxy<ActivityProxy>().claimed, [] { tip(lang("activity.dhcg")); });
        draws([this] { showOrEmpty(list_, candidatesOf(Event)); });
    }

private:
    List<Candidate> list_{*this, "listView", "activity/actPopItem12", fillCandidate};
};
}  // namespace

void addServants(Package& package) {
    // Static, so that the lambda below can use it without a capture after this function has
    // returned.
    static constexpr View<> actPopView13{"game.activity.ActPopView13"};
    package.view<ServantExchange<wiseMen, 5>>(View<>{"game.activity.ActPopView5"});
    package.view<ServantExchange<generals, 6>>(View<>{"game.activity.ActPopView6"});
    package.view<ServantExchange<heroines, 12>>(View<>{"game.activity.ActPopView12"});
    package.view<ServantExchange<sons, 13>>(actPopView13);
    onInfo(types::sons, sons, [](Id) { actPopView13.show(); });
}

}  // namespace game::activity
