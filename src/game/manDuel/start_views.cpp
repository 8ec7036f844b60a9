// The two face each other while the players take their sides.
#include "engine/action.h"
#include "game/manDuel/manDuel_views.h"
#include "game/player/player.h"
#include "game/servant/servant.h"
#include "game/wife/wife.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/list.h"
#include "gameui/parts/speech_bubble.h"
#include "gameui/pictures.h"
#include "sc/player.h"
#include "sornmvc/format.h"

namespace game::manDuel {

namespace {

constexpr ArtPaths getServantWifePaiQianTitle{"activity/manDuel/PaiQian*.png"};  // duel dispatch title
constexpr ArtPaths getServantWifeTotalTitle{"activity/manDuel/s2_*.png"};        // duel total title
constexpr ArtPaths getServantWifefightbg{"activity/manDuel/m_bg1_*.jpg"};        // duel fight background

using engine::easeIn, engine::easeOut, engine::forever, engine::inTurn, engine::moveTo, engine::scaleTo,
    engine::together;
using Supporters = List<wire::ScalldetailsUser>;

// Takes a bare file name, as in duelPicture("wofang"), where the three above are given the duel's
// kind.
constexpr ArtPaths duelPicture{"activity/manDuel/*.png"};

// Rows with an even index get the background, which gives the stripes. The mark for the player's
// own row goes by name and not by uid.
void showSupporter(const Node& box, const wire::ScalldetailsUser& one, std::size_t row) {
    box.at("bg").visible(row % 2 == 0);
    box.at("name").text(one.name);
    box.at("area").text(player::serverOf(one.uid));
    box.at("own").visible(one.name == sc::user().user.name);
}

/// The first cell holds all digits that the others have no place for: it grows, and the row draws together.
void showTotal(const Node& row, const std::array<std::string, 6>& cells) {
    // With "1234" in the first cell, more is 18 * 3 = 54: the cell becomes 100 wide, its digits
    // are centred at 50, and the row shrinks by 296 / 350. One digit leaves the scale at 1. The
    // first string must not be empty, as size() is unsigned and 0 - 1 would wrap round.
    constexpr float cell = 46, digit = 18, width = 296;
    for (int place = 1; const auto& digits : cells) row.at("cell" + toText(place++)).at("digits").text(digits);
    const float more = digit * static_cast<float>(cells.front().size() - 1);
    const Node first = row.at("cell1");
    first.size({cell + more, first.size().h}).at("digits").place((cell + more) / 2, first.size().h / 2);
    row.scale(width / (width + more));
}

// Both the send button and the figure lead here. The player must own the person, a servant or a
// wife by the kind of duel; otherwise a tip is shown and the dispatch dialog stays shut.
void choose(Id person) {
    const bool isServant = ManDuelProxy::isOfServants();
    if (isServant && !proxy<servant::ServantProxy>().getServantById(person)) return tip(lang("duel.notServant"));
    if (!isServant && !proxy<wife::WifeProxy>().getWifeById(person)) return tip(lang("duel.notWife"));
    showPaiQianServantView(person);
}

// The duel before it is decided. Drawing and time are kept apart: showSides() runs when data
// changes and stores the power of each side in totals_, while showTime() runs each second and
// works out the shown totals from it.
class StartDuelView : public Screen {
public:
    StartDuelView() : Screen("activity.manDuel.duelView") {
        at("scene").image(getServantWifefightbg(duel_.kind()));
        at("titleImg").image(getServantWifeTitle(duel_.kind()));
        at("info").text(lang(duel_.isOfServants() ? "duel.servantinfo" : "duel.wifeinfo"));
        showCandidates(ring_);
        for (const int side : {0, 1}) setUp(side);
        playVersus();
        draws([this] { showSides(); });
        closeWithDuel(*this);
        // Comes after draws(), since it reads the totals_ that showSides() fills. The opening call
        // uses the time that is really left; each tick then asks for the total one second further
        // on.
        showTime(0);
        timers.every(1, [this] { showTime(1); });
        listen(duel_.upPaiQianEffect, [this] { playDispatch(); });
    }

private:
    void setUp(int side) {
        const auto send = [person = duel_.fightHeros[side].entry.pkID] { choose(person); };
        ring_.at(ofSide("sendBtn", side)).onTap(send).run(forever(inTurn({scaleTo(2, 1.2f), scaleTo(2, 1)})));
        at(ofSide("side", side)).at("totalTitle").image(getServantWifeTotalTitle(duel_.kind()));

        const Node figure = ring_.at(ofSide("figure", side)).onTap(send);
        // Dress and mood are set before the scale and place are read below, and those two readings
        // are what each round of the movement returns to.
        blink(figure, duel_.fightHeros[side].fullIcon);
        feel(figure, duel_.isOfServants() ? "" : "angry");
        // Side 0 draws back to x = -350 and side 1 to 350; then they dash to 85 from the middle as
        // servants or 125 as wives.
        const float out = side == 0 ? -1 : 1, near = duel_.isOfServants() ? 85 : 125, scale = figure.scale().x;
        // Both figures run the same sequence, but one side alone calls talk(), so a round brings
        // one line and not two.
        const auto speak = [this, side] {
            if (side == 0) talk();
        };
        // A round lasts 3.5 + 1 + 0.2 + 0.01 + 0.09 = 4.8 seconds. The durations don't depend on
        // the side, which keeps the two in step so that they meet; change them for both or the
        // clash falls apart.
        figure.run(forever(inTurn({engine::wait(3.5), engine::call(speak),
                                   together({easeOut(0.5f, moveTo(1, {out * 350, 100})), scaleTo(0.6, 0.9f * scale)}),
                                   together({easeIn(0.3f, moveTo(0.05, {out * near, 160})), scaleTo(0.2, scale)}),
                                   easeIn(0.1f, moveTo(0.01, figure.place())), engine::wait(0.09)})));
    }

