/*
 * Fills the hub with a row of entry buttons and one page for the selected entry. The buttons show
 * a filtered copy of the store's sortList, taken when the store signals new states, while the
 * pages look their entry up in the store afresh. The selected id, curType_, ties the two together:
 * buildPage sets up what stays fixed for an entry, and refill then updates what can change while
 * that page stands. Taps on the claim buttons go out as commands, and their results come back
 * through the store and sc::fuli().
 */
#include <algorithm>
#include "conf/reward_kinds.h"
#include "conf/vip.h"
#include "engine/action.h"
#include "game/player/player.h"
#include "game/vip/vip.h"
#include "game/welfare/welfare_views.h"
#include "gameui/effects.h"
#include "gameui/icons.h"
#include "gameui/parts/claim.h"
#include "gameui/pictures.h"
#include "gameui/twilight.h"
#include "platform/platform.h"
#include "sc/player.h"
#include "sc/welfare.h"

namespace game::welfare {

// ---- the pages

static void fillDay(const Node& box, const SignInDay& day) {
    const Id today = proxy<WelfareProxy>().curDay;
    // Only today's box can be open, and only until it is signed; this one flag drives the glowing
    // frames, the button and the pulsing light.
    const bool isOpen = day.day == today && !day.isQian;
    const auto gifts = rewards(day.rwd);
    const auto showGift = [&](const Node& slot, const Reward& gift) {
        const Node icon = thingIcon(slot, thingOf(gift));
        if (isOpen) loop(icon, "frame", 1.3f);
    };
    // Both slots are emptied first, so a box that is filled again keeps no old icons. One gift
    // fills the first slot alone; of three gifts the first and the third are shown.
    const Node first = box.at("gift1").clear(), last = box.at("gift2").clear();
    if (!gifts.empty()) showGift(first, gifts.front());
    if (gifts.size() > 1) showGift(last, gifts.back());

    box.at("head/day").text(lang("welfare.day", day.day));
    box.at("unsigned").visible(!day.isQian);
    showStamp(box.at("signed"), day.isQian);
    // Brightness follows isQian and touch follows isOpen, so a later day has a bright button that
    // can't be tapped, and the lower opacity sets it apart from today's.
    box.at("signBtn").touchable(isOpen).onTap(qiandaoRecvAchieve).as<engine::Button>().bright(!day.isQian);
    box.at("signBtn").opacity(day.day > today ? 150 : 255);
    // The endless pulse must be stopped and the opacity put back before the box is used again;
    // otherwise pulses would pile up or a light would stay half faded.
    const Node light = box.at("light").stopActions().opacity(255).visible(isOpen);
    if (isOpen) light.run(engine::forever(engine::inTurn({engine::fadeTo(0.5, 127), engine::fadeTo(0.5, 255)})));
}

static void fillMiracle(const Node& box, const row::Shenji& miracle) {
    const Id daily = vip::getVipConf().shenji;
    // A miracle without a record counts as used zero times. The daily limit comes from the
    // player's VIP row and is the same for each miracle.
    const auto* count = findById(sc::fuli().shenji, miracle.id);
    box.at("sign").image("assetsRes/res/welfare/miracle" + toText(miracle.id) + ".png");
    box.at("picture").image(getMiracleImgUrl(miracle.id));
    box.at("content").text(miracle.content);
    box.at("daily/num").text(toText(daily) + lang("welfare.ci"));
    box.at("reached").visible((count ? count->times : 0) >= daily);
}

static void buildGroupPage(const Node& page) {
    constexpr Id giftOfTheGroup = 44;
    build(page, layoutOf("welfare.welfare5"));
    // The number is read at the tap, not when the page is built, so a number that arrives later is
    // the one copied.
    page.at("copyBtn").onTap([] { platform().setClipText(sc::fuli().guanqun.qq); });
    showTalents(page.at("talents"), giftOfTheGroup);
}

static std::string backgroundOf(const Entry& pack) {
    constexpr ArtPaths background{"beijing/beijing*.jpg"};
    constexpr Id pictures[] = {103, 82, 104, 116, 110, 117, 111, 256, 257, 10011, 10012}, usual = 111;
    // The table starts with the pack of level 2: id 7 gives place 0 and picture 103, id 17 gives
    // place 10 and picture 10012. Level 1 gives -1 and, like levels past the table, falls back to
    // 111.
    const Id place = pack.id - Entry::ofPack(2);
    return background(place >= 0 && place < std::ssize(pictures) ? pictures[place] : usual);
}

/// A pack's first gift is a servant or a wife.
static void showPerson(const Node& page, const std::vector<wire::ItemInfo>& gifts) {
    constexpr Id firstWithoutPanel = 48;
    constexpr ArtPaths portrait{"actnew/*.jpg"};
    if (gifts.empty()) return;
    const Id kind = gifts.front().kind, id = gifts.front().id;
    if (kind == reward::wife) {
        page.at("stage/wife").visible(true).image(getWifeIconUrl(id));
        page.at("stage/wifeName").visible(true).image(getWifeNameIconUrl(id));
    }
    // A servant whose id is 48 or higher gets no panel. Nothing here hides a node again, so the
    // page must be freshly built before this is called.
    if (kind != reward::servant || id >= firstWithoutPanel) return;
    const Node panel = page.at("servant").visible(true);
    panel.at("portrait").image(portrait(id));
    showTalents(panel.at("talents"), id);
}

/// Only the pack of the next level tells what is missing.
static void showMoneyNeeded(const Node& label, Id level) {
    constexpr Id goldForAYuan = 10;
    const auto& user = sc::user().user;
    const auto* row = conf().vip.find(level);
    // The row's recharge is in yuan and cashbuy in gold. With a recharge of 100 and 955 gold
    // bought, 1000 - 955 leaves 45, shown as 4.5 yuan. A level without a row gives 0, which hides
    // the label.
    const Id missing = row ? row->recharge * goldForAYuan - user.cashbuy : 0;
    // Levels 0 and 1 both point to the pack of level 2; a player of level 4 sees the label on the
    // pack of level 5.
    label.visible(missing > 0 && level == std::max<Id>(user.vip, 1) + 1);
    label.text(lang("welfare.vipMoney", static_cast<double>(missing) / goldForAYuan));
}

// Undoes Entry::ofPack: the pack with id 8 belongs to level 3.
static Id levelOf(const Entry& pack) { return pack.id - Entry::ofPack(0); }

// Sets up what stays the same while the page stands. The price, the claim button and the missing
// money belong to showPurchase, which runs on each refill.
static void buildPackPage(const Node& page, const Entry& entry) {
    const auto& gifts = conf().vipReward[entry.rwdId].rwd;
    build(page, layoutOf("welfare.vip"));
    page.at("stage/background").image(backgroundOf(entry));
    page.at("heading/name").text(lang("welfare.packName", levelOf(entry)));
    showPerson(page, gifts);
    showIcons(page.at("gifts"), itemsAmong(gifts), {.perLine = 5, .glows = true});
    page.at("finishImg").visible(claimOf(entry.id) == Claim::claimed);  // else it would come down on him as news
}

static void showPurchase(const Node& page, const Entry& entry) {
    const Id level = levelOf(entry);
    showMoneyNeeded(page.at("money"), level);
    // The callbacks hold copies of the id and the level. A reference to the entry would not do,
    // since loadFuli sorts sortList in place and another entry could then stand there.
    showClaim(page.at("packBtn"), {.state = [id = entry.id] { return claimOf(id); },
                                   .claim = [level] { vipRecvAchieve(level); },
                                   .locked = player::goldBuy,
                                   .readyText = lang("charge.diamond", conf().vipReward[entry.rwdId].cost),
                                   .lockedText = lang("welfare.recharge"),
                                   .stamp = "finishImg"});
}

// ---- the hub

static bool isListed(const Entry& entry) {
    constexpr Id closed = 2;
    // The first gift and the two cards open in their own dialogs, so they get no button here. The
    // group drops out once its status is 2.
    return !entry.hasOwnDialog() && (entry.id != Entry::group || sc::fuli().guanqun.status != closed);
}

WelfareView::WelfareView()
    : Screen("welfare.welfare12"),
      entries_(*this, "entries", "welfare/welfare1",
               [this](const Node& box, const Entry& entry) { fillEntry(box, entry); }),
      days_(*this, "days", "welfare/welfare11", fillDay),
      miracles_(*this, "miracles", "welfare/welfare7", fillMiracle) {
    listen(proxy_.refreshBottomList, [this] { refreshBottomList(); });
    // Has to come before the first refill, because it may move curType_ back to sign-in when the
    // wanted entry isn't listed.
    refreshBottomList();
    draws([this] { refill(); });
    const auto& entries = entries_.data();
    // The row is counted in the filtered list, not in sortList, where the hidden entries would
    // shift it.
    entries_.toRow(static_cast<std::size_t>(std::ranges::find(entries, curType_, &Entry::id) - entries.begin()));
}

void WelfareView::refreshBottomList() {
    std::vector<Entry> entries;
    // The list gets copies, so the buttons stay where they are when the store sorts sortList right
    // after its signal.
    std::ranges::copy_if(proxy_.sortList, std::back_inserter(entries), isListed);
    // A selected entry that is no longer listed gives way to sign-in; builtFor_ then differs from
    // curType_, and the next refill builds the new page.
    if (std::ranges::count(entries, curType_, &Entry::id) == 0) curType_ = Entry::signIn;
    entries_.show(std::move(entries));
}

void WelfareView::fillEntry(const Node& box, const Entry& entry) {
    const bool isSelected = entry.id == curType_;
    const Node button = box.at("btn").name("btn", static_cast<int>(entry.id));
    button.at("sign").image(getTitleIconUrl(entry.img));
    button.at("name").text(entry.name);
    button.touchable(!isSelected).onTap([this, id = entry.id] { select(id); });
    button.as<engine::Button>().bright(!isSelected);
    box.at("imgRed").visible(entry.isReceive == Entry::claimable);
}

/// The buttons keep their order.
void WelfareView::select(Id entry) {
    changeSoftly();
    curType_ = entry;
    // Shows the same entries again so that fillEntry moves the highlight. Taking them from
    // sortList instead would bring in its new order.
    entries_.show(entries_.data());
    refill();
}

void WelfareView::refill() {
    const Entry* entry = proxy_.getInfoBuySortList(curType_);
    if (!entry) return;
    // The exchange notes the new id and returns the old one, so the page is built once per
    // selection. builtFor_ starts at 0, which no entry kind uses, so the first refill builds too.
    if (std::exchange(builtFor_, curType_) != curType_) buildPage(*entry);
    if (curType_ == Entry::group) page_.at("number").text(lang("welfare.qq") + sc::fuli().guanqun.qq);
    if (entry->isPack()) showPurchase(page_, *entry);

    const std::pair today(proxy_.curDay, proxy_.isQian);
    // The days are shown again only when the day or its signature changes. today_ starts at day 0
    // while curDay is at least 1, so the first refill always shows them.
    if (std::exchange(today_, today) != today) days_.show(proxy_.qiandaoList);
    const auto& miracles = conf().shenji.rows();
    // Shown on each refill, because the rows are fixed configuration while the counts that
    // fillMiracle reads can change.
    miracles_.show({miracles.begin(), miracles.end()});
}

void WelfareView::buildPage(const Entry& entry) {
    // The days and the miracles are lists of their own beside page_, so they are switched on or
    // off. For those two entries page_ itself stays empty.
    page_.clear();
    at("days").visible(entry.id == Entry::signIn);
    at("miracles").visible(entry.id == Entry::miracles);
    at("pageTitle").image(getTitleIconUrl(entry.titleImg));
    if (entry.id == Entry::group) buildGroupPage(page_);
    else if (entry.isPack()) buildPackPage(page_, entry);
}

}  // namespace game::welfare
