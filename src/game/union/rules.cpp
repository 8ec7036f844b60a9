/*
 * Turns the union's state and the tables into the values and sentences that screens show. It reads
 * only: nothing here changes the state or sends a request. The two kinds of union record are
 * brought into one Profile, so a screen need not know where a union came from. A log entry enters
 * through getUnionLog, which picks a helper by its type, and shortened cuts a finished sentence
 * for the strip. Missing rows and records give empty text or an empty record, so callers need no
 * null checks.
 */
#include "game/union/rules.h"
#include <algorithm>
#include "conf/item.h"
#include "conf/union.h"
#include "gameui/switches.h"

namespace game::union_ {

// ---- the union

const wire::SClubInfo& ownUnion() {
    // Static, so that the reference returned stays valid after the call.
    static const wire::SClubInfo none;
    const auto* own = proxy<UnionProxy>().unionInfo();
    return own ? *own : none;
}

Profile profileOf(const wire::SClubInfo& club) {
    Id power = 0;
    for (const auto& member : club.members) power += member.shili;
    // Filled by position. Level, exp, fund and power share one type, so a changed order in Profile
    // would still compile and mix them up.
    return {club.name, club.qq, club.outmsg, club.level, club.exp, club.fund, power, club.members};
}

Profile profileOf(const wire::SClubList& club) {
    return {club.name, toText(club.qq), club.outmsg, club.level, club.exp, club.fund, club.allShiLi, club.members};
}

// Adds the rows below the level, in whatever order they stand. If levels 1 and 2 have 100 and 250,
// level 3 gives 350.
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
    // Kind 0 is read as row 1.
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

// Splits the price between the union's quota and gold. A price of 100 with a quota of 30 reads as
// 70 gold and 30 quota; a quota of 100 names the quota alone. With all three switches off the
// quota is ignored and the whole price reads as gold.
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
    // Fund and gold take their price from the boss's row. Any other num1 is the price itself, so
    // 500 means 500 gold.
    const std::string price = entry.num1 == fund
                                  ? toText(boss->payFund) + lang("union.caifu")
                                  : goldText(entry.num1 == gold ? boss->payDia : entry.num1, entry.items);
    const std::string mummy = lang("union.gamshi"), dungeon = lang("union.fuben");
    std::string name = boss->name;
    // The search goes on behind the inserted text, or it would never end if the new word contained
    // the old one. An empty word is ruled out because it is found everywhere.
    for (auto at = name.find(mummy); !mummy.empty() && at != name.npos; at = name.find(mummy, at + dungeon.size()))
        name.replace(at, mummy.size(), dungeon);
    return lang("union.huafei") + price + lang("union.kai") + name + lang("union.diyu");
}

std::string getUnionLog(const wire::SclubLog& entry) {
    // The numbers are those of the wire; opened and promoted are 4 and 5, grown is 8.
    enum Type : Id { built = 1, killed = 3, opened, promoted, expelled = 7, grown };
    switch (entry.type) {
        case built:
            return builtText(entry.num1);
        case killed:
            return killedText(entry);
        case opened:
            return openedText(entry);
        case promoted:
            return lang("union.unionLog5", getPosition(entry.num1), entry.fname, getPosition(entry.num2));
        case expelled:
            return lang("union.unionLog7", getPosition(entry.num1), entry.fname);
        case grown:
            return lang("union.unionLog8", entry.num1);
        default:
            // Types without a case of their own, such as 2 and 6, have a fixed sentence under
            // their number.
            return entry.type >= 2 && entry.type <= 11 ? lang("union.unionLog" + toText(entry.type)) : "";
    }
}

// Works in bytes of UTF-8. An entry of 63 bytes in characters of three keeps 40, which lies inside
// a character, so it steps back to 39. The dots are added even when nothing is cut.
std::string shortened(const std::string& entry) {
    constexpr std::size_t longest = 50, percentKept = 65;  // of its bytes
    if (entry.size() <= longest) return entry + "...";
    std::size_t kept = entry.size() * percentKept / 100;
    while (kept > 0 && (entry[kept] & 0xC0) == 0x80) --kept;  // inside a character
    return entry.substr(0, kept) + "...";
}

}  // namespace game::union_