    void talk() {
        constexpr int lines = 6;  // of servants; those of wives follow
        const int line = talks_ % lines + 1 + (duel_.isOfServants() ? 0 : lines);
        const Node bubble = at("bubble" + toText(talks_++ % 2 + 1));
        say(bubble, lang("duel.fight_talk" + toText(line)), {.in = 0.5, .hold = 1, .out = 0.5});
    }

    void playVersus() {
        // The letters play "vs" once at 0.8 of the speed, then idle in "vs-daiji" at full speed.
        // The check of the movement's name keeps the end of any other movement from starting the
        // idle loop again.
        const auto letters = ring_.at("vs").as<Animation>();
        letters.onEvent([letters](const Animation::Event& event) {
            if (event.kind == Animation::Event::Kind::ended && event.movement == "vs")
                letters.speed(1).play("vs-daiji", Animation::Times::forever);
        });
        timers.after(0.1, [letters] { letters.speed(0.8f).play("vs", Animation::Times::once); });
    }

    // Played on the player's own side; without a side there is no place for it, and the optional
    // must not be read.
    void playDispatch() const {
        if (!duel_.ownSide()) return;
        removeAtEnd(playOnce(ring_.find(ofSide("effect", *duel_.ownSide())), "paiqian"));
    }

    // Joining turns the screen over: before it, the send buttons and tappable figures; after it,
    // badges, counts and the lists of supporters. Until then the count reads 0 and "secret" covers
    // the rest.
    void showSides() {
        const bool hasJoined = duel_.ownSide().has_value();
        for (const int side : {0, 1}) {
            const auto members = duel_.getPkMembers(side);
            const Node box = at(ofSide("side", side));
            totals_[side] = members.allPower;
            ring_.at(ofSide("sendBtn", side)).visible(!hasJoined);
            ring_.at(ofSide("figure", side)).touchable(!hasJoined);
            // An empty ownSide() equals neither 0 nor 1, so both would get "difang", but the
            // badges are hidden then.
            box.at("badge").image(duelPicture(duel_.ownSide() == side ? "wofang" : "difang")).visible(hasJoined);
            box.at("count").text(lang("duel.support_num", hasJoined ? members.count : 0));
            box.at("secret").visible(!hasJoined);
            box.at("listView").visible(hasJoined);
            box.at("empty").visible(hasJoined && members.user.empty());
            supporters_[side].show(members.user);
        }
    }

