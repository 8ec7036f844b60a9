// The course of a battle, and what each soldier does in it.
#include <algorithm>
#include <cmath>
#include "game/battle/battle.h"

namespace game::battle {

static Side other(Side side) { return side == Side::left ? Side::right : Side::left; }

/// Takes the state that was asked for. False if it is the one that holds already.
template <class State> static bool updateState(BattleStateMachine<State>& machine) {
    // The caller has to check that a state was asked for, as an empty optional is dereferenced
    // here. The request is used up even if nothing changes.
    const State next = *std::exchange(machine.nextState, std::nullopt);
    if (next == machine.state) return false;
    // Assigns the state machine part alone: the time restarts at 0, while a soldier's place, hp
    // and target stay.
    machine = {.state = next};
    return true;
}

// ---- the battle

BattleWorld::BattleWorld(engine::Random& random) {
    for (int& value : randomList_) value = static_cast<int>(random.between(1, 100));
}

// Goes round the numbers drawn in the constructor, so the 101st call returns the first again.
int BattleWorld::getRandom() { return randomList_[randomIndex_++ % randomList_.size()]; }

int BattleWorld::count(Side side) const { return std::ranges::count(entities_, side, &BattleEntity::side); }

int BattleWorld::countAlive(Side side) const {
    return std::ranges::count_if(entities_, [=](const auto& one) { return one.side == side && one.isAlive(); });
}

bool BattleWorld::initBattle(BattleInitialData data) {
    if (state != WorldState::none && state != WorldState::stop) return false;
    initialData_ = std::move(data);
    state = WorldState::none;
    nextState = WorldState::ready;
    battleTime_ = 0;
    earlyStart_.reset();
    // targetEnemy points into this vector, so the old pointers vanish with their holders. It must
    // not grow once soldiers have targets.
    entities_.clear();
    createEntities(Side::left, initialData_.left);
    createEntities(Side::right, initialData_.right);
    return true;
}

void BattleWorld::start(Side victorySide, bool isFinish) {
    if (state == WorldState::stop || nextState == WorldState::stop) return;
    victorySide_ = victorySide;
    // Relies on the order of WorldState: in `none` and `ready` the wish is kept until step() sees
    // `pause`. It has to come after initBattle, which drops an earlier one.
    if (state < WorldState::pause) earlyStart_ = isFinish;
    else begin(isFinish);
}

/// A victor without soldiers has nobody who could stand last.
void BattleWorld::begin(bool isFinish) {
    initAllEntities();
    showLog();
    nextState = isFinish || count(victorySide_) == 0 ? WorldState::finish : WorldState::running;
}

// From initBattle with an early start, step 1 makes `ready`, step 2 ticks the soldiers once, step
// 3 makes `pause` and calls begin, and step 4 makes `running`, with fixTick in the same step.
void BattleWorld::step() {
    tick();
    if (state == WorldState::running) fixTick();
    if (state == WorldState::pause && earlyStart_) begin(*std::exchange(earlyStart_, std::nullopt));
}

void BattleWorld::tick() {
    constexpr double finishWaitTime = 0.5;
    stateTime += tickTime;
    // A requested change takes up the whole step: no soldier is ticked in it.
    if (nextState) {
        if (!updateState<WorldState>(*this)) return;
        worldChanged(state);
        if (state != WorldState::stop) return;
        showLog();
        if (const auto stopped = initialData_.stopped) stopped();  // a copy: it may set up the next battle
        return;
    }
    // Fifteen steps make 0.4995 s, so the sixteenth asks for the stop. Meanwhile the soldiers are
    // not ticked.
    if (state == WorldState::finish && stateTime >= finishWaitTime) nextState = WorldState::stop;
    if (state != WorldState::running && state != WorldState::ready) return;
    battleTime_ += tickTime;
    for (BattleEntity& entity : entities_) tick(entity);
    if (state == WorldState::ready) nextState = WorldState::pause;
}

void BattleWorld::fixTick() {
    constexpr double battleTimeMax = 8;
    for (BattleEntity& entity : entities_) {
        if (!entity.isAlive()) continue;
        // This comes after the soldiers' own tick, so the request replaces whatever they asked for
        // in this step.
        if (entity.hp <= 0) entity.nextState = EntityState::death;
        if (!entity.targetEnemy || entity.targetEnemy->isAlive()) continue;
        entity.targetEnemy = nullptr;
        entity.nextState = EntityState::move;
    }
    if (countAlive(Side::left) == 0 || countAlive(Side::right) == 0) nextState = WorldState::finish;
    else if (battleTime_ > battleTimeMax) {
        trace("--- ERROR : Over time, force to stop");
        // The deaths still take the usual way: the next fixTick asks for them, the step after
        // makes them and reports them to `fallen`, and then the count of zero ends the battle.
        for (BattleEntity& entity : entities_)
            if (entity.side != victorySide_) entity.hp = 0;
    }
}

void BattleWorld::showLog() const {
    if (!isDev) return;
    const auto line = [this](Side side, const Army& army) {
        return toText(countAlive(side)) + " of " + toText(count(side)) + " figures, " + toText(army.soldiers) +
               " soldiers, force " + toText(army.powers) + (side == victorySide_ ? ", the victor" : "");
    };
    trace("battle at " + toText(battleTime_) + " s", line(Side::left, initialData_.left),
          line(Side::right, initialData_.right));
}

// ---- a soldier

void BattleWorld::tick(BattleEntity& entity) {
    using enum EntityState;
    constexpr double attackDamageTime = 0.8, coolingTime = 3;
    entity.stateTime += tickTime;
    if (!entity.isAlive()) return;
    // Set before changeState, because listeners of entityChanged read it to turn the figure.
    entity.looksRight = entity.targetEnemy ? entity.targetEnemy->x > entity.x : entity.side == Side::left;
    if (entity.nextState) return changeState(entity);

    if (entity.state == ready) entity.nextState = wait;
    else if (entity.state == wait && entity.stateTime >= entity.startWaitTime) entity.nextState = move;
    else if (entity.state == move) this->move(entity);
    else if (entity.state == attackCooling && entity.stateTime >= coolingTime) entity.nextState = attack;
    else if (entity.state == attack && entity.stateTime >= attackDamageTime) {
        // The blow lands 0.8 s into the attack. Someone whose hp drops to 0 remains alive until
        // his state changes, so he can still strike back in the same step.
        if (entity.targetEnemy) entity.targetEnemy->hp -= entity.atk;
        entity.nextState = attackCooling;
    }
}

void BattleWorld::move(BattleEntity& entity) {
    constexpr double speed = 200;  // units a second
    if (!entity.targetEnemy) {
        entity.targetEnemy = searchTargetEnemy(entity);
        if (entity.targetEnemy) entity.isFirstSearchEnemy = false;
        return;
    }
    const double dx = entity.targetEnemy->x - entity.x, dy = entity.targetEnemy->y - entity.y;
    const double distance = std::hypot(dx, dy);
    // A distance of 0 ends here as long as the range is not negative, which keeps the division
    // below from dividing by zero.
    if (distance <= entity.attackRange) {
        entity.nextState = EntityState::attack;
        return;
    }
    // A step covers 6.66 units: at a distance of 100 the share is 0.0666. The cap of 1 keeps him
    // from running past a nearer target.
    const double share = std::min(1.0, speed * tickTime / distance);
    entity.x += dx * share;
    entity.y += dy * share;
}

void BattleWorld::changeState(BattleEntity& entity) {
    if (!updateState<EntityState>(entity)) return;
    entityChanged(entity);
    if (entity.isAlive() || entity.side == victorySide_ || !initialData_.fallen) return;
    const int all = count(entity.side);
    // The fallen soldier already counts as dead, so with 9 of 12 left the share is 0.25, and the
    // last death gives exactly 1.
    initialData_.fallen(static_cast<double>(all - countAlive(entity.side)) / all);
}

/// The first one is taken from the enemy's front column.
BattleEntity* BattleWorld::searchTargetEnemy(const BattleEntity& entity) {
    const Side enemy = other(entity.side);
    const int alive = countAlive(enemy), among = entity.isFirstSearchEnemy ? std::min(alive, rowMax) : alive;
    // Rounds up, so 1 to 100 becomes 1 to `among`: with 8 to choose from, 1 gives 1, 50 gives 4
    // and 100 gives 8. With nobody alive the loop finds no candidate and the result is null.
    int place = (getRandom() * among + 99) / 100;
    for (BattleEntity& candidate : entities_)
        if (candidate.side == enemy && candidate.isAlive() && --place == 0) return &candidate;
    return nullptr;
}

}  // namespace game::battle
