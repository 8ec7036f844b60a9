/*
 * Decides which union record is the player's own, reads the table of levels, and sets the feature
 * up. init registers the commands and views, then binds three parts of sc::club(). The bindings
 * raise the proxy's flags as replies arrive, and unionInfo relies on those flags to tell an own
 * record from a searched one.
 */
#include "game/union/union.h"
#include <algorithm>
#include "conf/union.h"
#include "game/time/time.h"
#include "game/union/keys.h"
#include "gameui/keys.h"

namespace game::union_ {

// Before a double colon only namespaces and types are looked up, so the parameter post does not
// hide the namespace.
std::string getPosition(Id post) {
    return post >= post::leader && post <= post::expelled ? lang("union.pos" + toText(post)) : "";
}

const row::Union& getUnionConf(Id level) {
    static const row::Union none;
    const auto* row = conf().union_.find(std::max<Id>(level, 1));
    return row ? *row : none;
}

Id maxMember(Id level) { return std::max<Id>(1, getUnionConf(level).maxMember); }

const wire::SClubInfo* UnionProxy::unionInfo() const {
    const auto& club = sc::club();
    // Until the membership has arrived, the record counts as his own. After that the ids must
    // agree: cid 7 with a record of union 9 gives null.
    const bool isAnother = hasMembership && (!isInUnion() || club.memberInfo.cid != club.clubInfo.id);
    return hasRecord && !isAnother ? &club.clubInfo : nullptr;
}

const wire::SMemberInfo* UnionProxy::memberInfo() const { return hasMembership ? &sc::club().memberInfo : nullptr; }

const wire::membersInfo* UnionProxy::getMemberInfoById(Id uid) const {
    const auto* own = unionInfo();
    return own ? findById(own->members, uid) : nullptr;
}

static void bindUnion(Package& package) {
    const auto& club = sc::club();
    package.bind(club.clubInfo, [](const auto&) {
        // Raised before the signal, so that listeners who ask unionInfo already find the record.
        proxy<UnionProxy>().hasRecord = true;
        proxy<UnionProxy>().updateUnionInfo();
    });
    package.bind(club.memberInfo, [](const auto& own) {
        proxy<UnionProxy>().hasMembership = true;
        proxy<time::TimeProxy>().checkTime(time::Countdown{own.ltime.next, own.ltime.label, true});
        if (own.cid == 0) exitUnionMenu();  // he may have been expelled while he stood there
    });
    package.bind(club.applyList,
                 [](const auto& applicants) { mark(static_cast<int>(applicants.size()), "union/apply"); });
}

void init(Package& package) {
    for (const auto add : {addCommands, addJoining, addLogs, addMembers, addManagement}) add(package);
    bindUnion(package);
}

}  // namespace game::union_
