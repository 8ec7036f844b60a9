// A battle that the server has decided, played back from the stored rounds: one duel a round.
#include <algorithm>
#include "conf/conf.h"
#include "engine/action.h"
#include "game/unionWar/keys.h"
#include "gameui/dialog.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/list.h"
#include "gameui/names.h"
#include "gameui/parts/duel.h"
#include "gameui/things.h"
#include "sornmvc/format.h"

namespace game::unionWar {
namespace {

using engine::Action, engine::Align, engine::wait;
using engine::call, engine::easeIn, engine::easeOut, engine::inTurn, engine::moveBy, engine::moveTo, engine::scaleTo;

constexpr Id fog = 283;  // the tactic that shows on whom it is aimed at
// Shared by the eases of both sides, so that their moves keep the same pace.
constexpr float rate = 2.5;

/// A round as one side has it.
struct Turn {
    // What he brought when he stepped in, and how the duel went for him. The entry has an empty
    // name when nobody new steps in.
    wire::SCclubheroinfo entry, outcome;
    Id aimed;  // the tactic of the other side

    // From 0 to 2, and also the number of seconds that fight() leaves for the flags.
    int flags() const { return (entry.use != 0) + (aimed != 0); }
};

// Pointers to members choose the side, so the same lines serve left and right.
Turn turnOf(const wire::SCclubKualog& round, bool isLeft) {
    const auto own = isLeft ? &wire::SCinandpk::my : &wire::SCinandpk::f;
    const auto other = isLeft ? &wire::SCinandpk::f : &wire::SCinandpk::my;
    // The other side's tactic may come with its entry or with the duel itself, and the entry goes
    // first. With 0 at the entry and 283 in the duel, aimed is 283.
    const Id atEntry = (round.in.*other).use;
    return {round.in.*own, round.pk.*own, atEntry != 0 ? atEntry : (round.pk.*other).use};
}

/// How somebody's lines stand in the log.
struct Voice {
    Colour colour;
    std::string silk;  // of its slips
    float edge;        // -1 at the left, 0 in the middle, 1 at the right
};

/// One union: its fighter on the field, and its members.
class Side {
public:
    Side(const Node& side, const wire::SCclubKuaCszr& club, bool isLeft)
        : side_(side), club_(club), outwards_(isLeft ? -1 : 1) {
        side.at("Sprite_58/serverName").text(serverName(club.servid) + "  " + club.cname);
        showMembers();
        stepOut();
    }

    /// Both empty when there is nothing to tell.
    std::string entryLine(const Turn& turn) const;
    std::string exitLine(const Turn& turn) const;
    // The sign of outwards_ tells the side: blue at the left edge, red at the right.
    Voice voice() const { return outwards_ < 0 ? Voice{{16, 91, 139}, "Blue", -1} : Voice{{176, 24, 18}, "Red", 1}; }

    void highlight(const std::string& name);
    // The callback comes at the very end of the fighter's actions. One side is enough to drive the
    // playback, so it may be left out.
    void fight(const Turn& turn, int flagSeconds, std::function<void()> done = {});
    void leave() const { side_.run(easeIn(rate, moveBy(0.5, {outwards_ * 800, 0}))); }

private:
    void showMembers();
    void stepOut() const;
    Action enter(const wire::SCclubheroinfo& entry);
    void showFlags(const Turn& turn) const;
    Action end(const wire::SCclubheroinfo& outcome);
    void showOutcome(const wire::SCclubheroinfo& outcome);
    void countPower(std::int64_t from, double pulse) const;
    const wire::SCcslist* memberOf(Id uid) const { return findBy(club_.list, &wire::SCcslist::uid, uid); }