    // The countdown shows the time left as it is; ahead shifts the totals alone. With 100 seconds
    // left, a tick shows 100 and the totals for 99.
    void showTime(std::int64_t ahead) const {
        const std::int64_t end = duel_.cfg().info.eTime;  // also when the next phase has come
        const std::int64_t left = secondsLeft(end, proxy<ServerClock>().second, 0);
        at("countdown").text(lang("duel.pk_left_time", lang("time", left)));
        for (const int side : {0, 1}) {
            auto cells = getTotalValArr(totals_[side], left - ahead);
            // The totals stay secret until the player has joined. A single "?" in the first cell
            // also keeps the row at its full width.
            if (!duel_.ownSide()) cells.fill("?");
            showTotal(at(ofSide("side", side)).at("total"), cells);
        }
    }

    ManDuelProxy& duel_ = proxy<ManDuelProxy>();
    const Node ring_ = at("candidates");
    // Index 0 belongs to "side1" and index 1 to "side2", the same order as in totals_.
    Supporters supporters_[2]{{*this, "side1/listView", "activity/manDuel/memberListItem", showSupporter},
                              {*this, "side2/listView", "activity/manDuel/memberListItem", showSupporter}};
    std::int64_t totals_[2]{};
    int talks_ = 0;
};

// Asks before a person is sent. The record is looked up anew at each drawing, so no pointer to it
// is kept while the dialog is open.
class PaiQianServantView : public Dialog {
public:
    explicit PaiQianServantView(Id person) : Dialog("activity.manDuel.paiQianView") {
        const bool isServant = ManDuelProxy::isOfServants();
        at("titleImg").image(getServantWifePaiQianTitle(ManDuelProxy::kind()));
        find("scene").image(getServantWifeStarbg(ManDuelProxy::kind()));
        find("honour").visible(isServant);
        draws([this, person, isServant] {
            if (const auto* he = proxy<servant::ServantProxy>().getServantById(person); he && isServant)
                showServant(*he);
            if (const auto* she = proxy<wife::WifeProxy>().getWifeById(person); she && !isServant) showWife(*she);
        });
        on("cancleEvent", [this] { close(); });
        // The callback holds this, and the dialog may be closed before it is called, hence
        // whileAlive.
        on("sureEvent", [this, person] { getSendServantCall(person, whileAlive([this] { close(); })); });
        // Once sideOf() finds no side for this person, there is nothing left to confirm.
        listen(drawing, [this, person] {
            if (!proxy<ManDuelProxy>().sideOf(person)) close();
        });
    }

private:
    void showServant(const servant::ServantRecord& servant) const {
        const Id need = ManDuelProxy::cfg().senior;
        const auto* rank = conf().nobility.find(need);
        showFigure(find("figure"), getServantFullIconUrl(servant.id));
        find("honour").image(getServantHonorIconUrl(servant.senior));
        at("total").text(lang("imperialTask.total_pro_e5") + "：" + toText(servant.totalEp));
        at("question").text(lang("duel.paiQian_confirm_msg", servant.name));
        at("need").text(lang("duel.paiQian_need_lv", rank ? rank->name : ""));
        // A rank equal to the one asked for is enough: with need 3, a senior of 2 is shown in
        // "blood" and 3 in "ink".
        at("need").colour(servant.senior < need ? "blood" : "ink");
    }

    void showWife(const wife::WifeRecord& wife) const {
        showFigure(find("figure"), getWifeIconUrl(wife.id));
        at("total").text(lang("duel.totallove") + toText(wife.love));
        at("question").text(lang("duel.paiQian_confirm_msg", wife.wname));
    }
};

}  // namespace

void addStartViews(Package& package) {
    package.view<StartDuelView>(startDuelView);
    package.view<PaiQianServantView>(paiQianServantView, showPaiQianServantView);
}

}  // namespace game::manDuel
