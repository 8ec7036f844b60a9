/*
 * Parses the server's text of switches into a map of numbers and answers questions from it.
 * Reading is lazy: `getNumber` first compares the text in the state with the one parsed last, and
 * parses again only when they differ. The flags and limits built on it are therefore current
 * whichever listener hears of a reply first.
 */
#include "gameui/switches.h"
#include <algorithm>
#include <cmath>
#include <sstream>
#include "conf/conf.h"
#include "gameui/literal.h"
#include "sc/chat.h"
#include "sc/welfare.h"
#include "sornmvc/numbers.h"

/// These keep the number that was sent. All others are flags: on only when it was 1.
static constexpr std::string_view limits[] = {
    "wxqq",          "unionOpenLv", "clubBossNum",        "mainTask",
    "isHideNoDress", "hanlin_pk",   "wifeSkillLevalMax1", "wifeSkillLevalMax2"};

// Blanks around the number are dropped, and a text of blanks alone gives none. The bound also
// turns away NaN and infinity, and keeps whole numbers within what a double holds exactly.
static std::optional<double> readNumber(std::string_view text) {
    const auto first = text.find_first_not_of(" \t"), last = text.find_last_not_of(" \t");
    double number = 0;
    if (first == text.npos || !fromText(text.substr(first, last + 1 - first), number)) return {};
    return std::abs(number) < 1e15 ? std::optional(number) : std::nullopt;
}

void GobalSwitchProxy::setSettings(const std::string& switches) {
    switchInfo_.clear();
    activityManage_.clear();
    std::istringstream entries(switches);
    for (std::string entry; std::getline(entries, entry, ';');) {
        const auto colon = entry.find(':');
        if (colon == entry.npos) continue;
        // The value ends at a second colon, so "a:1:x" gives "1". Without one, npos makes the
        // count so large that substr takes all the rest.
        const std::string key = entry.substr(0, colon),
                          text = entry.substr(colon + 1, entry.find(':', colon + 1) - colon - 1);
        if (key == "activityManage") {
            const auto list = Literal::read(text);
            activityManage_ = list ? list->numbers() : std::vector<Id>();
            switchInfo_[key] = !activityManage_.empty();
        } else if (const auto number = readNumber(text)) {
            // "mainTask:415" keeps 415 because it is among the limits; "exile:1" becomes 1, but
            // "exile:2" becomes 0.
            switchInfo_[key] = std::ranges::count(limits, key) > 0 ? wholeOf(*number) : *number == 1;
        } else {
            switchInfo_.erase(key);  // the last word on it counts, even if it makes no sense
        }
    }
    // This waits until all entries are read, so a switch missing from the new text is passed on as
    // off.
    useReviewTexts({.isProForCheck = getSwitch("isProForCheck"),
                    .isHideForCheck = getSwitch("isHideForCheck"),
                    .isXingQin = getSwitch("isXingQin"),
                    .hanlin_pk = isHanlinPk()});
}

namespace {
struct Read : Proxy {
    std::string text;  // of the state
};
}  // namespace

/// Whoever hears of a reply before us asks for the switches that it has brought, too.
static void readState() {
    const std::string& sent = sc::derail().list.switch_;
    if (proxy<Read>().text == sent) return;
    // The text is noted before it is parsed: setSettings asks getSwitch at its end, which comes
    // back here. The other way round that would never end.
    proxy<Read>().text = sent;
    proxy<GobalSwitchProxy>().setSettings(sent);
}

std::optional<Id> GobalSwitchProxy::getNumber(std::string_view key) const {
    readState();
    const auto found = switchInfo_.find(key);
    return found == switchInfo_.end() ? std::nullopt : std::optional(found->second);
}

bool GobalSwitchProxy::getSwitch(std::string_view key) const { return getNumber(key) == 1; }

bool GobalSwitchProxy::isFinishMainTask() const {
    // A limit of 0 counts like one that was not sent: then 415 is the last main task, and 416 the
    // first id that passes.
    const Id last = getNumber("mainTask").value_or(0);
    return sc::task().tmain.id > (last == 0 ? 415 : last);
}

bool GobalSwitchProxy::isOverSeas(std::string_view feature) const {
    return getSwitch("overseas") && (feature.empty() || getSwitch("overseas_" + std::string(feature)));
}

void initSwitches(Package& package) {
    package.bind(sc::derail().list, [](const auto&) { readState(); });
}
