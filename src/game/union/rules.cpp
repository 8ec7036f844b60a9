#include "game/union/rules.h"
#include <algorithm>
#include <tuple>
#include "game/servant/servant.h"
#include "gameui/switches.h"
#include "sornmvc/latest.h"

namespace game::union_ {

// ---- the union

const wire::SClubInfo& ownUnion() {
    static const wire::SClubInfo none;
    const auto* own = proxy<UnionProxy>().unionInfo();
    return own ? *own : none;
}

Profile profileOf(const wire::SClubInfo& club) {
    Id power = 0;
    for (const auto& member : club.members) power += member.shili;
    return {club.name, club.qq, club.outmsg, club.level, club.exp, club.fund, power, club.members};
}

Profile profileOf(const wire::SClubList& club) {
    return {club.name, toText(club.qq), club.outmsg, club.level, club.exp, club.fund, club.allShiLi, club.members};
}

Id fibExp(Id level) {
    Id sum = 0;
    for (const auto& row : conf().union_.rows()) sum += row.id < level ? row.exp : 0;
    return sum;
}

bool isManager() { return sc::club().memberInfo.post == post::leader || sc::club().memberInfo.post == post::deputy; }

std::string leaderOf(const std::vector<wire::membersInfo>& members) {
    const auto* leader = findBy(members, &wire::membersInfo::post, post::leader);
    return leader ? leader->name : "";
}

std::string headCount(std::size_t members, Id level) { return lang("union.pepNum", members, maxMember(level)); }

// ---- its logs

static std::string builtText(Id kind) {
    const auto* work = conf().construction.find(kind == 0 ? 1 : kind);
    if (!work) return "";
    const bool hasQuota = work->cash_quota > 0 && isSwitchedOn("isClubLimitLowNo");
    return lang("union.unionLog1_new", work->msg, work->exp, work->fund, work->gx) +
           (hasQuota ? lang("union.gold_contribution_log", work->cash_quota) : "");
}

static std::string killedText(const wire::SclubLog& entry) {
    std::string text = lang("union.unionLog3", entry.num1);
    for (const auto& item : entry.items)
        if (const auto* row = conf().item.find(item.id)) text += row->name + "x" + toText(item.count);
    return text;
}

static std::string goldText(Id price, const std::vector<wire::ItemInfo>& paid) {
    Id quota = 0;
    if (isSwitchedOn("isClubLimitLowNo") || isSwitchedOn("isOpenHouseHold") || isSwitchedOn("clubBigBoss"))
        for (const auto& item : paid) quota = item.id == goldQuota ? item.count : quota;
    if (quota <= 0) return toText(price) + lang("union.yuanbao");
    if (quota > price) return "";
    const std::string ofQuota = toText(quota) + lang("houseHold.desc15");
    return quota == price ? ofQuota : toText(price - quota) + lang("union.yuanbao") + lang("houseHold.and") + ofQuota;
}

/// `num1` tells how it was paid, or is itself the gold.
static std::string openedText(const wire::SclubLog& entry) {
    constexpr Id gold = 1, fund = 2;
    const auto* boss = conf().unionBoss.find(entry.num2);
    if (!boss) return "";
    const std::string price = entry.num1 == fund
                                  ? toText(boss->payFund) + lang("union.caifu")
                                  : goldText(entry.num1 == gold ? boss->payDia : entry.num1, entry.items);
    const std::string mummy = lang("union.gamshi"), dungeon = lang("union.fuben");
    std::string name = boss->name;
    for (auto at = name.find(mummy); !mummy.empty() && at != name.npos; at = name.find(mummy, at + dungeon.size()))
        name.replace(at, mummy.size(), dungeon);
    return lang("union.huafei") + price + lang("union.kai") + name + lang("union.diyu");
}

std::string getUnionLog(const wire::SclubLog& entry) {
    switch (entry.type) {
        case 1:
            return builtText(entry.num1);
        case 3:
            return killedText(entry);
        case 4:
            return openedText(entry);
        case 5:
            return lang("union.unionLog5", getPosition(entry.num1), entry.fname, getPosition(entry.num2));
        case 7:
            return lang("union.unionLog7", getPosition(entry.num1), entry.fname);
        case 8:
            return lang("union.unionLog8", entry.num1);
        default:
            return entry.type >= 2 && entry.type <= 11 ? lang("union.unionLog" + toText(entry.type)) : "";
    }
}

std::string shortened(const std::string& entry) {
    constexpr std::size_t longest = 50, percentKept = 65;  // of its bytes
    if (entry.size() <= longest) return entry + "...";
    std::size_t kept = entry.size() * percentKept / 100;
    while (kept > 0 && (entry[kept] & 0xC0) == 0x80) --kept;  // inside a character
    return entry.substr(0, kept) + "...";
}

// ---- its bosses

std::vector<row::UnionBoss> bossesInReach() {
    const auto& all = conf().unionBoss.rows();
    const auto isBeyond = [](const auto& boss) { return boss.id == eliteBoss || boss.level > ownUnion().level; };
    return {all.begin(), std::ranges::find_if(all, isBeyond)};
}

bool getEliteIsOpen() { return isSwitchedOn("clubBigBoss") && ownUnion().level >= conf().unionBoss[eliteBoss].level; }

bool isOpenHd(Id boss) { return findById(sc::club().bigBossInfo, boss) != nullptr; }

bool mayReopen(Id boss) {
    if (!isSwitchedOn("clubBoss") || !proxy<UnionProxy>().hasBossCounts) return false;
    const auto& counts = sc::club().bossInfoList;
    const auto* opened = findBy(counts.list, &wire::SbossList::gid, boss);
    const Id most = proxy<GobalSwitchProxy>().getNumber("clubBossNum").value_or(0);
    return !opened || (opened->count < most && opened->count <= counts.num);
}

double healthLeft(Id left, Id full) {
    if (full <= 0) return 0;
    const auto hundredths = (__int128_t{std::clamp<Id>(left, 0, full)} * 10000 + full - 1) / full;
    return static_cast<double>(hundredths) / 100;
}

Id goldLeftToday() { return std::max<Id>(0, getUnionConf(ownUnion().level).maxLimit - ownUnion().money); }

// ---- its works

std::vector<Building> getHouseInfo() {
    std::vector<Building> buildings;
    for (const auto& row : conf().houseHold.rows()) {
        const auto* progress = findById(sc::club().householdInfo, row.id);
        if (row.isOpen) buildings.push_back({row, progress ? progress->hp : 0});
    }
    return buildings;
}

Building getSingleHouseInfo(Id id) {
    for (const Building& building : getHouseInfo())
        if (building.id == id) return building;
    return {};
}

static constexpr Id allAttributes = 5;

static Id attributeOf(std::string_view nature) {
    Id number = 0;
    return nature.starts_with('e') && fromText(nature.substr(1), number) && number <= allAttributes ? number : 0;
}

std::string getPropText(std::string_view nature) {
    return attributeOf(nature) > 0 ? lang("wife.attr" + toText(attributeOf(nature))) : "";
}

Claim achievementOf(Id building) {
    const auto* row = findById(sc::club().householdcj, building);
    return !row || row->type == 0 ? Claim::locked : row->type == 1 ? Claim::ready : Claim::claimed;
}

bool hasReward() { return findBy(sc::club().householdcj, &wire::Householdcj::type, 1) != nullptr; }

std::vector<Worker> sortServant(std::string_view nature) {
    const Id attribute = attributeOf(nature), sign = proxy<UnionProxy>().isWeakestFirst ? -1 : 1;
    std::vector<Worker> workers;
    for (const auto& one : proxy<servant::ServantProxy>().getUnexileServantList()) {
        const auto* state = findById(sc::club().householdft, one.id);
        workers.push_back({.id = one.id,
                           .value = attribute == allAttributes ? one.totalEp : servant::epOf(one.aep, attribute),
                           .state = state ? FightState{one.id, state->h, state->f} : FightState{one.id}});
    }
    std::ranges::sort(workers, {}, [sign](const Worker& one) {
        const bool rests = one.state.h != 1;
        return std::tuple(rests, rests ? one.state.f : 0, -sign * one.value, sign * one.id);
    });
    return workers;
}

Id selectServant(const std::vector<Worker>& workers, Id position) {
    position = std::min<Id>(position, std::ssize(workers));
    while (position > 0 && workers[static_cast<std::size_t>(position - 1)].isUsed()) --position;
    return position;
}

// ---- its recharge event

wire::BHCZHDClub chargeOf(Id day) {
    const auto* sent = findBy(sc::bhczhuodong().clubczinfo, &wire::BHCZHDClub::day, day);
    auto charge = sent ? *sent : wire::BHCZHDClub{};
    std::ranges::stable_sort(charge.uidinfo, {},
                             [](const auto& one) { return std::tuple(-one.cons, one.post, -one.cztime); });
    return charge;
}

std::vector<wire::Shdrwd1> tiersOf(Id day) {
    const auto* tiers = findBy(sc::bhczhuodong().cfg, &wire::BHCZHDCfg::day, day);
    if (!tiers || !proxy<UnionProxy>().hasChargeEvent) return {};
    return latest(tiers->list, &wire::Shdrwd1::id);
}

Claim tierState(Id day, const wire::Shdrwd1& tier) {
    const auto& event = sc::bhczhuodong();
    const auto& own = event.user;
    if (day < own.inday) return Claim::over;
    const auto* claimed = findBy(own.rwd, &wire::BHCZHDUserRwd::day, day);
    if (claimed && findById(claimed->list, tier.id)) return Claim::claimed;
    const bool isQualified = day > own.inday || findBy(own.cz, &wire::BHCZHDUserCz::day, day);
    if (isQualified && chargeOf(day).num >= tier.need) return Claim::ready;
    const bool runs = event.info.eTime == 0 || proxy<ServerClock>().second <= event.info.eTime;
    return day == own.today && runs ? Claim::locked : Claim::over;
}

bool hasNews(Id day) {
    return std::ranges::any_of(tiersOf(day), [day](const auto& tier) { return tierState(day, tier) == Claim::ready; });
}

}  // namespace game::union_
