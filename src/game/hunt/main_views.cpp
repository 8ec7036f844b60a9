// The way to all else of the hunt, and its log.
#include "conf/hunt.h"
#include "engine/action.h"
#include "game/activity/activity.h"
#include "game/help/help.h"
#include "game/hunt/hunt_views.h"
#include "gameui/colours.h"
#include "gameui/dialog.h"
#include "gameui/list.h"
#include "gameui/parts/part.h"
#include "gameui/rich_text.h"

namespace game::hunt {

namespace {

// One colour for each part of a log line, so that logLine serves both the dark screens and the
// paper of the list.
struct LogColours {
    Colour name, words, animal, food, item;
};
constexpr LogColours onDark{{243, 210, 114}, {255, 255, 255}, {255, 152, 124}, {238, 178, 222}, {166, 220, 132}};
constexpr LogColours onPaper{{151, 46, 18}, {81, 48, 13}, {81, 48, 13}, {128, 36, 118}, {38, 112, 48}};

// afterName decides the shape: a line break puts the name on a line of its own, a space keeps the
// whole entry on one line for the marquee.
Runs logLine(const wire::HuntLog& entry, const LogColours& colours, const std::string& afterName) {
    constexpr float points = 22;
    const bool isFood = entry.item >= 141 && entry.item <= 145;
    const std::string prize = getSomeByKindAndId(1, entry.item).name + "*" + toText(entry.num);
    return {{entry.name + afterName, points, colours.name},
            {lang("hunt.rank.pass"), points, colours.words},
            {conf().hunt[entry.guanka].name + "，", points, colours.animal},
            {lang("hunt.rank.recieve"), points, colours.words},
            {prize, points, isFood ? colours.food : colours.item}};
}

struct HuntView : Screen {
    HuntView() : Screen("hunt.hunt") {
        on("fightEvent", showHuntShootView);
        on("rankAW_event", showRankAwardView);
        on("serverAW_event", showServerAwardView);
        on("getRankEvent", getRankInfo);
        on("showLogListEt", showLogList);
        on("infoEvent", [] { help::showHelp("hunt"); });
        draws([this, newest = at("logBox/newest")] {
            at("date").text(dateLine(DateForm::hours));
            const auto& log = sc::hunt().rwdLog;
            // The last entry of the log counts as the newest, while the marquee runs through the
            // log from its front.
            if (!log.empty()) createRichText(newest, logLine(log.back(), onDark, "\n"));
        });
        runLog(at("marquee"), proxy<HuntProxy>().logIndex);
    }
};

class LogListView : public PanelUI {
public:
    LogListView() : PanelUI("hunt.logList", dimmed) {
        draws([this] { showOrEmpty(log_, sc::hunt().rwdLog); });
        // The sheet starts 436 units off its laid-out place and slides back to it. close() takes
        // it the same way out, so both must use the same distance.
        sheet_.place(sheet_.place().x, sheet_.place().y - slide).run(engine::moveBy(0.2, {0, slide}));
        closeOn("hideList");
    }
    void close() override {
        // A second tap during the slide must not start another one. The panel itself is closed
        // when the sheet has gone.
        if (std::exchange(isClosing, true)) return;
        sheet_.run(engine::inTurn({engine::moveBy(0.2, {0, -slide}), engine::call([this] { PanelUI::close(); })}));
    }

private:
    static constexpr float slide = 436;

    static void fill(const Node& box, const wire::HuntLog& entry) {
        createRichText(box.at("text"), logLine(entry, onPaper, "\n"));
    }

    // Must stay declared before log_, which is built from it.
    const Node sheet_ = at("sheet");
    List<wire::HuntLog> log_{sheet_, "listView", "hunt/logListItem", fill};
};

}  // namespace

// Each call shows one entry and arranges the next call for when that entry has left the box. The
// cursor is held by reference until then, so it has to outlive the box; those of HuntProxy do, and
// a screen opened later goes on where the last one stopped.
void runLog(const Node& box, std::size_t& cursor) {
    constexpr float speed = 60;  // units a second
    const auto entry = HuntProxy::getLogVo(cursor);
    box.clear();
    box.parent().at("quiet").visible(!entry);
    // No further call is arranged here, so the marquee rests until a screen starts it again.
    if (!entry || entry->item == 0 || entry->num == 0) return;

    const Node line = box.add(richText(logLine(*entry, onDark, " "))).anchor(0, 0.5f);
    // The line starts with its left edge at the right border of the box and must travel until its
    // right edge passes the left one. A text of 300 in a box of 600 goes 900 units, which takes 15
    // seconds.
    const float way = line.as<RichText>().textSize().w + box.size().w;
    line.place(box.size().w, box.size().h / 2).run(engine::moveBy(way / speed, {-way, 0}));
    box.after(way / speed, [box, &cursor] { runLog(box, cursor); });
}

std::string dateLine(DateForm form) {
    const auto& event = proxy<activity::ActivityProxy>().hunt;
    if (!event) return "";
    // The countdown's end is preferred as long as it is set; without one the event's own end time
    // is shown.
    const std::int64_t end = event->cd.next > 0 ? event->cd.next : event->eTime;  // its countdown has gone by then
    return lang("activity.datetips", dateRange(event->sTime, end, form));
}

void addMainViews(Package& package) {
    package.view<HuntView>(huntView);
    package.view<LogListView>(logListView, showLogList);
}

}  // namespace game::hunt
