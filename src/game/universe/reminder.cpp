/*
 * Answers a lack with a dialog that says what is missing and offers one or two ways to get it. An
 * error code is matched against errorCodes and passed on as a lack through showReminder; remind()
 * decides whether the dialog may appear. The dialog takes its texts and links from reminderList,
 * which is indexed by the lack, so both must keep the same order. A tapped link first asks
 * UniverseProxy whether its building is shut, then closes the dialog and opens its target.
 */
#include "game/universe/reminder.h"
#include "game/activity/activity.h"
#include "game/bag/bag.h"
#include "game/boss/boss.h"
#include "game/feast/feast.h"
#include "game/fight/fight.h"
#include "game/huaan/huaan.h"
#include "game/player/player.h"
#include "game/union/union.h"
#include "game/universe/universe.h"
#include "gameui/dress.h"
#include "gameui/rich_text.h"
#include "gameui/switches.h"
#include "sc/union.h"
#include "sornmvc/format.h"

namespace game::universe {

namespace {

// ---- where a reminder leads

/// Everything closes and a main screen comes, unless the link opens over what is there.
struct Link {
    std::string_view title;
    std::optional<Id> page;
    void (*open)();
    Id building = 0;  // in the capital, if it has to be open
};

void openBattleExchange() {
    boss::inBossView();
    boss::change();
}

void openUnionShop() {
    if (sc::club().memberInfo.cid != 0) union_::enterUnionMenu("requestShopList");
    else union_::addUnionView.show();
}

using player::capital, player::residence;
constexpr Id rechargeRewards = 260, synthesisPage = 2;
constexpr Link recruit{"btnTitle1", residence, [] { huaan::showHuaanView(); }};
constexpr Link servants{"btnTitle2", capital, [] { player::servant(); }};
constexpr Link estate{"btnTitle3", std::nullopt, [] { huaan::showHuaanView(); }};
constexpr Link tavern{"btnTitle4", capital, [] { feast::showFeastView(feast::showExchangeView); }, 13};
constexpr Link shop{"btnTitle5", residence, [] { player::shop(); }};
constexpr Link recharge{"btnTitle6", residence,
                        [] { activity::openActView(activity::types::recharge, rechargeRewards); }};
constexpr Link battlefield{"btnTitle7", capital, openBattleExchange};
constexpr Link synthesis{"btnTitle8", residence, [] { player::bag(synthesisPage); }};
constexpr Link campaign{"btnTitle9", capital, [] { fight::fightView.show(); }};
constexpr Link unionShop{"btnTitle10", capital, openUnionShop, 11};

// ---- what it says

const SysFunc* whyShut(const Link& link) { return proxy<UniverseProxy>().getClosed(link.building); }

struct Reminder {
    std::string_view lines[3];
    const Link* links[2];
    const Reminder* inShop = nullptr;  // as long as the first link is in vain
    // Needed wherever inShop is set, since reminderOf() calls it without asking whether it is
    // there.
    bool (*isInVain)() = nullptr;
};
constexpr Reminder tokensInShop{{"YanWuLingInShop"}, {&shop}}, dispatchOrdersInShop{{"ZouzheInShop"}, {&shop}};
/// In the order of the lacks.
constexpr Reminder reminderList[] = {
    {{"FightFailedTypeTitle1", "FightFailedTypeTitle2", "FightFailedTypeTitle3"}, {&recruit, &servants}},
    {{"BidFailedTypeTitle1", "BidFailedTypeTitle2", "BidFailedTypeTitle3"}, {&estate, &servants}},
    {{"MoneyNotEnoughtTypeTitle1", "MoneyNotEnoughtTypeTitle2"}, {&estate}},
    {{"FoodNotEnoughtTypeTitle1"}, {&estate}},
    {{"ArmyNotEnoughtTypeTitle1"}, {&recruit}},
    {{"YanWuLingItemNotEnoughtTypeTitle1"}, {&tavern}, &tokensInShop, feast::isRevised},  // that one has none
    {{"MingWangNotEnoughtTypeTitle1"}, {&campaign}},
    {{"JuanZhouItemNotEnoughtTypeTitle1", "JuanZhouItemNotEnoughtTypeTitle2"}, {&shop, &recharge}},
    {{"JueWeiItem1NotEnoughtTypeTitle1", "JueWeiItem1NotEnoughtTypeTitle2", "JueWeiItem1NotEnoughtTypeTitle3"},
     {&battlefield}},
    {{"JueWeiItem2NotEnoughtTypeTitle1", "JueWeiItem1NotEnoughtTypeTitle2"}, {&synthesis}},
    {{"ZouzheNotEnoughtTypeTitle"}, {&unionShop}, &dispatchOrdersInShop, [] { return whyShut(unionShop) != nullptr; }}};

/// The refusals of the server that mean a lack.
constexpr struct {
    // Both ends belong to the range, and no two ranges overlap, so a code raises at most one
    // reminder.
    Id first, last;
    Lack lack;
} errorCodes[] = {{10002, 10002, moneyNotEnough},       {10003, 10003, foodNotEnough},
                  {10004, 10004, armyNotEnough},        {10061, 10064, juanZhouNotEnough},
                  {10133, 10133, yanWuLingNotEnough},   {10160, 10162, jueWeiItem1NotEnough},
                  {10163, 10177, jueWeiItem2NotEnough}, {20001, 20001, mingWangNotEnough}};

class FailedReminderView : public Dialog {
public:
    explicit FailedReminderView(Id lack);

private:
    void say(const Reminder& reminder) const;
    void offer(const Node& button, const Link* link);
};

const Reminder& reminderOf(Id lack) {
    // A lack outside the table, such as -1 or 11, falls back to the first entry.
    const Reminder& reminder = reminderList[lack > 0 && lack < std::ssize(reminderList) ? lack : fightFailed];
    // Decided anew for each dialog: zouzheNotEnough points to the union shop while building 11 is
    // open, and to the ordinary shop while it is shut.
    return reminder.inShop && reminder.isInVain() ? *reminder.inShop : reminder;
}

FailedReminderView::FailedReminderView(Id lack) : Dialog("fight.fightFailedPrompt") {
    closeOn("HIT");
    const Reminder& reminder = reminderOf(lack);
    greetAsSteward(at("steward"));
    feel(at("steward"), "sorry");
    say(reminder);
    const Node first = at("btnNode/btn1");
    offer(first, reminder.links[0]);
    offer(at("btnNode/btn2"), reminder.links[1]);
    // A lone button gives up its place beside the second one and stands at x 0.
    if (!reminder.links[1]) first.place(0, first.place().y);
}

/// The window grows upwards with its text.
void FailedReminderView::say(const Reminder& reminder) const {
    Texts lines;
    for (const auto line : reminder.lines)
        if (!line.empty()) lines.push_back(lang("universe." + toText(line)));
    const Node box = at("msgNode");
    // The width is fixed to that of the box and the height left open, so long text wraps and its
    // real height can be measured.
    const Node words = box.add(richText(formatRichText(joined(lines, "\n"), 22), {box.size().w, 0}));
    // With a box 100 high and text of 160, more is 60: the middle of the text goes to 80, so it
    // spans 0 to 160, and frame and title make room for 60 more. Text of 40 gives 0 and stays
    // centred at 50.
    const float more = std::max(0.0f, words.as<RichText>().spacing(10).size().h - box.size().h);
    words.place(box.size().w / 2, (box.size().h + more) / 2);
    const Node frame = at("bg"), title = at("titleNode");
    frame.size({frame.size().w, frame.size().h + more});
    title.place(title.place().x, title.place().y + more);
}

void FailedReminderView::offer(const Node& button, const Link* link) {
    button.visible(link != nullptr);
    if (!link) return;
    button.at("t").text(lang("universe.reminder." + toText(link->title)));
    // The pointer may be kept, for the links are constants that last as long as the program.
    button.onTap([this, link] {
        // Asked at the tap and not when the dialog opens, as the building may open in between. If
        // it is shut, the reason appears and the dialog stays.
        if (const auto* closed = whyShut(*link)) return tip(closed->row.errmsg);
        PanelUI::close();
        if (link->page) {
            // Stands before showHomePage and open, for it would take their screens away too.
            session().hideAll();
            player::showHomePage(*link->page);
        }
        link->open();
    });
}

void remind(Id lack) {
    // No advice comes while one of these two screens is already open, nor during guidance, nor
    // with the switch off.
    const bool isAtTheSource = huaan::huaanView.isShown() || bag::bagView.isShown();
    if (isAtTheSource || proxy<player::PlayerProxy>().isGuided()) return;
    if (isSwitchedOn("reminderPrompt")) failedReminderView.show(lack);
}

}  // namespace

void addReminders(Package& package) {
    package.view<FailedReminderView>(failedReminderView);
    package.command(showReminder, remind);
    package.command(errorCode, [](Id code) {
        for (const auto& [first, last, lack] : errorCodes)
            if (code >= first && code <= last) showReminder(lack);
    });
}

}  // namespace game::universe
