/*
 * Keeps the state of each welfare entry and of the sign-in days, and connects them to the server.
 * Replies arrive through the bindings in init; the take functions turn the server's ids into entry
 * ids and hand them to loadFuli or loadQiandao, which update the store the views read. Claims run
 * the other way, as commands that send a request and show the awards afterwards. The red mark is
 * worked out again after the replies that can change it, once the store is up to date.
 */
#include "game/welfare/welfare.h"
#include <algorithm>
#include "cs/fuli.h"
#include "game/home/home.h"
#include "game/story/story.h"
#include "game/welfare/welfare_views.h"
#include "gameui/keys.h"
#include "sc/welfare.h"

namespace game::welfare {

// ---- the store

Id Entry::sortWeight() const { return isReceive == notBought ? unBuy : isReceive == claimable ? unReceive : receive; }

WelfareProxy::WelfareProxy() {
    // Every configured entry is present from the start as not bought. Replies change entries but
    // add none, so an id without a configured row never shows up.
    for (const auto& row : conf().fuliSort.rows()) sortList.push_back({row});
}

const Entry* WelfareProxy::getInfoBuySortList(Id entry) const {
    const auto found = std::ranges::find(sortList, entry, &Entry::id);
    return found == sortList.end() ? nullptr : &*found;
}

// An id that isn't configured reads the same as one not bought.
Id WelfareProxy::stateOf(Id entry) const {
    const Entry* found = getInfoBuySortList(entry);
    return found ? found->isReceive : Entry::notBought;
}

int WelfareProxy::isShowTip() const {
    // The first gift and the cards are left out, since the hub doesn't list them.
    const auto waits = [](const Entry& entry) { return entry.isReceive == Entry::claimable && !entry.hasOwnDialog(); };
    return !isQian + static_cast<int>(std::ranges::count_if(sortList, waits));
}

/// The level of the first such pack, else the highest.
static Id levelOfFirst(const std::vector<Entry>& entries, bool (*fits)(const Entry&)) {
    // First means first in the current order of sortList, which changes with the states.
    for (const Entry& entry : entries)
        if (entry.isPack() && fits(entry)) return entry.rwdId;
    const auto& packs = conf().vipReward.rows();
    // Takes the last row as the highest level, so the rows have to stand in rising order.
    return packs.empty() ? 0 : packs.back().id;
}

Id WelfareProxy::getVipRedIndex() const {
    return levelOfFirst(sortList, [](const Entry&) { return true; });
}

Id WelfareProxy::getFemaleVIP() const {
    return levelOfFirst(sortList, [](const Entry& pack) {
        // Packs are matched by their configured name, not by their contents. Renaming one there,
        // or putting a wife into another pack, calls for a change here as well.
        constexpr std::string_view femaleVIP[] = {"VIP2", "VIP4", "VIP6", "VIP8", "VIP9", "VIP10", "VIP11"};
        return pack.isReceive != Entry::claimed && std::ranges::count(femaleVIP, pack.name) > 0;
    });
}

// Searches the configuration rather than sortList, so the row it returns doesn't move when the
// store sorts.
const row::FuliSort* WelfareProxy::getVipVOWithVip(Id vip) {
    for (const auto& row : conf().fuliSort.rows())
        if (row.rewardForm == "vipReward" && row.rwdId == vip) return &row;
    return nullptr;
}

void WelfareProxy::loadFuli(const std::vector<Report>& reports) {
    for (const Report& report : reports) {
        const auto entry = std::ranges::find(sortList, report.entry, &Entry::id);
        if (entry == sortList.end()) continue;
        // Reports may be partial: entries not named keep their state, and unknown ids are skipped.
        // A report without a time sets the time to 0.
        entry->isReceive = report.state;
        entry->time = report.time;
    }
    refreshBottomList();  // before the sort, so that nothing moves away under the player's finger
    // Equal weights keep the order they had before this call. Entries move in memory, so a pointer
    // from getInfoBuySortList may afterwards show a different entry.
    std::ranges::stable_sort(sortList, {}, &Entry::sortWeight);
}

void WelfareProxy::loadQiandao(Id day, bool isSigned) {
    constexpr Id block = 5;
    curDay = std::max<Id>(day, 1);
    isQian = isSigned;
    qiandaoList.clear();
    // The rewards repeat after this many days: with 7 rows, day 8 takes row (8 - 1) % 7 + 1 = 1.
    // The row ids must therefore run from 1 without gaps. No rows leave the list empty, and the
    // loop's check on cycle keeps the remainder from dividing by zero.
    const Id cycle = std::ssize(conf().qiandaoReward.rows());
    // Day 13 gives 12 / 5 * 5 + 1 = 11, so the list runs from day 6 to day 20. Day 3 gives 1, and
    // with no earlier block the list holds days 1 to 10.
    const Id blockStart = (curDay - 1) / block * block + 1;
    for (Id i = std::max<Id>(blockStart - block, 1); cycle > 0 && i < blockStart + 2 * block; ++i)
        qiandaoList.push_back(
            {i, i < curDay || (i == curDay && isQian), conf().qiandaoReward[(i - 1) % cycle + 1].rwd});
}

// ---- what the server reports

static WelfareProxy& store() { return proxy<WelfareProxy>(); }
static void markHub() { mark(store().isShowTip(), "welfareTip"); }

static void takeSignIn(const wire::QianDaoDay& today) {
    const bool isSigned = today.qiandao == 1;
    store().loadFuli({{Entry::signIn, isSigned ? Entry::claimed : Entry::claimable}});
    store().loadQiandao(today.days, isSigned);
    // Comes last because the count reads both the entry's state and isQian.
    markHub();
}

static void takeFirstGift(const wire::FchoFuli& gift) {
    // The server's type is used directly as an Entry::State, so the two numberings must agree. No
    // mark is updated here, as isShowTip leaves this entry out; the same goes for the cards.
    store().loadFuli({{Entry::firstGift, gift.type}});
    home::setFirstPay(gift.type);
}

static void tellHome(const std::vector<wire::CardType>& cards) {
    const auto isClaimed = [](const wire::CardType& card) { return card.type == Entry::claimed; };
    home::setCanReceive(std::ranges::count(cards, Entry::claimable, &wire::CardType::type) > 0);
    const auto* ofMonth = findById(cards, monthly);
    // The size is checked because all_of is also true for an empty list.
    const bool areBothClaimed = cards.size() == 2 && std::ranges::all_of(cards, isClaimed);
    // Gives 2 when both cards are claimed, 1 when the monthly one is, and 0 otherwise, even if the
    // yearly card alone is claimed.
    home::setCanType(areBothClaimed ? 2 : ofMonth && isClaimed(*ofMonth) ? 1 : 0);
}

static void takeCards(const std::vector<wire::CardType>& cards) {
    std::vector<WelfareProxy::Report> reports;
    // ofCard takes every id other than the monthly one for the yearly card.
    for (const auto& card : cards) reports.push_back({Entry::ofCard(card.id), card.type, card.days});
    store().loadFuli(reports);
    tellHome(cards);
}

static void takePacks(const std::vector<wire::VipFuLiType>& packs) {
    std::vector<WelfareProxy::Report> reports;
    for (const auto& pack : packs) reports.push_back({Entry::ofPack(pack.id), pack.type});
    // All packs go in with one call, so the views get one signal and the list is sorted once.
    store().loadFuli(reports);
    markHub();
}

// ---- commands

enum class Brings { things, people };

// Returns the request unsent; the caller has to call send(). Claims that may bring a servant or a
// wife also check the story, before the awards float up.
static cs::Request claim(const cs::Action& action, Brings brings) {
    const auto show = [brings] {
        if (brings == Brings::people) story::check();
        floatAwards();
    };
    return newCS(action).then(show);
}

static void addClaims(Package& package) {
    package.command(qiandaoRecvAchieve, [] { claim(cs::fuli::qiandao{}, Brings::things).send(); });
    package.command(fchoRecvAchieve, [] { claim(cs::fuli::fcho{}, Brings::people).send(); });
    package.command(mooncardRecvAchieve, [](Id card) { claim(cs::fuli::mooncard{.id = card}, Brings::things).send(); });
    package.command(vipRecvAchieve, [](Id vip) { claim(cs::fuli::vip{.id = vip}, Brings::people).send(); });
}

static void enterAtPack(Id vip) {
    // A level without a pack row opens nothing.
    if (const auto* pack = WelfareProxy::getVipVOWithVip(vip)) enterWelfare(pack->id);
}

void init(Package& package) {
    package.view<WelfareView>(welfareView);
    package.view<WelfareCardView>(welfareCardView, openCardView);
    package.view<WelfareFirstView>(welfareFirstView, openFirstView);
    package.view<WelfareWxqqView>(welfareWxqqView);

    addClaims(package);
    package.command(enterWelfare, [](Id entry) {
        // The hub copies curType while it is being constructed, so it must be set before show().
        // Setting it back makes a later plain opening start at sign-in.
        store().curType = entry;
        welfareView.show();
        store().curType = Entry::signIn;
    });
    package.command(getWelfare, [] { enterAtPack(store().getFemaleVIP()); });
    package.command(openVipGift, [] { enterAtPack(store().getVipRedIndex()); });
    package.command(isGetGuanqun, [] {
        store().guanqun = true;
        markHub();
    });

    package.bind(sc::fuli().guanqun, [](const auto&) {
        store().refreshBottomList();  // it may be listed no more
        markHub();
    });
    package.bind(sc::fuli().qiandao, takeSignIn);
    package.bind(sc::fuli().fchofuli, takeFirstGift);
    package.bind(sc::fuli().mooncard, takeCards);
    package.bind(sc::fuli().vipfuli, takePacks);
}

}  // namespace game::welfare
