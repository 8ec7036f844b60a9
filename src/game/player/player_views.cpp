/*
 * Fills four screens from the player's record and the conf tables: his own sheet, his rank beside
 * the next one, the celebration of a promotion, and the household of another player. The first two
 * hand their painting to draws(), while the other two read their data once, in the constructor, so
 * it must be in place before they open. A promotion starts with the upLv command; when the upLevel
 * signal comes back, a comparison with the remembered rank decides whether the celebration opens.
 * Comparison and celebration both take their lines from privilegesOf, each with its own wording.
 */
#include "game/player/player_views.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/player.h"
#include "conf/wife.h"
#include "engine/action.h"
#include "game/fight/fight.h"
#include "game/story/story.h"
#include "game/universe/universe.h"
#include "gameui/effects.h"
#include "gameui/names.h"
#include "gameui/parts/part.h"
#include "gameui/parts/rules.h"
#include "gameui/parts/steps.h"
#include "gameui/pictures.h"
#include "gameui/portraits.h"
#include "gameui/rich_text.h"
#include "gameui/switches.h"

namespace game::player {

constexpr ArtPaths getUpTitleIconUrl{"government/risejob/*.png"};  // promotion picture

static std::string meritText() {
    const auto& user = sc::user().user;
    // The leading :: is needed, as the plain name would find this very function, which takes no
    // arguments.
    return lang("rank.zjText", ::meritText(user.exp, user.level));
}

static void showResidence(const Node& picture) {
    // With the switch off, the picture that the layout brought stays.
    if (isSwitchedOn("isShowUerInfo")) picture.image(getSkinImgUrl(sceneOf(sc::user().changjing.set)));
}

// ---- the player himself

PlayerView::PlayerView() : Screen("user.userView") {
    on("upLevelEvent", showUpView);
    draws([this] { upUser(); });
}

void PlayerView::close() {
    fight::fightView.hide();  // its head leads here, too
    Screen::close();
    // The story is checked last, once this screen has been closed.
    story::check();
}

void PlayerView::upUser() const {
    const auto& player = proxy<PlayerProxy>();
    const auto& user = sc::user().user;
    const auto& ep = sc::user().ep;
    showResidence(at("gTop/imgBg"));
    getRoleImg(at("gTop/cut/surfacePanel"), figureOf(user));
    at("gTop/vipImage").image(getVipIconUrl(user.vip));
    at("gTop/imgNameBg/nameText").text(user.name);
    at("gTop/imgPosBg/levelName").text(officeOf(user.level).name);
    at("gTop/imgPosBg/noText").text(lang("rank.no", user.uid));
    at("gBottom/expText").text(meritText());
    at("flash").visible(player.canRise());

    // Each row names a label, the key of its caption and the number written behind it, so a
    // further line of the sheet needs only a row here.
    const struct {
        std::string_view path, caption;
        std::int64_t value;
    } lines[] = {{"gCenter/e1Text", "player.wuli", ep.e1},
                 {"gCenter/e2Text", "player.zhili", ep.e2},
                 {"gCenter/e3Text", "player.zhenzhi", ep.e3},
                 {"gCenter/e4Text", "player.meili", ep.e4},
                 {"gCenter/slText", "player.myshili", player.totalEp()},
                 {"gBottom/goldText", "player.goldtip", user.coin},
                 {"gBottom/riceText", "player.ricetip", user.food},
                 {"gBottom/armyText", "player.armytip", user.army}};
    for (const auto& [path, caption, value] : lines) at(path).text(lang(caption) + toText(value));
}

// ---- the promotion

/// Numbered lines. `word` makes one from the key of its text and its value.
template <class F> static Texts privilegesOf(const row::Officer& rank, F word) {
    const std::string collections = toText(rank.max_jy);
    // The place in this list picks the wording: the value at index i goes with the key
    // player.auText(i + 1). The one limit max_jy therefore stands here three times, for auText2 to
    // auText4.
    const Texts values{servantName(rank.heroid), collections,        collections, collections,
                       toText(rank.max_zw),      toText(rank.qingAn)};
    Texts lines;
    // An empty value drops its line, yet the others keep their keys. Without a servant's name the
    // first line comes from auText2.
    for (std::size_t i = 0; i < values.size(); ++i)
        if (!values[i].empty()) lines.push_back(word("player.auText" + toText(i + 1), values[i]));
    // These texts are added as they stand, without passing through `word`.
    if (proxy<universe::UniverseProxy>().getFuncVOWithTypeAndParam(universe::byRank, rank.id))
        lines.insert(lines.end(), rank.funcid.begin(), rank.funcid.end());
    // The numbers come last, so a dropped line leaves no gap in them.
    for (int number = 0; auto& line : lines) line.insert(0, toText(++number) + "、");
    return lines;
}

static void fillPrivilege(const Node& box, const std::string& line) { box.at("Text").text(line); }

PlayerUpView::PlayerUpView()
    : Screen("user.userUpView"),
      own_(*this, "gLeft/ListView", "user/userAuListItem", fillPrivilege),
      next_(*this, "gRight/ListView", "user/userAuListItem", fillPrivilege) {
    on("upLvEvent", upLv);
    listen(proxy<PlayerProxy>().upLevel, [this] {
        // The exchange stores the new rank and returns the old one in a single step. With 4
        // remembered, a reply of 5 gives 5 > 4 and celebrates; the same reply again gives 5 > 5
        // and does nothing.
        const bool hasRisen = sc::user().user.level > std::exchange(level_, sc::user().user.level);
        if (!hasRisen) return;  // a reply may only repeat his rank
        showUpEffect();
        statusUp();
    });
    repeatScale3(at("gTopBg/arrow"));
    draws([this] { redraw(); });
}

void PlayerUpView::redraw() {
    const auto& user = sc::user().user;
    const auto show = [&](Id level, std::string_view stand, std::string_view column, List<std::string>& list) {
        // Only the level is replaced in this local figure, so the right side can show him at a
        // rank he does not hold yet.
        Figure figure = figureOf(user);
        figure.level = level;
        getRoleImg(at("gTopBg/sPanel").at(stand), figure);
        at(column).at("txtLongName").text(officeOf(level).name);
        list.show(privilegesOf(officeOf(level), [](const auto& key, const auto& value) { return lang(key, value); }));
    };
    show(user.level, "Panel_1", "gLeft", own_);
    // At rank 18 nothing is filled in here, so officeOf is never asked for a nineteenth.
    if (user.level < highestRank) show(user.level + 1, "Panel_2", "gRight", next_);
    const double merit = percent(user.exp, officeOf(user.level).need_exp, 100);
    // The bar gets a value from 0 to 100, even if his merit exceeds what the rank needs.
    at("imgProgressBg/LoadingBar").as<Bar>().percent(std::clamp(merit, 0.0, 100.0));
    at("txtProgress").text(meritText());
    showResidence(at("gTopBg/imgBg"));
}

static void writePrivileges(const Node& place, const row::Officer& rank) {
    // The wording for rich text has keys of its own, such as player.auText2_a, and the value
    // carries a colour mark that formatRichText reads later.
    const auto inRed = [](const std::string& key, const std::string& value) { return lang(key + "_a", "#r" + value); };
    std::string text;
    for (const auto& line : privilegesOf(rank, inRed)) text += (text.empty() ? "#b" : "\n#b") + line;
    const Node block = place.add(richText(formatRichText(text, 22, {77, 77, 77}), {730, 0}));
    block.anchor(0, 0.5f).place(10, 4).as<RichText>().spacing(6, -2);
}

/// Older layouts have the words themselves, and a blank for each value.
static void fillBlanks(const Node& form, const row::Officer& rank) {
    form.at("valText1").text(servantName(rank.heroid));
    const Node salary = form.at("valText2").text(toText(rank.qingAn));
    // What follows the salary moves to the end of the number, whose width varies: with the number
    // at x 100 and 40 wide, it goes to 140.
    form.at("valText2_1").place(salary.place().x + salary.size().w, salary.place().y);
    for (const char* blank : {"valText3", "valText4", "valText5"}) form.at(blank).text(toText(rank.max_jy));
    form.at("valText6").text(toText(rank.max_zw));
}

/// He steps forward in his new robes, light rises around him, and the seal comes down on his title.
void PlayerUpEffect::celebrate(const Node& title) {
    const Node figure = at("gBack/gContent/surfacePanel"), plate = at("gBack/imgOfficeNameBg").opacity(0);
    // The layout's own scale is the goal. If it is 1.2, he starts at 0.85 * 1.2 = 1.02 and grows
    // to 1.2.
    const float size = figure.scale().x;
    const auto stamp = [=] {
        stampAction(title);
        plate.run(engine::fadeIn(0.25));
    };
    const auto shine = [figure] { removeAtEnd(playOnce(loop(figure, "upLevelAct", 2))); };
    title.visible(false);
    figure.opacity(0).scale(0.85f * size);
    figure.run(engine::together({engine::fadeIn(0.5), engine::easeOut(2, engine::scaleTo(0.8, size))}));
    const Node all = at("gBack");
    // The resting place is read now, before the shaking starts, so that the last step can put
    // everything back exactly there.
    const auto settle = [all, rest = all.place()] { all.place(rest.x, rest.y); };
    play(*this, {{0.5, shine}, {1.1, stamp}, {1.3, [all] { shakeNode(all, 14, 14); }}, {1.8, settle}});
}

PlayerUpEffect::PlayerUpEffect() : Screen("user.userUpEffect") {
    const auto& user = sc::user().user;
    const auto& rank = officeOf(user.level);
    const Node content = at("gBack/gContent");
    getRoleImg(content.at("surfacePanel"), figureOf(user));
    at("gBack/imgOfficeNameBg/levelImage").image(getOfficeName1IconUrl(rank.id));
    repeatRotateCircle(at("gBack/imgRoleBg"));
    celebrate(content.at("upTitleImage").image(getUpTitleIconUrl(rank.id)));
    // A visible txtNode in the layout decides for the rich text; otherwise the blanks are filled.
    if (const Node place = content.find("txtNode"); place.visible()) writePrivileges(place, rank);
    else fillBlanks(content, rank);
}

// ---- another player

static void fillServant(const Node& box, const wire::FuserDataHero& servant) {
    // A servant whose senior is below 1 gets the picture for 1.
    const Node card = box.at("Image_1").image(getServantSeniorIconUrl(std::max<Id>(servant.senior, 1)));
    card.at("Image_half").image(getServantHalfIconUrl(servant.id));
    card.at("txt_name").text(servantName(servant.id));
}

static void fillWife(const Node& box, const wire::FuserDataWife& wife) {
    // A wife who is not in the table gets an empty picture and an empty name instead of a null row
    // being read.
    const auto* row = conf().wife.find(wife.id);
    box.at("icon").image(row ? getWifeHeadIconUrl(wife.id) : "");
    box.at("name").text(row ? row->wname : "");
}

PlayerInfoView::PlayerInfoView()
    : Screen("ranking.ranking6"),
      servants_(*this, "scroll_servant", "ranking/ranking8", fillServant),
      wives_(*this, "scroll_wife", "ranking/ranking7", fillWife) {
    const auto& household = proxy<PlayerProxy>().playerMes;
    servants_.show(household.hero);
    wives_.show(household.wife);
    tabs_.addBtn(at("sBtn"), at("scroll_servant"));
    tabs_.addBtn(at("wBtn"), at("scroll_wife"));
    // Tabs count from 1 in the order they were added. The lists are filled and this handler is set
    // before cut(1), so the first tab can already decide about the "empty" note.
    tabs_.onCut([this](int tab) { at("empty").visible(tab == 1 ? servants_.data().empty() : wives_.data().empty()); });
    tabs_.cut(1);
}

}  // namespace game::player
