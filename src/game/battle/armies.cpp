// How many figures an army has, where they stand, and how strong each of them is.
#include <algorithm>
#include <cmath>
#include "game/battle/battle.h"

namespace game::battle {

namespace {

/// So many figures of one kind lead; where there is a second kind, it fills the side up.
struct Groups {
    std::string first{};
    std::int64_t count = 0;
    std::string second{};
};

Groups groupsOf(const Army& army) {
    const std::int64_t soldiers = army.soldiers;
    if (soldiers <= 0) return {};
    if (!army.name.empty()) return {army.name, soldiers > 100'000 ? soldiers / 10'000 + 3 : 3};
    if (soldiers < 5'500'000) return {"hero1", soldiers / 100'000 + 3};
    if (soldiers < 62'500'000) return {"hero2", (soldiers - 4'500'000) / 1'000'000, "hero1"};
    return {"hero3", (soldiers - 52'500'000) / 10'000'000, "hero2"};
}

double strengthOf(const Army& army) { return static_cast<double>(army.powers) * static_cast<double>(army.soldiers); }

}  // namespace

void BattleWorld::createEntities(Side side, const Army& army) {
    constexpr double front = 200, gap = 40, shortestReach = 10, moreReach = 80;
    constexpr double heights[rowMax] = {-80, -40, -120, 0, -160, 40, -200, 80};  // a column fills from its middle
    const Groups groups = groupsOf(army);
    const std::int64_t all = groups.second.empty() ? std::min<std::int64_t>(groups.count, entityMax) : entityMax;
    for (int i = 0; i < all; ++i) {
        const int column = i / rowMax;
        BattleEntity& entity = entities_.emplace_back();
        entity.nextState = EntityState::ready;
        entity.name = i < groups.count ? groups.first : groups.second;
        entity.side = side;
        entity.id = ++increaseId_;
        entity.x = (front + gap * column) * (side == Side::left ? -1 : 1);
        entity.y = heights[i % rowMax];
        entity.attackRange = shortestReach + moreReach * getRandom() / 100;
    }
}

/// Both sides strike equally hard, and their hit points stand in the ratio of their strengths. Where that divides by 0
/// nobody falls to a blow, and the time limit decides.
void BattleWorld::initAllEntities() {
    constexpr double attack = 50, leftHp = 100, unbeatable = 100'000'000, longestWait = 0.3;
    const int left = count(Side::left), right = count(Side::right);
    const double rightTotal =
        std::ceil(strengthOf(initialData_.right) * (leftHp * left) / strengthOf(initialData_.left));
    for (const Side side : {Side::left, Side::right}) {
        const auto soldiers = side == Side::left ? std::span(entities_).first(left) : std::span(entities_).last(right);
        const auto number = static_cast<double>(soldiers.size());
        for (BattleEntity& entity : soldiers) {
            entity.hp = side == Side::left ? leftHp : std::ceil(rightTotal / number);
            entity.atk = std::ceil(std::min(left, right) * attack / number);
            entity.startWaitTime = getRandom() / 100.0 * longestWait;
            entity.state = EntityState::none;
            entity.nextState = EntityState::ready;
        }
        if (side != victorySide_ || soldiers.empty()) continue;
        const double place = std::ceil(getRandom() / 100.0 * (number - 1));  // from 1: a side has three at least
        soldiers[static_cast<std::size_t>(place) - 1].hp = unbeatable;
    }
}

}  // namespace game::battle
