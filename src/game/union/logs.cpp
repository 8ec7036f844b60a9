// The three logs: a strip with the newest entry under the hall and the fights, and the whole list behind it.
#include <algorithm>
#include "cs/club.h"
#include "game/union/keys.h"
#include "gameui/colours.h"
#include "gameui/dialog.h"
#include "gameui/keys.h"
#include "gameui/list.h"
#include "gameui/parts/part.h"
#include "gameui/rich_text.h"
#include "sornmvc/format.h"
#include "sornmvc/stage.h"

namespace game::union_ {
namespace {

// The common shape of union entries and boss hits, so that the strip and the dialog need not know
// which log they show.
struct Line {
    std::int64_t time = 0;
    std::string name{};
    Runs words{};
};

// The colour must be a name that readColour knows, since its result is used without a test. All
// runs start at 26 points, which the shrinking in write relies on.
engine::Run run(std::string text, std::string_view colour = "white") {
    return {.text = std::move(text), .points = 26, .colour = *readColour(colour)};
}

Line lineOf(const wire::SheroLog& hit) {
    return {hit.time,
            hit.name,
            {run(lang("union.log1")), run(" " + hit.heroname + "  ", "green"), run(lang("union.log2")),
             run(" " + toText(hit.hit) + "  ", "red"), run(lang("union.log3"))}};
}

// Every log but bossLog ends at the elite hits, so unionLog has to be dealt with before calling
// this.
const std::vector<wire::SheroLog>& hitsOf(Id log) {
    return log == bossLog ? sc::club().heroLog : sc::club().bigHeroLog;
}

std::vector<Line> newestFirst(Id log) {
    std::vector<Line> lines;
    if (log == unionLog)
        for (const auto& entry : sc::club().clubLog)
            lines.push_back({entry.time, lang("union.who", entry.name), {run(getUnionLog(entry))}});
    else
        for (const auto& hit : hitsOf(log)) lines.push_back(lineOf(hit));
    // Entries of the same second keep the order in which the server sent them.
    std::ranges::stable_sort(lines, std::greater(), &Line::time);
    return lines;
}

// Must name the signal that the binding of the same log fires, or the strip and the dialog would
// miss its changes.
Signal<>& changeOf(Id log) {
    auto& unions = proxy<UnionProxy>();
    return log == unionLog  ? unions.updateClubLogList
           : log == bossLog ? unions.updateFightInfoList
                            : unions.updateEliteFightInfoList;
}

/// No panel, for the screen beneath it stays in use.
class MoreView : public Mediator {
public:
    explicit MoreView(Id log) : log_(log) {
        const Layout& layout = layoutOf("union.more");
        build(rootOf(stage_, layout), layout);
        strip_ = stage_.find("strip").onTap([this] {
            unionMessageView.show(log_);
            // Turns the arrow while the dialog is open. The strip stays like this until the next
            // refill folds it again.
            showFolded(false);
        });
        listen(changeOf(log), [this] { refill(); });
        refill();
    }
    // The strip hangs directly on the stage's root, with no panel to take it away, so it has to
    // remove itself.
    void leaveStage() override { stage_.remove(); }

private:
    void showFolded(bool isFolded) const {
        for (const char* name : {"name", "words", "up"}) strip_.at(name).visible(isFolded);
        strip_.at("down").visible(!isFolded);
    }

    void refill() const {
        showFolded(true);
        auto lines = newestFirst(log_);
        // Must come after showFolded, which has just made both pieces visible; an empty log hides
        // them again in favour of "empty".
        for (const char* name : {"name", "words"}) strip_.at(name).visible(!lines.empty());
        strip_.at("empty").visible(lines.empty());
        // The lines below use the first entry, which an empty list does not have.
        if (lines.empty()) return;
        Runs& words = lines.front().words;
        for (engine::Run& run : words) run.colour = onWood(run.colour);
        // A union entry consists of a single run, so shortening the first one shortens the whole
        // text. Hits are made of five runs and stay whole.
        if (log_ == unionLog) words.front().text = shortened(words.front().text);
        strip_.at("name").text(lines.front().name);
        strip_.at("words/line").as<RichText>().runs(words);
    }

    const Id log_;
    const Node stage_ = stage().root.add(group(screenSize)).place(screenSize.w / 2, screenSize.h / 2);
    Node strip_{};
};

class UnionMessageView : public Dialog {
public:
    explicit UnionMessageView(Id log) : Dialog("union.logView") {
        const auto refill = [this, log] { showOrEmpty(lines_, newestFirst(log)); };
        closeOn("HIT");
        listen(changeOf(log), refill);
        // The signal makes the strip refill, and that begins by folding. Only the log is captured,
        // so nothing here depends on the dialog that is going away.
        whenGone([log] { changeOf(log)(); });  // the strip folds up again
        refill();
    }

private:
    static void fill(const Node& box, const Line& line, std::size_t row) {
        box.at("rText").text(toText(row + 1));
        box.at("nameText").text(line.name);
        box.at("timeText").text(lang("mail.time") + timeStamp(line.time));
        write(box.at("Panel"), line.words);
    }

    /// The loot of a boss may be long: its words are then smaller.
    static void write(const Node& panel, Runs words) {
        constexpr float smallest = 12, step = 2;
        // A run without a colour of its own gets ink; the others are adapted from the dark strip's
        // palette to paper.
        for (engine::Run& run : words)
            run.colour = run.colour == engine::Colour() ? *readColour("ink") : onPaper(run.colour);
        const auto text = createRichText(panel, words);
        // Takes 2 points off every run until the text fits: 26, 24 and so on down to 12, where it
        // stops even if the text is still too high. The first run stands for all, so the words
        // must not be empty.
        while (text.textSize().h > panel.size().h && words.front().points > smallest) {
            for (engine::Run& run : words) run.points -= step;
            text.runs(words);
        }
    }

    List<Line> lines_{*this, "ListView", "union/logItem", fill};
};

}  // namespace

/// It belongs to the hall, which a member who is expelled elsewhere leaves first.
void changeStrip(Id log) {
    // The log of a strip is fixed when it is built, so the old one is closed before another can
    // open. The 0 is ignored when closing.
    openMoreView(false, 0);
    if (unionMenuView.isShown()) openMoreView(true, log);
}

/// A reply that brings no hits reaches no binding, and those at another boss would stay in sight.
static void askForHits(const cs::Action& action, Id log) {
    const auto showNone = [log](const auto& hits) {
        // Fires only for an empty reply; one with hits is announced by the binding, and firing
        // here too would refill everything twice.
        if (hits.empty()) changeOf(log)();
    };
    newCS(action).take(hitsOf(log), showNone).send();
}

void addLogs(Package& package) {
    package.layer<MoreView>(moreView);
    package.view<UnionMessageView>(unionMessageView);
    package.command(openMoreView, [](bool isOpen, Id log) {
        if (isOpen) moreView.show(log);
        else moreView.hide();
    });
    package.command(requestFightInfo, [](Id boss) { askForHits(cs::club::clubBosslog{.id = boss}, bossLog); });
    package.command(requestEliteFightInfo, [](Id boss) { askForHits(cs::club::clubBigBosslog{.id = boss}, eliteLog); });
    package.bind(sc::club().clubLog, tells(&UnionProxy::updateClubLogList));
    package.bind(sc::club().heroLog, tells(&UnionProxy::updateFightInfoList));
    package.bind(sc::club().bigHeroLog, tells(&UnionProxy::updateEliteFightInfoList));
}

}  // namespace game::union_
