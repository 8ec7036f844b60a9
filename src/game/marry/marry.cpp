/*
 * Carries the marriage commands to the server and keeps the player's picks between the steps. A
 * command first stores an id or offer in MarryProxy and then opens the next dialog; the paying
 * command looks it up again in the server's lists, so nothing is sent for a match that has gone.
 * Weddings come by another way: takeWeddings() gathers them in jieHunList as they arrive, and the
 * requests sent through askForWeddings() open the wedding view if any are waiting.
 */
#include "game/marry/marry.h"
#include <algorithm>
#include <charconv>
#include <ranges>
#include "cs/son.h"
#include "game/marry/dialogs.h"
#include "game/marry/marry_view.h"
#include "game/time/time.h"
#include "gameui/keys.h"

namespace game::marry {

static MarryProxy& marriages() { return proxy<MarryProxy>(); }
static const child::ChildProxy& children() { return proxy<child::ChildProxy>(); }

static const wire::SoneMarryDate* findOffer(const std::vector<wire::SoneMarryDate>& list, const Offer& offer) {
    // Searched from the back, so the later of two entries for one child wins. The pointer leads
    // into the list and must not be kept once that changes.
    for (const auto& one : list | std::views::reverse)
        if (one.fuid == offer.uid && one.sonuid == offer.sid) return &one;
    return nullptr;
}

// The child on the road now, and null unless its state lies from loser to timeout. The test leans
// on the order of the enum's values.
const wire::SonInfo* MarryProxy::current() const {
    const auto* own = children().getChildById(currentId);
    return own && own->state >= wire::SomState::loser && own->state <= wire::SomState::timeout ? own : nullptr;
}
const wire::SoneMarryDate* MarryProxy::candidate() const { return findOffer(sc::son().cList.list, marryId); }
const wire::SoneMarryDate* MarryProxy::proposal() const { return findOffer(sc::son().qList, qListId); }

std::vector<wire::SonInfo> MarryProxy::matches() const {
    // Without a proposal every child is struck out and the list is empty, which accept() relies
    // on. Otherwise those of the other sex with the same honour stay.
    const auto* other = proposal();
    auto free = children().sonMarryList();
    std::erase_if(free, [&](const auto& own) { return !other || own.sex == other->sex || own.honor != other->honor; });
    // Going down, 300 and 500 are compared as -300 and -500, which puts 500 first. Equal totals
    // keep their order either way.
    std::ranges::stable_sort(free, {}, [&](const auto& own) { return child::totalEp(own) * (isDown ? -1 : 1); });
    return free;
}

// Keeps three digits and cuts the rest: 1234567 has power 6, so 1230 / tenths[2] = 123 with
// units[1], "万". Values up to 10000, negative ones too, are written out, so there are always three
// digits to take. The largest 64-bit number has power 18 and still finds its unit.
std::string shortNumber(std::int64_t value) {
    constexpr const char* units[] = {"", "万", "亿", "兆", "京"};
    constexpr double tenths[] = {1000, 100, 10, 1};  // by the digits before the point
    if (value <= 10000) return toText(value);
    const std::string digits = std::to_string(value);
    const std::size_t power = digits.size() - 1;
    return toText(std::stoi(digits.substr(0, 3)) * 10 / tenths[power % 4]) + units[power / 4];
}

/// Any reply may bring a wedding. It is celebrated after the next of these.
static void askForWeddings(const cs::Action& action, std::optional<View<>> ends = {}) {
    const auto celebrate = [ends] {
        if (ends) ends->hide();
        if (!marriages().jieHunList.empty()) marryEffectView.show();
    };
    newCS(action).then(celebrate).send();
}

// Takes a wedding once per child, and only for children the player has. The signal rings even if
// nothing was added.
static void takeWeddings(const std::vector<wire::SonJieHunWin>& weddings) {
    auto& list = marriages().jieHunList;
    for (const auto& wedding : weddings) {
        const bool isListed = findBy(list, &wire::SonJieHunWin::sid, wedding.sid) != nullptr;
        if (!isListed && children().getChildById(wedding.sid)) list.push_back(wedding);
    }
    marriages().upJieHun();
}

static void addChosenChild(Package& package) {
    package.command(setNoMarryId, [](Id place) {
        // Places count from 1. One outside the list is ignored, and the earlier choice stays.
        const auto unmarried = children().adultList1();
        if (place >= 1 && place <= std::ssize(unmarried)) marriages().currentId = unmarried[place - 1].id;
    });
    package.command(select, [](Id road) {
        if (road == seek) marrySelectView.show();
        else newCS(cs::son::cancel{.id = marriages().currentId}).then(floatAwards).send();
    });
    package.command(reName, [] { child::reNameView.show(child::renamesAdult); });
    package.command(
        ok, [](const std::string& name) { newCS(cs::son::rname{.name = name, .id = marriages().currentId}).send(); });
    package.command(randName, child::randName);
}

static void addMatchmaker(Package& package) {
    package.view<MarryGetView>(marryGetView);
    package.view<MarrySelectTypeView>(marrySelectTypeView);
    package.command(getMarry, [] {
        const auto open = [](const auto&) { marryGetView.show(); };
        newCS(cs::son::zhaoqin{.id = marriages().currentId}).take(sc::son().cList, open).send();
    });
    package.command(rstzhaoqin, [] { newCS(cs::son::rstzhaoqin{.id = marriages().currentId}).send(); });
    package.command(marry, [](const Offer& candidate) {
        // Stored before the dialog opens, because its constructor asks candidate() for the honour
        // and thus the price.
        marriages().marryId = candidate;
        marrySelectTypeView.show();
    });
    package.command(selectMarryItem, [](Id way) {
        // Looked up again on paying: the child or the candidate may have gone since the tap.
        const auto* own = marriages().current();
        const auto* other = marriages().candidate();
        if (!own || !other) return;
        askForWeddings(cs::son::jiehun{.uid = other->fuid, .mysid = own->id, .type = way, .sid = other->sonuid},
                       marryGetView);
    });
    time::addTime(package, sc::son().cList.otime);
}

static void propose(Id way, const std::string& addressee) {
    // An empty addressee becomes 0, a proposal to anybody. Paid with gold, the text goes out as
    // typed; paid with an item, it is turned into a number below.
    cs::Value uid = addressee.empty() ? cs::Value(0) : cs::Value(addressee);
    if (way == withItem && !addressee.empty()) {
        Id number = 0;
        const char* end = addressee.data() + addressee.size();
        // The whole text must be a number above 0: "12a" stops before the end, and one too large
        // leaves number at 0, so both get the tip.
        if (std::from_chars(addressee.data(), end, number).ptr != end || number <= 0)
            return tip(lang("marry.bringUp10"));
        uid = number;
    }
    newCS(cs::son::tiqin{.uid = uid, .type = way, .sid = marriages().currentId})
        .then(tells(&MarryProxy::closeBringUpView))
        .send();
}

static void accept(Id way) {
    const auto* other = marriages().proposal();
    const Id own = marriages().selectId;
    // Also guards other: with no proposal matches() is empty, so this returns before the pointer
    // is used.
    if (const auto matches = marriages().matches(); !findById(matches, own)) return;
    askForWeddings(cs::son::agree{.uid = other->fuid, .mysid = own, .type = way, .sid = other->sonuid}, mySonListView);
}

static void addAnswers(Package& package) {
    package.view<BringUpRequestView>(bringUpRequestView);
    package.view<MySonListView>(mySonListView);
    package.view<BringUpSelectTypeView>(bringUpSelectTypeView);
    package.command(request, [](bool shows) {
        // With shows false the proposals are fetched, but no dialog opens.
        const auto open = [shows] {
            if (shows) bringUpRequestView.show();
        };
        newCS(cs::son::getTiqin{}).before(open).send();
    });
    package.command(refuse, [](const Offer& proposal) {
        if (findOffer(sc::son().qList, proposal)) newCS(cs::son::pass{.uid = proposal.uid, .sid = proposal.sid}).send();
    });
    package.command(oneKey, [] { newCS(cs::son::allpass{}).send(); });
    package.command(choose, [](const Offer& proposal) {
        // Both are set before the list opens, since matches() filters by the proposal and sorts by
        // isDown. Each proposal thus starts with the highest total on top.
        marriages().qListId = proposal;
        marriages().isDown = true;
        mySonListView.show();
    });
    package.command(setSort, [] { marriages().isDown = !marriages().isDown; });
    package.command(agree, [](Id own) {
        // The payment dialog shows nothing of this child; accept() reads the id when the way is
        // chosen.
        marriages().selectId = own;
        bringUpSelectTypeView.show();
    });
    package.command(selectBringUpItem, accept);
}

// Registers the views and commands, then binds two parts of the server's data: win.jiehun feeds
// takeWeddings(), and win.backitem merely rings upBackItem.
void init(Package& package) {
    package.view<MarryView>(marryView);
    package.view<MarrySelectView>(marrySelectView);
    package.view<MarryBringUpView>(marryBringUpView, bringUpMarry);
    package.view<MarryEffectView>(marryEffectView);
    addChosenChild(package);
    addMatchmaker(package);
    addAnswers(package);
    package.command(selectItem, propose);
    package.command(meipo, [] { askForWeddings(cs::son::meipo{}); });
    package.bind(sc::son().win.jiehun, takeWeddings);
    package.bind(sc::son().win.backitem, tells(&MarryProxy::upBackItem));
}

}  // namespace game::marry
