// The player's own union. Who founds one leads it, who joins one is a member.
// The waits for joining and leaving last a minute.
#include "server/rules/union.h"
#include "conf/union.h"
#include "server/rules/otherUnions.h"

namespace server::union_ {

using namespace otherUnions;

static constexpr Id expelled = 5, foundingPrice = 1000, renamePrice = 500, nameCard = 140;
static constexpr Id veterans = 13;  // the number of his union among the strangers
static constexpr const char* veteransPassword = "123456";

// A Spot stands for the stored value itself, so what is assigned to it is kept. His post and his
// contributions are stored twice, here and in his row among the members, and whoever changes one
// of them has to change both.
Spot membership(Player& player) { return player["club.memberInfo"]; }
static Spot members(Player& player) { return player["club.clubInfo.members"]; }
static Spot application(Player& player) { return player.notes("union.application"); }  // his own: where, and when
Spot ownRow(Player& player) { return members(player).row(player.user()["uid"]); }

List comrades(Player& player) {
    List others = members(player).value().rows();
    const Id own = player.user()["uid"];
    std::erase_if(others, [own](const Value& one) { return one.whole("post") == leader || one.whole("id") == own; });
    return others;
}

// At most eight others share byOthers. Going from the last to the first, seat n gets byOthers /
// 2^(n+1), and the first takes what is left, so the parts add up exactly: of 1000, three others
// get 625, 250 and 125. Parts of 0 are left out, and without any others byOthers does not appear
// at all.
List shares(Player& player, Id own, Id byOthers) {
    constexpr std::size_t busy = 8;
    List others = comrades(player), all;
    others.resize(std::min(others.size(), busy));
    if (own > 0) all.push_back(player.card().with({{"num", own}}));
    for (Id seat = std::ssize(others) - 1, left = byOthers; seat >= 0; --seat) {
        const Value& one = others[seat];
        const Id part = seat == 0 ? left : byOthers >> (seat + 1);
        left -= part;
        if (part > 0) all.push_back(one.with({{"uid", one["id"]}, {"num", part}}).loose());
    }
    return bestFirst(all, "num");
}

// A smaller number is a higher post, so "greater than" means too low. refuse must not come back:
// the callers go on as if the check had held.
Spot ownUnion(Player& player, Id post) {
    if (!membership(player)["cid"]) refuse("大人还没有加入帮会");
    if (membership(player)["post"] > post) refuse("大人的职位还管不了这件事");
    return player["club.clubInfo"];
}

Rule sends(const char* part, Id post) {
    // Called for its refusals alone. The rule keeps the pointer, not the text, so the text has to
    // live as long as the rule; a literal does.
    return [=](Player& player) {
        ownUnion(player, post);
        player["club"][part].send();
    };
}

// The newest entry stands first, and the thirty-first falls out. A time of 0 counts as none and
// becomes now.
void addLog(Player& player, const Value& entry, const char* log) {
    constexpr std::size_t kept = 30;
    const std::string name = entry.words("name").empty() ? player.user()["name"].text() : entry.words("name");
    List entries = player[log].value().rows();
    const Id time = entry.whole("time") != 0 ? entry.whole("time") : player.now();
    entries.insert(entries.begin(), entry.with({{"name", name}, {"time", time}}));
    // Without the minimum a short log would be filled up with empty entries.
    entries.resize(std::min(entries.size(), kept));
    player[log] = entries;
}

// Two sums are in memberInfo, two in his row. depart halves leftgx, while the totals stay. The
// event comes last, so whoever hears it finds the new sums.
void contribute(Player& player, Id contribution) {
    for (const Spot& sum :
         {membership(player)["leftgx"], membership(player)["allgx"], ownRow(player)["gx"], ownRow(player)["allGx"]})
        sum += contribution;
    player.did("union.contributed", contribution);
}

void addExp(Player& player, Id exp) {
    const Spot club = ownUnion(player);
    club["exp"] += exp;
    // Much exp at once can be worth several levels: going up one by one gives each its own log
    // entry. A level already higher than the exp is worth stays.
    while (club["level"] < levelFor(club["exp"])) {
        club["level"] += 1;
        addLog(player, {{"type", 8}, {"num1", club["level"]}});
    }
}

// ---- coming and going

/// He brings what he has contributed elsewhere. Among the members he stands as in his own hall.
static Value ownMember(Player& player) {
    const Spot own = membership(player);
    return player.card().with({{"post", own["post"]},
                               {"loginTime", player.now()},
                               {"jianshe", own["dcid"]},
                               {"gx", own["leftgx"]},
                               {"allGx", own["allgx"]}});
}

/// Before that he can neither leave nor be shown the door.
static void settleIn(const Spot& newcomer) { newcomer["inTime"].start(minute, "clubMemberTime"); }

static std::vector<Spot> talk(Player& player) { return {player["club.clubLog"], player["chat.club"]}; }

// The order matters. memberInfo comes first, as ownMember and bringBack read it; the members lie
// inside clubInfo, so that is stored before them; the log entry follows bringBack, which empties
// the log; and the event goes out when all is in place.
static void join(Player& player, const Value& club, Id post) {
    membership(player).update({{"cid", club["id"]}, {"post", post}});
    player["club.clubInfo"] = club;
    List all = club["members"].rows();  // the leader comes first
    all.insert(post == leader ? all.begin() : all.end(), ownMember(player));
    members(player) = all;
    if (post != leader) settleIn(ownRow(player));
    player["club.applyList"] = List{};
    bringBack(player, 0, "talk", talk(player));
    // Else admit would take him into that union later, though he has joined this one.
    application(player).remove();
    addLog(player, {{"type", 9}});
    player.did("union.changed", 0);
}

/// False when he is in a union already: then he has missed the answer that said so.
static bool mayJoin(Player& player) {
    // Refuses while the wait since his last departure runs. On false his memberInfo has been sent
    // already, and the caller has only to return.
    if (membership(player)["ltime"].left() > 0) refuse("大人刚离开帮会，过些时候再来吧");
    membership(player).send();
    return !membership(player)["cid"];
}

static void checkName(const Player& player) {
    const std::string name = typed(player, "name", "帮会总得有个名字");
    for (Id number = 1; number <= unions; ++number)
        if (name == unionName(number)) refuse("这个名字已经有帮会用了");
}

static void setPassword(Player& player) {
    // The password itself stays in the notes; the union only carries pwdTip, which is 1 while
    // there is none.
    player.notes("union.password") = player.text("password");
    ownUnion(player, leader)["pwdTip"] = player.text("password").empty() ? 1 : 0;
}

static void checkPassword(Player& player) {
    const std::string password = player.notes("union.password").text();
    if (player.text("password") == password) return;
    refuse(password == veteransPassword ? "密码不对。师爷记得是从一数到六" : "密码不对");
}

static void found(Player& player) {
    if (!mayJoin(player)) return;
    checkName(player);
    player.pay(gold, foundingPrice);
    leftUnion(player, ownId).remove();  // who was in his last one is free for this one
    const Value club{{"id", ownId},
                     {"level", 1},
                     {"name", player.text("name")},
                     {"qq", player.text("qq")},
                     {"quvel", player.text("quvel")},
                     {"outmsg", player.text("outmsg")},
                     {"isJoin", player.arg("isJoin")},
                     {"members", List{}}};
    join(player, club, leader);
    // Only now, because join empties the list of applicants. The password waits for join, too:
    // setting it takes the post of leader.
    player["club.applyList"] = List{stranger(unionMember(veterans, 4)), stranger(unionMember(veterans, 5))};
    setPassword(player);
}

static void notify(Player& player, const std::string& news) { player["system.errror"].tell({{"msg", news}}); }

/// Those that take anybody take him at once; the others think it over.
static void apply(Player& player) {
    const Value club = askedUnion(player);
    if (!mayJoin(player)) return;
    if (std::ssize(club["members"].rows()) >= conf().union_[club.whole("level")].maxMember)
        refuse("这个帮会已经满员了");
    if (club.whole("isJoin") == 1) return join(player, club, member);
    application(player) = {{"to", club["id"]}, {"time", player.now()}};
    notify(player, "申请已送到，帮主稍后就有回音");
}

/// He learns of it with the answer to whatever he asks next.
static void admit(Player& player) {
    constexpr Id thinking = 10;  // seconds
    // Having applied at 100, he is let in by his first request from 110 on. The union is looked up
    // afresh then, and join removes the application, so it counts once.
    if (!application(player) || player.now() < application(player)["time"] + thinking) return;
    const Value club = otherUnion(player, application(player)["to"]);
    join(player, club, member);
    notify(player, club.words("name") + "同意了大人的入帮申请");
}

static void depart(Player& player) {
    // Noted first, since the next line sets it to 0, and both bringBack and the event need it.
    const Id left = membership(player)["cid"];
    // Half of leftgx is lost, rounded down: of 101 he keeps 50. allgx isn't touched.
    membership(player).update({{"cid", 0}, {"post", 0}, {"leftgx", membership(player)["leftgx"] / 2}});
    membership(player)["ltime"].start(minute, "clubInTime");
    player["club.clubInfo"].remove();
    player["club.applyList"] = List{};
    bringBack(player, left, "talk", talk(player));
    player.did("union.changed", left);
}

static void leave(Player& player) {
    if (!membership(player)["cid"]) return membership(player).send();
    if (membership(player)["post"] == leader) refuse("帮主须先让位，才能离开");
    if (ownRow(player)["inTime"].left() > 0) refuse("大人才入帮，再坐一会儿吧");
    // The union is set aside without him, as join adds a row for him whenever he enters one. And
    // it is set aside before depart, which removes clubInfo.
    ownRow(player).remove();
    const Value club = ownUnion(player).value();
    leftUnion(player, club.whole("id")) = club.with({{"day", player.today()}});
    depart(player);
}

static void dismiss(Player& player) {
    if (!membership(player)["cid"]) return membership(player).send();
    ownUnion(player, leader);
    checkPassword(player);
    depart(player);
}

// Both ways run through here. With left set, the parts are stored under that union's id with
// today's date; then, in either case, the live ones are emptied. He gets them back only in a union
// that he has left on the same day: a return tomorrow finds them empty.
bool bringBack(Player& player, Id left, const std::string& name, const std::vector<Spot>& parts) {
    const Spot kept = player.notes("union." + name);
    // When he departs this is 0 already, so nothing is brought back then.
    const Id club = membership(player)["cid"];
    const auto part = [](std::size_t number) { return "part" + toText(number); };
    if (left != 0) kept.row(left)["day"] = player.today();
    for (std::size_t i = 0; i < parts.size(); ++i) {
        if (left != 0) kept.row(left)[part(i)] = parts[i];
        parts[i].remove();
    }
    // A founder's union has the same id, ownId, as the one he had before, so the notes of the old
    // one must not come back in the new.
    const bool isFounder = membership(player)["post"] == leader;
    if (club == 0 || isFounder || kept.row(club)["day"] != player.today()) return false;
    for (std::size_t i = 0; i < parts.size(); ++i)
        if (const Spot known = kept.row(club)[part(i)]) parts[i] = known;
    return true;
}

// ---- running it

/// He builds at once.
static void seat(Player& player, const Value& newcomer) {
    // His id picks the work. The union gains fund and exp from it as he gains contribution, and
    // addExp comes last, so that an entry about a new level stands above those about him.
    const auto& work = inTurn(conf().construction.rows(), newcomer.whole("id"));
    const Value who = newcomer.with({{"post", member}, {"loginTime", player.now()}, {"jianshe", work.id}});
    settleIn(members(player).append(who.with({{"gx", work.gx}, {"allGx", work.gx}})));
    addLog(player, {{"type", 9}, {"name", newcomer["name"]}});
    addLog(player, {{"type", 1}, {"num1", work.id}, {"name", newcomer["name"]}});
    ownUnion(player)["fund"] += work.fund;
    addExp(player, work.exp);
}

void knock(Player& player) {
    constexpr Id knownSeats = 26;  // those before are members, or have asked at the beginning
    // After he has handed over the union or left it for another, nobody comes to him.
    if (membership(player)["cid"] != ownId || membership(player)["post"] > deputy) return;
    const Spot club = player["club.clubInfo"], waiting = player["club.applyList"], last = player.notes("union.knocked");
    if (members(player).size() + waiting.size() >= conf().union_[club["level"]].maxMember) return;
    // last is a Spot, so adding to it is stored, and the next call brings the next stranger.
    const Value who = stranger(unionMember(veterans, knownSeats + last));
    last += 1;
    if (club["isJoin"]) seat(player, who);
    else waiting.append(who);
}

static void accept(Player& player) {
    const Spot club = ownUnion(player, deputy), applicant = player["club.applyList"].row(player.arg("fuid"));
    if (!applicant) {  // he has missed the first answer
        player["club.applyList"].send();
        return club.send();
    }
    if (members(player).size() >= conf().union_[club["level"]].maxMember) refuse("帮会已经满员了");
    // The applicant's row is removed after this, since seat still reads from it. A refusal above
    // leaves him on the list.
    seat(player, applicant);
    applicant.remove();
}

static void turnAway(Player& player) {
    ownUnion(player, deputy);
    const Id uid = player.arg("fuid");
    // A uid of 0 turns all of them away.
    player["club.applyList"].removeIf([uid](const Spot& applicant) { return uid == 0 || applicant["id"] == uid; });
}

static void appoint(Player& player) {
    const Spot club = ownUnion(player, deputy), who = members(player).row(player.arg("fuid"));
    const Id post = player.arg("postid"), own = membership(player)["post"];
    if (!who || who["post"] == post) return club.send();
    // He can move only those below him, and only to posts below his own. A deputy (2) may thus
    // make an elite (3) a member (4) or expel him (5), but can neither touch another deputy nor
    // appoint one.
    if (who["post"] <= own || post <= own || post > expelled) refuse("大人的职位还管不了这件事");
    const auto& seats = conf().union_[club["level"]];
    const Id holders =
        std::ranges::count_if(members(player).rows(), [&](const Spot& one) { return one["post"] == post; });
    if (post < member && holders >= (post == deputy ? seats.leader : seats.elite)) refuse("这个职位已经没有空缺了");
    if (post == expelled && who["inTime"].left() > 0) refuse("这位成员才入帮，不好就请走");
    // Logged before the row goes, because the name comes from it.
    addLog(player, {{"type", post == expelled ? 7 : 5}, {"num1", own}, {"num2", post}, {"fname", who["name"]}});
    if (post == expelled) who.remove();
    else who["post"] = post;
}

// Both the list of heirs and the handing over ask here, so that the two agree. allGx has to be
// above 4000: exactly 4000 is too little.
static bool mayLead(const Player& player, const Value& one) {
    constexpr Id daysAtMost = 3, contributionFrom = 4000;
    return one.whole("post") == deputy && one.whole("allGx") > contributionFrom &&
           one.whole("loginTime") > player.now() - daysAtMost * day;
}

static void listHeirs(Player& player) {
    List heirs = ownUnion(player, leader)["members"].value().rows();
    std::erase_if(heirs, [&player](const Value& one) { return !mayLead(player, one); });
    player["club.transInfo"].tell(heirs);
}

static void handOver(Player& player) {
    const Spot heir = members(player).row(player.arg("fuid"));
    if (heir["post"] == leader) {  // he has missed the first answer
        ownUnion(player).send();
        return membership(player).send();
    }
    // Only after the look at the heir: once the union is handed over he is no longer leader, and a
    // repeated request would be refused here.
    ownUnion(player, leader);
    checkPassword(player);
    if (!mayLead(player, heir.value())) refuse("帮主之位只能传给常来出力的副帮主");
    heir["post"] = leader;
    ownRow(player)["post"] = membership(player)["post"] = member;
    addLog(player, {{"type", 11}, {"name", heir["name"]}});
}

static void rename(Player& player) {
    const Spot name = ownUnion(player, leader)["name"];
    checkName(player);
    // This and the check above come before the payment, so a refused or unchanged name costs
    // nothing.
    if (name.text() == player.text("name")) return name.send();
    if (player.arg("type") == 1) player.pay(nameCard, 1);
    else player.pay(gold, renamePrice);
    name = player.text("name");
    addLog(player, {{"type", 6}});
}

static void saveDetails(Player& player) {
    const Spot club = ownUnion(player, deputy);
    if (club["notice"].text() != player.text("notice")) addLog(player, {{"type", 2}});
    for (const char* field : {"qq", "quvel", "outmsg", "notice"}) club[field] = player.text(field);
}

// ---- the hall

static void showHall(Player& player) {
    ownUnion(player);
    // His row is brought up to date from memberInfo, with a loginTime of now. His inTime isn't
    // among these fields and runs on.
    ownRow(player).update(ownMember(player));
    for (const char* part : {"clubInfo", "memberInfo", "clubLog", "bossInfo", "bossInfoList"})
        player["club"][part].send();
}

// Seats 1 to 21 and the player make 22. exp starts from expBelow(level), so that it fits the level
// it comes with.
static void leadVeteransUnion(Player& player) {
    constexpr Id level = 6, seats = 22;
    List others;
    for (Id seat = 1; seat < seats; ++seat) others.push_back(memberOf(player, unionMember(veterans, seat), seat));
    const Value club{{"id", ownId},
                     {"name", "清风社"},
                     {"level", level},
                     {"exp", expBelow(level) + 128000},
                     {"fund", 36800},
                     {"goldLimit", 1800},
                     {"qq", "880013"},
                     {"quvel", "qingfengshe"},
                     {"outmsg", "两袖清风，一帮好友"},
                     {"notice", "每日建设不可少，戌时打副本。三日不来者，罚酒三杯。"},
                     {"members", others}};
    join(player, club, leader);
    contribute(player, 8600);
    player.notes("union.password") = veteransPassword;
    List applicants;
    for (const Id seat : {0, 23, 25}) applicants.push_back(stranger(unionMember(veterans, seat)));
    player["club.applyList"] = applicants;
    // Drops the entry that join has just made.
    player["club.clubLog"] = List{};
    // Oldest first, because addLog puts each entry in front of the one before.
    const List past{{{"type", 9}},
                    {{"type", 8}, {"num1", level}},
                    {{"type", 2}},
                    {{"type", 4}, {"num1", 2}, {"num2", 5}},
                    {{"type", 3}, {"num1", 5}, {"items", Items{{124, 1}, {76, 2}}.value()}},
                    {{"type", 4}, {"num1", 1}, {"num2", 6}, {"items", Items{{51, 400}}.value()}},
                    {{"type", 1}, {"num1", 2}}};
    // ago runs from 7 down to 1: the first entry is 7 * 47 = 329 minutes old and goes to
    // others[6], the last is 47 minutes old and goes to others[0].
    for (Id ago = std::ssize(past); const Value& entry : past) {
        addLog(player, entry.with({{"name", others[ago - 1]["name"]}, {"time", player.now() - ago * 47 * minute}}));
        --ago;
    }
}

void init(Rules& rules) {
    rules.on("club.clubInfo", showHall);
    rules.on("club.clubCreate", found);
    rules.on("club.clubApply", apply);
    rules.hear("anything", [](Player& player, Id) { admit(player); });
    rules.on("club.clubRand", [](Player& player) {
        if (mayJoin(player)) join(player, otherUnion(player, firstId + 2 * player.roll(1, 3)), member);
    });
    rules.on("club.outClub", leave);
    rules.on("club.delClub", dismiss);
    rules.on("club.applyList", sends("applyList", deputy));
    rules.on("club.yesJoin", accept);
    rules.on("club.noJoin", turnAway);
    rules.on("club.isJoin", [](Player& player) { ownUnion(player, deputy)["isJoin"] = player.arg("join"); });
    rules.on("club.memberPost", appoint);
    rules.on("club.transList", listHeirs);
    rules.on("club.transWang", handOver);
    rules.on("club.clubPwd", [](Player& player) {
        if (player.text("password").empty()) refuse("密码不能为空");
        setPassword(player);
    });
    rules.on("club.clubName", rename);
    rules.on("club.clubInfoSave", saveDetails);
    rules.newcomer([](Player& player) { membership(player)["cid"] = 0; }, Rules::early);
    rules.veteran(leadVeteransUnion);
}

}  // namespace server::union_
