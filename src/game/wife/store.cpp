/*
 * Answers what the screens ask about wives, from the tables and from what the server has sent.
 * `loadWifeList()` joins the two into records, and the lookups and lists work on these. Consort
 * ranks are not copied into the records but read from the section at each call.
 */
#include <algorithm>
#include "conf/dress.h"
#include "conf/look.h"
#include "game/dress/dress.h"
#include "game/wife/wife.h"
#include "gameui/switches.h"

namespace game::wife {

// ---- the tables

std::vector<row::WifeSkill> getWifeSkillsByWifeId(Id wife) {
    std::vector<row::WifeSkill> skills;
    for (const auto& skill : conf().wifeSkill.rows())
        if (skill.wid == wife) skills.push_back(skill);
    std::ranges::stable_sort(skills, {}, &row::WifeSkill::wsid);
    return skills;
}

const row::Look* getLookInfoByWid(Id wife) {
    // Id 0 matches nobody, even if a row has 0 in `wfid`.
    for (const auto& person : conf().look.rows())
        if (wife != 0 && person.wfid == wife) return &person;
    return nullptr;
}

bool isOnOffer(const row::Wife& wife) {
    constexpr Id swordDancer = 30;
    // One wife needs her switch besides the `open` of the table; for the others `open` alone
    // decides.
    return wife.open && (wife.wid != swordDancer || isSwitchedOn("showShuangEr"));
}

/// Picture 1 is that of the highest rank.
std::string getWeifenName(Id rank) { return "assetsRes/res/wife/" + toText(12 - rank) + ".png"; }

std::string getWifeTalkMsg(Id wife, Id dress) {
    const auto first = [](const auto& lines) { return lines.empty() ? std::string() : lines.front(); };
    const auto& row = conf().wife[wife];
    // The order decides: this switch goes before a dress, and a dress before the switch for
    // `talk2`. A list without lines gives an empty text.
    if (isSwitchedOn("isChangeTalk")) return first(row.talk3);
    if (dress != 0) return first(conf().wifeDress[dress].talk);
    return first(isSwitchedOn("isHideForCheck") ? row.talk2 : row.talk);
}

// ---- the player's own

Id WifeRecord::dress() const { return dress::getWorn(dress::wifeSkin, id); }

static WifeRecord recordOf(const wire::WifeInfo& info) {
    WifeRecord wife{info, conf().wife[info.id]};
    wife.wid = info.id;
    // Each skill joins its table row with the level and experience from the server, and takes its
    // id from there too.
    for (const auto& skill : info.skill)
        wife.skill.emplace_back(WifeSkill{conf().wifeSkill[skill.id], skill.level, skill.exp}).id = skill.id;
    return wife;
}

void WifeProxy::loadWifeList(const std::vector<wire::WifeInfo>& list) {
    wives_.clear();
    for (const auto& info : list) wives_.push_back(recordOf(info));
    // False sorts before true, so those in the nunnery go to the end, and the server's order holds
    // within both groups.
    std::ranges::stable_sort(wives_, {}, &WifeRecord::isInNunnery);
}

const WifeRecord* WifeProxy::getWifeById(Id id) const {
    const auto found = std::ranges::find(wives_, id, &WifeRecord::id);
    // The pointer lasts only until the next `loadWifeList()`, so look her up again instead of
    // keeping it.
    return found == wives_.end() ? nullptr : &*found;
}

Wives WifeProxy::getUnBanishList() const {
    Wives atHome = wives_;
    std::erase_if(atHome, [](const auto& wife) { return wife.isInNunnery(); });
    // Lowest first, by love and then by charm: (10, 5) comes before (10, 8), and that before (12,
    // 1).
    std::ranges::stable_sort(atHome, {}, [](const auto& wife) { return std::pair(wife.love, wife.flower); });
    return atHome;
}

std::vector<row::Wife> WifeProxy::flanceeSortList() const {
    std::vector<row::Wife> fiancees;
    for (const auto& row : conf().wife.rows())
        if (isOnOffer(row) && !getWifeById(row.wid)) fiancees.push_back(row);
    return fiancees;
}

// ---- consort ranks

Id WifeProxy::rankOf(Id wife) const {
    const auto* holding = findById(sc::wife().weifen, wife);
    // 0 stands for no holding.
    return holding ? holding->fid : 0;
}

std::vector<Id> WifeProxy::holdersOf(Id rank) const {
    std::vector<Id> holders;
    for (const auto& holding : sc::wife().weifen)
        if (holding.fid == rank) holders.push_back(holding.id);
    return holders;
}

/// Only to a rank whose seats are counted.
bool WifeProxy::canRise(const WifeRecord& wife) const {
    const auto& ranks = conf().wifeWeifen.rows();
    const Id below = std::min<Id>(rankOf(wife.id), std::ssize(ranks) - 1);
    // One rank above hers is enough if she qualifies and a seat is free; 4 holders on 4 seats rule
    // it out. Ranks in between need not be open to her.
    return !wife.isInNunnery() && std::ranges::any_of(ranks, [&](const auto& rank) {
        return rank.id > below && wife.qualifiesFor(rank) && std::ssize(holdersOf(rank.id)) < rank.num;
    });
}

bool WifeProxy::hasUpWife() const {
    return std::ranges::any_of(wives_, [this](const auto& wife) { return canRise(wife); });
}

}  // namespace game::wife
