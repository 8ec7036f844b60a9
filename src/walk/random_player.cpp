/*
 * Plays by chance. move draws one kind of move by its share; each kind reports itself to tell,
 * acts on the process or the session, and then lets time pass through hand_. Taps go to controls
 * that choose picks, with tried_ making familiar ones less likely, and lead on to type when an
 * input has the focus. tell has to be set, since an empty std::function throws when called.
 */
#include "walk/random_player.h"
#include <algorithm>
#include "sornmvc/process.h"
#include "sornmvc/session.h"
#include "walk/mischief.h"

namespace walk {

// Hides the global toText within this namespace, hence the :: in front of the other calls.
static std::string toText(Point place) { return ::toText(place.x) + " " + ::toText(place.y); }

void RandomPlayer::move() {
    static constexpr std::pair<int, void (RandomPlayer::*)()> moves[] = {
        // in a thousand
        {892, &RandomPlayer::tap},  {30, &RandomPlayer::poke},     {50, &RandomPlayer::drag},
        {20, &RandomPlayer::wait},  {3, &RandomPlayer::pressBack}, {4, &RandomPlayer::stayAway},
        {1, &RandomPlayer::restart}};
    // The shares add up to 1000, so each roll finds a move. A roll of 930 falls to 38 after tap, 8
    // after poke and -42 after drag, so he drags.
    std::int64_t roll = dice.between(1, 1000);
    for (const auto& [share, make] : moves)
        if ((roll -= share) <= 0) return (this->*make)();
}

// ---- the finger

Point RandomPlayer::anywhere() {
    const auto below = [&](float end) { return static_cast<float>(dice.between(0, static_cast<int>(end) - 1)); };
    return {below(screenSize.w), below(screenSize.h)};
}

/// Each kind of control draws a lot, and the lowest that a finger can reach wins. The rows of a list are of one kind.
std::optional<RandomPlayer::Target> RandomPlayer::choose() {
    const Sight sight;
    std::map<std::string, std::vector<Node>> kinds;
    for (const Node& node : sight.unblockedControls())
        kinds[std::string(topView()) + " " + node.parent().name() + "/" + node.name()].push_back(node);

    constexpr int reluctance = 3;  // to leave, as if he had tried that so often
    std::multimap<std::int64_t, const std::string*> lots;
    for (const auto& [kind, nodes] : kinds) {
        // The square weighs heavily: after three taps boredom is 4 and the draw counts 16 times.
        // From a draw of 63 on, which makes 1008, it loses to any new kind that doesn't lead away,
        // as those have 1000 at most.
        const std::int64_t boredom = 1 + tried_[kind] + (promisesToLeave(nodes[0].name()) ? reluctance : 0);
        lots.emplace(dice.between(1, 1000) * boredom * boredom, &kind);
    }
    for (const auto& [lot, kind] : lots)
        for (auto& nodes = kinds[*kind]; !nodes.empty(); nodes.pop_back()) {
            // Takes the nodes of the kind in random order, each once: the drawn one is swapped to
            // the end, and pop_back drops it if no finger can reach it.
            std::swap(nodes.back(), nodes[dice.between(0, std::ssize(nodes) - 1)]);
            const auto place = sight.aim(nodes.back());
            if (!place) continue;
            ++tried_[*kind];
            return Target{nodes.back(), *place, captionOf(nodes.back())};
        }
    return std::nullopt;
}

/// Often he is faster than the reply, or than the dialog that is opening.
void RandomPlayer::tap() {
    static constexpr int pauses[] = {0, 1, 2, 2, 3, 3, 6, 12, 20, 30};  // steps
    const auto target = choose();
    // Grows to 10 steps, then 20 and so on, up to two seconds; a found control sets it back to 0.
    idle_ = target ? 0 : std::min(idle_ + 10, 2 * engine::stepsPerSecond);
    if (!target) {
        const auto tips = Sight().find({"fingertip"});  // the tutorial lets a touch through only where it points
        pokeAt(tips.empty() ? anywhere() : middleOf(tips[0]));
        return hand_.pass(idle_);
    }
    const bool holds = dice.chance(1);
    tell((holds ? "hold " : "tap ") + target->caption);
    process().touches.begin(target->place);
    if (holds) hand_.wait(1.5);
    process().touches.end(target->place);
    // Asked after the touch has ended, because the tap may be what gives an input the focus.
    if (process().keyboard.focused()) type();
    hand_.pass(dice.pick(pauses));
}

void RandomPlayer::pokeAt(Point place) {
    tell("poke " + toText(place));
    process().touches.begin(place);
    process().touches.end(place);
    hand_.pass(static_cast<int>(dice.between(1, 20)));
}

void RandomPlayer::drag() {
    const Point from = anywhere(), to = anywhere();
    const int moves = static_cast<int>(dice.between(1, 6));
    tell("drag " + toText(from) + " to " + toText(to));
    auto& finger = process().touches;
    finger.begin(from);
    for (int move = 1; move <= moves; ++move) {
        // With 4 moves the finger stops at a quarter, half, three quarters and the goal itself, so
        // ending there adds no jump.
        finger.move(from + (to - from) * (static_cast<float>(move) / static_cast<float>(moves)));
        hand_.pass(1);
    }
    if (dice.chance(90)) finger.end(to);
    else finger.cancel();
    hand_.pass(static_cast<int>(dice.between(0, 20)));
}

// ---- the keys

/// What the input of that name is meant for; empty if anything will do.
static std::string_view fitting(std::string_view input) {
    static constexpr std::pair<std::string_view, std::string_view> inputs[] = {
        {"password", markedPassword},  {"txtIn_pw", markedPassword},  {"txtReg_pw", markedPassword},
        {"number", markedPhone},       {"idBg", markedCard},          {"nameBg", "张三"},
        {"txtIn_account", "wanderer"}, {"txtReg_account", "wanderer"}};
    for (const auto& [name, text] : inputs)
        if (name == input) return text;
    return {};
}

void RandomPlayer::type() {
    static constexpr std::string_view usual[] = {"小满",   "诸位大人早",         "7", "2003", "2000503",
                                                 "123456", "9223372036854775807"};
    static constexpr std::string_view keys[] = {"Return", "Return", "Return", "Backspace", "Left", "Delete", "Escape"};
    auto& keyboard = process().keyboard;
    std::string_view text = fitting(keyboard.focused().name());
    // About one time in five even an input with a fitting text gets another. The view stays valid,
    // as the tables it points into are static.
    if (text.empty() || dice.chance(20)) text = dice.chance(50) ? dice.pick(usual) : dice.pick(oddTexts());
    const std::string_view key = dice.pick(keys);
    tell("type " + std::string(text) + ", then " + std::string(key));
    // In the other cases the old text is still in the input when the new one is typed.
    if (dice.chance(80)) keyboard.focused().text("");
    keyboard.type(text);
    keyboard.press(key);
}

void RandomPlayer::pressBack() {
    const std::string key = dice.chance(50) ? "Back" : "Escape";
    tell("press " + key);
    process().system.press(key);
    hand_.pass(static_cast<int>(dice.between(0, 20)));
}

// ---- time

void RandomPlayer::wait() {
    const auto seconds = dice.between(1, 4);
    tell("wait " + ::toText(seconds));
    hand_.wait(static_cast<double>(seconds));
}

void RandomPlayer::stayAway() {
    static constexpr std::int64_t spans[] = {60, 600, 3600, 4 * 3600, 86400, 8 * 86400};
    const std::int64_t seconds = dice.pick(spans);
    tell("skip " + ::toText(seconds));
    // The clock jumps between losing and regaining the focus, so the time is already gone when the
    // game comes back, as after a real absence.
    process().system.focus(false);
    process().clock.pretend(process().clock.milliseconds() + seconds * 1000);
    process().system.focus(true);
    hand_.wait(1);
}

void RandomPlayer::restart() {
    tell("restart");
    // Handed over as an event of the session instead of being called straight from the move.
    session().event([] { session().restart(); });
    hand_.wait(0.5);
}

}  // namespace walk
