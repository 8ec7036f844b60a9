// Walks in which each request meets with a mishap.
#include <set>
#include "walk/line.h"
#include "walk_runner.h"

namespace {

// Plays each road while answers go wrong, one mishap at a time. When a view sends an action for
// the first time, the process splits for one mishap after another until one fails. The copy takes
// the spoiled answer, finishes the step, tries to recover and ends with a report. The original
// waits for that report, keeps the true answer and alone goes on to the next step.
struct Mishap {
    std::string_view name;
    int status;
    std::string_view body;
    bool ends;  // the request; a lost one is repeated
};
constexpr Mishap mishaps[] = {{"refused", 200, R"({"s":0,"a":{"system":{"errror":{"msg":"不行"}}}})", true},
                              {"answered with nonsense", 200, R"({"s":9})", true},
                              {"cut off", 0, "", false}};

class Spoiler {
public:
    explicit Spoiler(Texts& failures) : failures_(failures) {}
    void play(Client& client, const Road& road);

private:
    void overhear(const std::string& action, engine::HttpAnswer& answer);
    [[noreturn]] void recover(Client& client, const std::string& before);
    void tapAgain(Client& client, const std::string& before);

    // The caller's list. A copy has memory of its own, so what it finds must travel back as the
    // text of its report.
    Texts& failures_;
    std::set<std::string> spoiled_;  // views and their actions
    const Road::Step* step_ = nullptr;
    std::string view_;  // in front when the step began
    int requests_ = 0;
    std::string words_;  // of the last one

    // In a copy
    const Mishap* mishap_ = nullptr;
    bool isOfTap_ = false;  // the first request that the step has made
    std::optional<Copy> copy_;
    std::string lost_, lostAnswer_;  // until it is asked again
    // Noted by overhear in the middle of a request; recover adds it to the report.
    std::string trouble_;
};

void Spoiler::play(Client& client, const Road& road) {
    client.console.shoot = [](const auto&) {};
    client.console.overhear = [this](const auto& action, auto& answer) { overhear(action, answer); };
    // The handler set before still runs. The words are kept because overhear compares them with
    // those of the lost request.
    client.line->spoil = [this, usual = client.line->spoil](const auto& request, auto& answer) {
        words_ = request.address + request.body;
        usual(request, answer);
    };
    for (const Road::Step& step : road.steps) {
        step_ = &step;
        view_ = walk::topView();
        requests_ = 0;
        const std::string before = walk::Line(step.line).take("tap") ? walk::Sight().tell() : "";
        bool isStuck = false;  // the straight run says why
        try {
            client.console.play(step.line);
        } catch (const walk::Stuck&) {
            // A mishap may stop the line in a copy, which must still reach recover. In the
            // original the road goes on after a failed `sees`, and ends after any other stuck
            // line.
            isStuck = !walk::Line(step.line).take("sees");
        }
        if (mishap_) recover(client, before);
        client.complaints();
        if (isStuck) return failures_.push_back(step.place + ": " + step.line + "\n  the straight walk ends here");
    }
}

void Spoiler::overhear(const std::string& action, engine::HttpAnswer& answer) {
    ++requests_;
    if (!lost_.empty() && lost_ == words_ && answer.body != lostAnswer_)
        trouble_ = "\n  asked again it answers " + answer.body + "\n  and not " + lostAnswer_;
    if (lost_ == words_) lost_.clear();
    // A copy bears one mishap and never splits again. The original splits once for each pair of
    // view and action, over all roads.
    if (mishap_ || !spoiled_.insert(view_ + " " + action).second) return;
    for (const Mishap& mishap : mishaps) {
        if (copy_.emplace().isThis()) {
            mishap_ = &mishap;
            isOfTap_ = requests_ == 1 && action != "user.adok";                              // which the clock sends
            const bool isKnown = !action.starts_with("/") && !action.starts_with("login.");  // he has entered
            // The true answer has to be kept before the next line overwrites it.
            if (!mishap.ends && isKnown) lost_ = words_, lostAnswer_ = answer.body;
            answer = {mishap.status, std::string(mishap.body)};
            return;
        }
        // An empty report means that the copy got through. The first failure ends the loop, so the
        // other mishaps are not tried for this action.
        const std::string trouble = copy_->report().value_or("\n  the game crashes or hangs, see above");
        if (trouble.empty()) continue;
        failures_.push_back(step_->place + ": " + step_->line + "\n  when " + action + " is " +
                            std::string(mishap.name) + ":" + trouble);
        return;
    }
}

/// When the screen is as it was, the tap must do something again.
void Spoiler::tapAgain(Client& client, const std::string& before) {
    walk::Line line(step_->line);
    if (!mishap_->ends || !isOfTap_ || !line.take("tap") || line.take("once")) return;
    // A hand of its own: the changed patience does not reach the one that goes home afterwards.
    walk::Hand hand = client.console.hand;
    hand.patience = 1;
    const walk::Sign sign = line.sign();
    // Compares only from "to read" on. Where that is missing, the start is cut to the length of
    // the text, which gives an empty string instead of an exception.
    const auto reading = [](const std::string& sight) {
        return sight.substr(std::min(sight.find("to read"), sight.size()));
    };
    const auto isAsBefore = [&] { return reading(walk::Sight().tell()) == reading(before); };
    hand.wait(0.6);  // the tap itself took half a second, and may lock for a whole one
    // About 1.1 seconds after the tap began (0.5 + 0.6), so a lock of one second should be gone.
    // It is judged only once the screen proves to be as before.
    const bool isFree = hand.canTap(sign);
    hand.wait(0.6);  // until the reason has faded
    if (walk::topView() != view_ || !isAsBefore() || walk::Sight().find(sign).empty()) return;
    if (!isFree) throw walk::Stuck("a second later no touch gets through yet: which lock is left?");
    // From here on only requests of the new tap count.
    requests_ = 0;
    const bool works = hand.await([&] {
        if (hand.canTap(sign)) hand.tap(sign);
        return requests_ > 0 || !isAsBefore();
    });
    if (!works) throw walk::Stuck("the same tap does nothing now: is a lock left? If it is meant so, write `tap once`");
}

void Spoiler::recover(Client& client, const std::string& before) {
    std::string trouble;
    for (const auto& complaint : client.complaints()) trouble += "\n  complaint: " + complaint;
    process().loop.onError = [&](const std::string& error) { trouble += "\n  error: " + error; };
    try {
        tapAgain(client, before);
        client.console.hand.goHome();
    } catch (const walk::Stuck& stuck) {
        trouble += std::string("\n  ") + stuck.what();
    }
    // Asked last, so that the way home has given the request time to come again.
    if (!lost_.empty()) trouble += "\n  nobody asks again";
    copy_->end(trouble + trouble_);
}

}  // namespace

Texts playSpoiled(const std::vector<Road>& roads, const Prepare& prepare) {
    Texts failures;
    Spoiler spoiler(failures);
    for (const Road& road : roads) {
        Client client(road.start);
        prepare(client);
        spoiler.play(client, road);
    }
    return failures;
}
