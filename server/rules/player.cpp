// The promotion, and a look into the houses of others.
#include "conf/player.h"
#include "conf/hero.h"
#include "conf/wife.h"
#include "server/rules/rank.h"

namespace server::player {

static void promote(Player& player) {
    constexpr Id packOfPromotion = 195;
    constexpr std::pair<Id, Id> wivesOfTheStory[] = {{2, 1}, {4, 2}};  // the rank with which she comes
    const Spot user = player.user();
    // Looked up before anything is spent, so at the highest rank he loses nothing.
    const auto* next = conf().officer.find(user["level"] + 1);
    if (!next) refuse("大人已位极人臣");
    // The present rank's `need_exp` is used up, not just checked; what is left counts towards the
    // next promotion.
    spend(user["exp"], conf().officer[user["level"]].need_exp, "政绩不足，还不能升官");
    user["level"] = next->id;
    // Someone he already has is not granted again; the same goes for the wives below.
    if (next->heroid != 0 && !player["hero.heroList"].row(next->heroid))
        player.grant({{.id = next->heroid, .kind = reward::servant}});
    player.post("升迁贺礼", "三挂鞭炮响过，街坊才想起贺礼还没有送，同朝廷的那一份一并捎来。请大人先收礼，再补觉。",
                {{packOfPromotion}});
    // Reaching rank 2 brings wife 1, and rank 4 brings wife 2.
    for (const auto& [rank, wife] : wivesOfTheStory)
        if (next->id == rank && !player["wife.wifeList"].row(wife)) player.grant({{.id = wife, .kind = reward::wife}});
}

/// The same whenever he asks.
static void showHousehold(Player& player) {
    const Value owner = rank::cardOf(player, player.arg("id"));
    const Id uid = owner.whole("uid");
    List servants, wives;
    // Made from the tables and the owner's uid, with nothing stored for him.
    for (const auto& row : conf().hero.rows())
        if (rank::serves(row.heroid, uid))
            servants.push_back({{"id", row.heroid}, {"senior", rank::servantOf(player, owner, row.heroid)["senior"]}});
    // About every fourth wife: uid 10 has those with `wid` 2, 6, 10 and so on.
    for (const auto& row : conf().wife.rows())
        if ((row.wid + uid) % 4 == 0) wives.push_back({{"id", row.wid}});
    player["user.fuserhw"].tell({{"hero", servants}, {"wife", wives}});
}

void init(Rules& rules) {
    rules.on("user.shengguan", promote);
    rules.on("user.getFuserHeroWife", showHousehold);
}

}  // namespace server::player
