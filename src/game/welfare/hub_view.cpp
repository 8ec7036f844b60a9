#include <algorithm>
#include "conf/reward_kinds.h"
#include "conf/vip.h"
#include "engine/action.h"
#include "game/charge/charge.h"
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

namespace game::welfare {

// ---- the pages

static void fillMiracle(const Node& box, const row::Shenji& miracle) {
    const Id daily = vip::getVipConf().shenji;
    const auto* count = findById(sc::fuli().shenji, miracle.id);
    box.at("sign").image("assetsRes/res/welfare/miracle" + toText(miracle.id) + ".png");
    box.at("picture").image(getMiracleImgUrl(miracle.id));
    box.at("content").text(miracle.content);
    box.at("daily/num").text(toText(daily) + lang("welfare.ci"));
    box.at("reached").visible((count ? count->times : 0) >= daily);
}

static void buildGroupPage(const Node& page) {
    constexpr Id giftOfTheGroup = 44;
    const std::string number = sc::fuli().guanqun.qq;
    build(page, layoutOf("welfare.welfare5"));
    page.at("number").text(lang("welfare.qq") + number);
    page.at("copyBtn").onTap([number] { platform().setClipText(number); });
    showTalents(page.at("talents"), giftOfTheGroup);
}

static std::string backgroundOf(const Entry& pack) {
    constexpr ArtPaths background{"beijing/beijing*.jpg"};
    constexpr Id pictures[] = {103, 82, 104, 116, 110, 117, 111, 256, 257, 10011, 10012}, usual = 111;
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
    const Id missing = row ? row->recharge * goldForAYuan - user.cashbuy : 0;
    label.visible(missing > 0 && level == std::max<Id>(user.vip, 1) + 1);
    label.text(lang("welfare.vipMoney", static_cast<double>(missing) / goldForAYuan));
}

static void buildPackPage(const Node& page, const Entry& entry) {
    const row::VipReward& pack = conf().vipReward[entry.rwdId];
    const Id level = entry.id - Entry::ofPack(0);
    build(page, layoutOf("welfare.vip"));
    page.at("stage/background").image(backgroundOf(entry));
    page.at("heading/name").text(lang("welfare.packName", level));
    showPerson(page, pack.rwd);
    showIcons(page.at("gifts"), itemsAmong(pack.rwd), {.perLine = 5, .glows = true});
    showMoneyNeeded(page.at("money"), level);
    showClaim(page.at("packBtn"), {.state = [id = entry.id] { return claimOf(id); },
                                   .claim = [level] { vipRecvAchieve(level); },
                                   .locked = player::goldBuy,
                                   .readyText = lang("charge.diamond", pack.cost),
                                   .lockedText = lang("welfare.recharge"),
                                   .stamp = "finishImg"});
}

// ---- the hub

static bool isListed(const Entry& entry) {
    constexpr Id closed = 2;
    return !entry.hasOwnDialog() && (entry.id != Entry::group || sc::fuli().guanqun.status != closed);
}

WelfareView::WelfareView()
    : Screen("welfare.welfare12"),
      entries_(*this, "entries", "welfare/welfare1",
               [this](const Node& box, const Entry& entry) { fillEntry(box, entry); }),
      days_(*this, "days", "welfare/welfare11", [this](const Node& box, const SignInDay& day) { fillDay(box, day); }),
      miracles_(*this, "miracles", "welfare/welfare7", fillMiracle) {
    auto& charge = proxy<charge::ChargeProxy>();
    for (auto* news : {&proxy_.refreshBottomList, &charge.monthHd, &charge.yearHd})
        listen(*news, [this] { refreshBottomList(); });
    listen(proxy_.refreshQiandaoStatu, [this] { stampToday(); });
    listen(proxy_.refreshVipStatu, [this] {
        if (page_.find("packBtn")) stampClaimed(page_, "packBtn");
    });

    draws([this] {
        if (today_ != proxy_.curDay) showDays();
    });
    const auto& miracles = conf().shenji.rows();
    miracles_.show({miracles.begin(), miracles.end()});
    refreshBottomList();
    const auto& entries = entries_.data();
    entries_.toRow(static_cast<std::size_t>(std::ranges::find(entries, curType_, &Entry::id) - entries.begin()));
}

void WelfareView::refreshBottomList() {
    std::vector<Entry> entries;
    std::ranges::copy_if(proxy_.sortList, std::back_inserter(entries), isListed);
    if (std::ranges::count(entries, curType_, &Entry::id) == 0) curType_ = Entry::signIn;
    entries_.show(std::move(entries));
    showPage();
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
    entries_.show(entries_.data());
    showPage();
}

void WelfareView::showPage() {
    page_.clear();
    at("days").visible(curType_ == Entry::signIn);
    at("miracles").visible(curType_ == Entry::miracles);
    const Entry* entry = proxy_.getInfoBuySortList(curType_);
    if (!entry) return;
    at("pageTitle").image(getTitleIconUrl(entry->titleImg));
    if (curType_ == Entry::group) buildGroupPage(page_);
    else if (curType_ != Entry::signIn && curType_ != Entry::miracles) buildPackPage(page_, *entry);
}

// ---- the sign-in

void WelfareView::showDays() {
    today_ = proxy_.curDay;
    days_.show(proxy_.qiandaoList);
}

void WelfareView::fillDay(const Node& box, const SignInDay& day) const {
    const bool isOpen = day.day == today_ && !day.isQian;
    const auto gifts = rewards(day.rwd);
    const auto showGift = [&](const Node& slot, const Reward& gift) {
        const Node icon = thingIcon(slot, thingOf(gift));
        if (isOpen) loop(icon, "frame", 1.3f);
    };
    const Node first = box.at("gift1").clear(), last = box.at("gift2").clear();
    if (!gifts.empty()) showGift(first, gifts.front());
    if (gifts.size() > 1) showGift(last, gifts.back());

    box.at("head/day").text(lang("welfare.day", day.day));
    box.at("unsigned").visible(!day.isQian);
    box.at("signed").visible(day.isQian);
    box.at("signBtn").touchable(isOpen).onTap(qiandaoRecvAchieve).as<engine::Button>().bright(!day.isQian);
    box.at("signBtn").opacity(day.day > today_ ? 150 : 255);
    const Node light = box.at("light").stopActions().opacity(255).visible(isOpen);
    if (isOpen) light.run(engine::forever(engine::inTurn({engine::fadeTo(0.5, 127), engine::fadeTo(0.5, 255)})));
}

void WelfareView::stampToday() {
    showDays();
    const auto& days = days_.data();
    const auto place = std::ranges::find(days, today_, &SignInDay::day) - days.begin();
    if (const Node box = days_.boxOf(static_cast<std::size_t>(place))) stampAction(box.at("signed"));
}

}  // namespace game::welfare