    // The order of these fields matters: each node is looked up in one declared before it.
    const Node side_, field_ = side_.at("field"), fighter_ = field_.at("servant");
    const Node namePlate_ = field_.at("Image_20"), powerPlate_ = field_.at("Image_21");
    // A copy, so that a later answer of the server cannot change the line-up in the middle of the
    // playback.
    const wire::SCclubKuaCszr club_;
    // -1 at the left and 1 at the right. A distance multiplied by it points away from the middle.
    const float outwards_;
    DuelSide duel_{field_, false};
    std::size_t current_ = 0;  // the member who fights, from 1
    // The lambda keeps this, so a Side must stay where it was built and may not be copied or
    // moved.
    List<wire::SCcslist> members_{
        side_, "player/ListView", "union/fightMemberItem",
        [this](const Node& box, const auto& member, std::size_t row) {
            const Colour own = outwards_ < 0 ? Colour{132, 208, 236} : Colour{255, 249, 165};
            // row counts from 0 and current_ from 1. While current_ is 0, no row is marked.
            box.at("name").text(memberName(member)).colour(row + 1 == current_ ? own : Colour{255, 253, 228});
            box.at("mark").visible(row + 1 == current_);
        }};
};

std::string Side::entryLine(const Turn& turn) const {
    const auto& entry = turn.entry;
    // An empty name means that the fighter of the last round is still standing, and no entry is
    // told.
    if (entry.name.empty()) return "";
    const std::string post = postTitle(entry.post), servant = servantName(entry.hid);
    const std::string sent = servant.empty() ? "" : " " + lang("union.war.paiqian") + " " + servant;
    std::string line = lang("union.war.inGameMsg1", club_.cname, post + " " + entry.name + sent);
    // The bonus is told at the entry, though it is stored with the outcome.
    if (turn.outcome.padd != 0) line += lang("union.war.inGameMsg2", post, turn.outcome.padd);
    if (memberOf(entry.uid)) line += lang("union.war.inGameMsg3", entry.power);
    // The tactic is told at huihe 0 and not in later rounds, so the line often ends here.
    if (entry.use == 0 || entry.huihe != 0) return line;
    const std::string_view comma = "，";
    const std::string key = "union.war.lqUseID_" + toText(entry.use), effect = lang(key);
    std::string use = lang("union.war.lqUseLog", getSomeByKindAndId(1, entry.use).name);
    // A key without a text comes back unchanged, and the effect is then left out. The comma that
    // would have led to it is cut off by its length in bytes, since it takes more than one.
    if (effect != key) use += effect;
    else if (use.ends_with(comma)) use.resize(use.size() - comma.size());
    return line.append(comma) + use;
}

// Tells one of three ends: a defeat; a winner with out at 0, who leaves the field after huihe
// wins; or a winner who stays, with the power he has left. A uid that is not in the line-up gives
// no line.
std::string Side::exitLine(const Turn& turn) const {
    const auto& outcome = turn.outcome;
    const auto* member = memberOf(outcome.uid);
    if (!member) return "";
    const std::string club = lang("union.war.outGameMsg0", club_.cname);
    if (outcome.is_win != 1) return club + lang("union.war.outGameMsg1", member->name);
    if (outcome.out == 0) return club + lang("union.war.outGameMsg2", member->name, outcome.huihe);
    return club + lang("union.war.outGameMsg3", member->name, outcome.power);
}

void Side::showMembers() {
    const std::size_t all = club_.list.size();
    // Counts those still to come: with the third of ten fighting, 7 out of 10.
    namePlate_.at("joinTxt").text(lang("union.war.allnum") + outOf(all - current_, all));
    members_.show(club_.list);
}

void Side::highlight(const std::string& name) {
    // An empty name leaves the mark on the fighter who is still there.
    if (name.empty() || club_.list.empty()) return;
    const auto found = std::ranges::find(club_.list, name, &wire::SCcslist::name);
    // Turns the place in the list into a count from 1: index 4 becomes 5. A name that is not found
    // falls back to the first row, so current_ - 1 below cannot go under 0.
    current_ = found == club_.list.end() ? 1 : found - club_.list.begin() + 1;
    showMembers();
    members_.toRow(current_ - 1, 0.5);
}

// Sets places and adds nothing, so it gives the same result however often it is called. The scale
// is put back too, as the last blow may have left it at 1.1.
void Side::stepOut() const {
    fighter_.scale(1).place(outwards_ * 300, fighter_.place().y);
    namePlate_.place(outwards_ * 303, namePlate_.place().y);
    powerPlate_.place(outwards_ * 288, powerPlate_.place().y);
}

/// The plates are filled and set off at once; the result is the fighter's own way in.
Action Side::enter(const wire::SCclubheroinfo& entry) {
    // Aims at the place given by the layout, since the present one has just been moved outwards by
    // stepOut().
    const auto slideIn = [](const Node& node) { return easeIn(rate, moveTo(0.5, node.laidOut().place)); };
    stepOut();
    // Flags from the round before are put away, or they would slide in with the new fighter.
    for (const char* flag : {"lingqi", "lingqi1"}) fighter_.at(flag).visible(false);
    duel_.enter({.servant = entry.hid,
                 .dress = entry.skin,
                 .name = entry.name,
                 .detail = servantName(entry.hid),
                 .hp = entry.power,
                 .full = entry.power});
    // Must follow duel_.enter(), because it counts up to the value that duel_ now holds.
    countPower(0, 0.5);
    for (const Node& plate : {namePlate_, powerPlate_}) plate.run(slideIn(plate));
    return slideIn(fighter_);
}

// One chain: arrival, flags, blow, outcome, then done. Both sides spend the same time up to the
// blow: with two seconds for flags it falls after 0.5 + 2 + 0.4 = 2.9 seconds.
void Side::fight(const Turn& turn, int flagSeconds, std::function<void()> done) {
    const auto attack = [this] {
        playOnce(side_.at("yamen")).speed(1.8f);
        playAttackSound();
    };
    // Where nobody new steps in, the wait lasts as long as the slide, so the sides stay in step.
    const Action arrival = turn.entry.name.empty() ? wait(0.5) : enter(turn.entry);
    // The outcome is wrapped in a call inside end(), so that it is shown in its turn and not while
    // the chain is built. A missing done is replaced by an empty step, as calling an empty
    // std::function would throw.
    fighter_.run(inTurn({arrival, call([this, turn] { showFlags(turn); }), wait(flagSeconds),
                         easeOut(rate, scaleTo(0.4, 1.1f)), call(attack), wait(0.5), easeIn(rate, scaleTo(0.5, 1)),
                         end(turn.outcome), call(done ? std::move(done) : [] {})}));
}

void Side::showFlags(const Turn& turn) const {
    // Takes the fighter's node by value, because the second flag is waved later, when this method
    // has returned.
    const auto wave = [fighter = fighter_](std::string_view flag) {
        playOnce(fighter.at(flag), "Animation1").speed(0.8f);
        playLqSound();
    };
    // The fog is not waved by its owner. It shows on the other side, which finds it in aimed.
    const bool hasOwn = turn.entry.use != 0 && turn.entry.use != fog;
    if (hasOwn) wave("lingqi");
    if (turn.aimed != fog) return;
    // With both flags the second waits a second, within the time that flags() has counted.
    if (hasOwn) fighter_.after(1, [wave] { wave("lingqi1"); });
    else wave("lingqi1");
}

Action Side::end(const wire::SCclubheroinfo& outcome) {
    std::vector<Action> steps{call([this, outcome] { showOutcome(outcome); })};
    if (outcome.is_win == 1) steps.push_back(easeIn(rate, scaleTo(0.4, 1)));
    // The beaten go off, and so does a winner with out at 0. Any other winner stays in the middle
    // for the next round.
    if (outcome.is_win != 1 || outcome.out == 0) steps.push_back(moveBy(0.5, {outwards_ * 300, 0}));
    return inTurn(std::move(steps));
}

void Side::showOutcome(const wire::SCclubheroinfo& outcome) {
    // Read before fallTo() changes it, as the number has to run down from the old value.
    const std::int64_t before = duel_.hp();
    duel_.fallTo(outcome.power);
    laughOrSulk(fighter_, outcome.is_win == 1);
    countPower(before, 0.4);
    // A single win is no streak: the words appear from the second on.
    if (outcome.is_win != 1 || outcome.huihe < 2) return;
    const Node streak = side_.at("lianJi").text(lang("union.war.lianSheng", outcome.huihe));
    streak.run(inTurn({engine::fadeIn(0.05), wait(1.5), engine::fadeOut(0.1)}));
}

void Side::countPower(std::int64_t from, double pulse) const {
    const Node number = powerPlate_.find("hpText").text(toText(from));
    number.run(inTurn({scaleTo(pulse, 1.5f), scaleTo(pulse, 1)}));
    // Given as a start and a difference: from 1000 to 600 is 1000 and -400. The last step writes
    // the exact value, whatever the running number has shown on the way.
    addNumEffect(number, from, duel_.hp() - from, [number, exact = duel_.hp()] { number.text(toText(exact)); });
}

// Plays the rounds one after another. step() starts one, the left side's end calls step() again,
// and after the last round finish() closes the screen and shows the result.
class FightView : public Screen {
public:
    FightView() : Screen("union.union25") {
        const auto& sides = sc::club().clubKuapkzr;
        at("fight_title/txt").text(sides.myclub.cname + "  " + lang("union.war.VS_title") + "  " + sides.diclub.cname);
        repeScale(at("vs"), {1.2, 0.9f, 0.9f}, {1.2, 1.1f, 1.1f});
        body_.after(0.6, [this] { step(); });
    }

private:
    void step() {
        // Tested first, so that a battle without rounds goes straight to its result.
        if (next_ == rounds_.size()) return finish();
        if (next_ == 0) announce(lang("union.war.startGame"), {66, 66, 66});
        const Turn left = turnOf(rounds_[next_], true), right = turnOf(rounds_[next_], false);
        ++next_;
        left_.highlight(left.entry.name);
        right_.highlight(right.entry.name);
        tell(left_, left_.entryLine(left));
        tell(right_, right_.entryLine(right));

        // Both sides wait for the longer show: with one flag at the left and two at the right,
        // each gets two seconds.
        const int flagSeconds = std::max(left.flags(), right.flags());
        // Just the left side reports its end. The right may take up to half a second longer, 0.9
        // against 0.4 for its last steps, and the pause of one second below covers that.
        left_.fight(left, flagSeconds, [this, left, right] {
            tell(left_, left_.exitLine(left));
            tell(right_, right_.exitLine(right));
            body_.after(1, [this] { step(); });
        });
        right_.fight(right, flagSeconds);
    }

