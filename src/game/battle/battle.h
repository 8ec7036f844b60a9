// The replay of a battle that the server has decided: two armies run at each other, and its victor stands last.
//
//     BattleView field_{at("battle")};
//     field_.world.initBattle({.left = {force, soldiers}, .right = {force, soldiers, "npc1"}, .stopped = …});
//     field_.world.start(Side::left);
#pragma once
#include <array>
#include <optional>
#include "engine/random.h"
#include "gameui/node.h"
#include "sornmvc/package.h"

namespace game::battle {

inline constexpr double tickTime = 0.0333;        // seconds a step
inline constexpr int entityMax = 48, rowMax = 8;  // figures on a side, and in one of its columns

enum class Side { left, right };  // the player, his opponent

struct Army {
    std::int64_t powers = 0, soldiers = 0;  // before the fight
    std::string name{};                     // of its figure, "npc1"; empty: the player's three tiers
};

struct BattleInitialData {
    Army left{}, right{};
    std::function<void(double share)> fallen{};  // at each death on the losing side; with the last one it is 1
    std::function<void()> stopped{};
};

/// A change is asked for in one step and made at the beginning of the next.
template <class State> struct BattleStateMachine {
    State state{};
    double stateTime = 0;
    std::optional<State> nextState{};
};

enum class EntityState { none, ready, wait, move, attack, attackCooling, death };

/// One figure's worth of soldiers.
struct BattleEntity : BattleStateMachine<EntityState> {
    std::string name{};  // of its figure
    Side side = Side::left;
    Id id = 0;
    double x = 0, y = 0;  // from the middle of the field
    bool looksRight = true, isFirstSearchEnemy = true;
    BattleEntity* targetEnemy = nullptr;
    double hp = 1, atk = 1, attackRange = 0, startWaitTime = 0;

    bool isAlive() const { return state != EntityState::death; }
};

enum class WorldState { none, ready, pause, running, finish, stop };

/// The battle itself. It has no nodes and no clock, and a step allocates nothing.
class BattleWorld : BattleStateMachine<WorldState> {
public:
    explicit BattleWorld(engine::Random& random);
    BattleWorld(const BattleWorld&) = delete;

    Signal<WorldState> worldChanged;
    Signal<BattleEntity> entityChanged;

    bool initBattle(BattleInitialData data);  // false while a battle has not stopped
    /// It waits until the armies stand. With `isFinish` they stay where they are, and the end comes.
    void start(Side victorySide, bool isFinish = false);
    void step();

    WorldState getState() const { return state; }
    const std::vector<BattleEntity>& getEntities() const { return entities_; }  // the left side first
    Side victor() const { return victorySide_; }
    int count(Side side) const;
    int countAlive(Side side) const;

private:
    // The course of the battle
    void tick();
    void fixTick();
    void begin(bool isFinish);
    void showLog() const;

    // The armies
    void createEntities(Side side, const Army& army);
    void initAllEntities();
    int getRandom();  // 1 to 100

    // A soldier
    void tick(BattleEntity& entity);
    void move(BattleEntity& entity);
    void changeState(BattleEntity& entity);
    BattleEntity* searchTargetEnemy(const BattleEntity& entity);

    BattleInitialData initialData_{};
    std::vector<BattleEntity> entities_{};
    Side victorySide_ = Side::left;
    std::optional<bool> earlyStart_{};  // its `isFinish`
    double battleTime_ = 0;
    Id increaseId_ = 0;
    std::array<int, 100> randomList_{};
    std::size_t randomIndex_ = 0;
};

/// Figures that follow a world, which it steps. They stand around the middle of the field. There everybody runs at his
/// enemy; here they keep to their rows, one behind the other, and return to their places at the end.
class BattleView : Owner {
public:
    explicit BattleView(const Node& field);
    ~BattleView() override;

    BattleWorld world;

private:
    void worldChangeState(WorldState state);
    void entityChangeState(const BattleEntity& entity) const;
    void takePlaces();
    void updatePositions() const;
    void returnToRows() const;

    const Node root_;
    std::vector<Node> figures_{};  // in the order of the soldiers, with the men behind each; empty once he has left
    std::vector<Point> homes_{};   // where they stood before the battle
};

// The two sides on the layout "fight.enemyView"
void showCommander(const Node& side, const std::string& name, const std::string& force, Id rank);
/// Both bars are measured against one number, the enemy's at full strength.
void showSoldiers(const Node& sides, double own, double enemy, std::int64_t full);

}  // namespace game::battle