    void finish() {
        // back() needs a round, and there may be none.
        if (!rounds_.empty()) {
            const auto& last = rounds_.back().pk;
            if (last.my.out == 0) left_.highlight(last.my.name);
            if (last.f.out == 0) right_.highlight(last.f.name);
        }
        left_.leave();
        right_.leave();
        announce(lang("union.war.gameWin", result_.isWin == 1 ? result_.name : result_.fname), {16, 158, 188});
        // As long as leave() takes, so the sides are gone when the screen closes. The true marks a
        // result that follows a playback.
        body_.after(0.5, [this] {
            close();
            fightResult(true);
        });
    }

    void tell(const Side& side, const std::string& line) const {
        // The number is that of the rows already in the log. The opening line is row 0, so the
        // first line told gets 1, and an empty line uses up no number.
        if (!line.empty()) write(toText(log_.rows().size()) + "." + line, side.voice());
    }

    void announce(const std::string& line, Colour colour) const { write(line, {colour, "Gold", 0}); }

    void write(const std::string& line, const Voice& voice) const {
        constexpr float widest = 700, air = 20;
        Kept made = loadBox("union/warLogItem");
        const Node row = *made;
        const Label text = row.at("words").text(line).colour(voice.colour).as<Label>();
        // A short line keeps its own width. Wrapping comes before the slip is measured, as it
        // changes both width and height.
        if (text.textSize().w > widest) text.wrap({widest, 0}).align(Align::left);
        const Size slip{text.textSize().w + air, text.textSize().h + air};
        row.size({row.size().w, slip.h});
        // Gives the middle of the slip. In a row of 1000 a slip of 300 stands at 150 for edge -1,
        // at 500 for 0 and at 850 for 1, so at either side it touches the border.
        const float x = (row.size().w + voice.edge * (row.size().w - slip.w)) / 2;
        row.at("slip").image("assetsRes/res/unionWar/slip" + voice.silk + ".png").size(slip).place(x, slip.h / 2);
        // Anchored at its left, half the air in from the slip's edge: 150 - 280 / 2 = 10.
        text.anchor(0, 0.5f).place(x - (slip.w - air) / 2, slip.h / 2);
        log_.append(std::move(made));
        log_.toEnd(0.5);
    }

    // Copied like the line-ups, so that next_ keeps its meaning even if the server sends another
    // log meanwhile.
    const std::vector<wire::SCclubKualog> rounds_ = sc::club().clubKuapklog;
    const wire::SCclubKuaWin result_ = sc::club().clubKuaWin;
    const engine::List log_ = at("logLIst").as<engine::List>();
    Side left_{at("blueItem"), sc::club().clubKuapkzr.myclub, true};
    Side right_{at("redItem"), sc::club().clubKuapkzr.diclub, false};
    std::size_t next_ = 0;
};

}  // namespace

void addPlayback(Package& package) { package.view<FightView>(fightView, showFightView); }

}  // namespace game::unionWar
