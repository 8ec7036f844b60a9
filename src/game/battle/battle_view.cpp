/*
 * Shows a battle world as figures on a field, and fills the captions and bars of its two sides.
 * The constructor connects the world's signals and a repeating tick that steps it. The signals
 * then drive the pictures: `ready` builds the figures, a soldier's change of state picks his
 * animation, `stop` sends the survivors home. figures_ and homes_ run parallel to the world's
 * entities, so one index means the same soldier in all three. While the battle runs, the figures
 * follow the x of their entities but keep the y they started with.
 */
#include <algorithm>
#include <cctype>
#include <cmath>
#include <map>
#include "conf/conf.h"
#include "conf/player.h"
#include "conf/row_up_to.h"
#include "engine/action.h"
#include "game/battle/battle.h"
#include "sornmvc/format.h"
#include "sornmvc/process.h"

namespace game::battle {

/// The name may come from the server: one that could lead elsewhere names no file.
static std::string getArmatureFilePath(const std::string& figure) {
    // The parameter is unsigned because std::isalnum is undefined for a negative char, which a
    // byte of UTF-8 text can be. "npc1" passes; a dot or a slash fails and leaves the path empty.
    const auto isPlain = [](unsigned char sign) { return std::isalnum(sign) || sign == '_' || sign == '-'; };
    return std::ranges::all_of(figure, isPlain) ? "armature/battle/" + figure + "/" + figure : "";
}

/// "_1" looks to the right and wears the colour of the army on the left, "_2" the other way round. Who turns back keeps
/// his coat: he is mirrored.
static void play(const Node& file, Side side, bool looksRight, const std::string& movement, Animation::Times times) {
    const bool isLeft = side == Side::left;
    // A man is mirrored when he faces away from his side's usual direction. On the left, looking
    // right gives true != true, so he stays as drawn; looking left gives false != true and turns
    // him.
    for (const Node& man : file.children())
        man.mirror(looksRight != isLeft).as<Animation>().play(movement + (isLeft ? "_1" : "_2"), times);
}

static void setAnimation(const Node& file, const BattleEntity& entity, const std::string& movement,
                         Animation::Times times = Animation::Times::once) {
    play(file, entity.side, entity.looksRight, movement, times);
}

/// A small army looks like one, too: its rows are four men deep. Behind the last soldier of a row stand those who do as
/// he does. The first of these nodes is the soldier himself.
static void lineUp(const Node& file, const BattleEntity& entity, std::size_t number, std::size_t army) {
    constexpr std::size_t depth = 4;
    constexpr float gap = 40, stature = 0.75f;  // so that the ranks can be told apart
    const std::size_t column = number / rowMax;
    const bool isLast = number + rowMax >= army;
    // The soldier himself gets a node even in column 4 or beyond; only the extra men stop at the
    // depth. In an army of 10, number 8 stands in column 1 and is last, as 16 >= 10, so two men
    // join him and his row is four deep. Number 1 gets none, since 9 < 10: number 9 stands behind
    // him.
    for (std::size_t man = 0; man == 0 || (isLast && column + man < depth); ++man) {
        const float behind = gap * static_cast<float>(man);
        const Node figure = file.add(animation(getArmatureFilePath(entity.name))).scale(stature);
        figure.place(entity.side == Side::left ? -behind : behind, 0);
        if (man == 0) figure.name(entity.name);
    }
}

/// Each second row stands half a gap further on, so that one sees the men between those before them.
static float placeOf(const BattleEntity& entity, float row) {
    constexpr float between = 40, aside = 10;
    // Compared with 0 and not with 1, because the remainder of a negative row is -1: row -40
    // counts as a second one, just like row 40.
    const bool isSecond = std::lround(row / between) % 2 != 0;
    return static_cast<float>(entity.x) + (isSecond ? aside : -aside);
}

BattleView::BattleView(const Node& field) : world(process().random), root_(field.add(group())) {
    root_.place(field.size().w / 2, field.size().h / 2);
    listen(world.worldChanged, [this](WorldState state) { worldChangeState(state); });
    listen(world.entityChanged, [this](const BattleEntity& entity) { entityChangeState(entity); });
    root_.every(tickTime, [this] {
        world.step();
        // Once the battle is over the figures are left alone here, or this would overwrite the way
        // home that returnToRows sets going.
        if (world.getState() == WorldState::running) updatePositions();
    });
}

BattleView::~BattleView() { root_.remove(); }

void BattleView::worldChangeState(WorldState state) {
    // Indexed by the value of the state, so the keys have to keep the order of WorldState.
    constexpr Key keys[] = {"game.battle.none",    "game.battle.ready",  "game.battle.pause",
                            "game.battle.running", "game.battle.finish", "game.battle.stop"};
    session().commands.tell(keys[static_cast<int>(state)]);
    const auto& entities = world.getEntities();
    if (state == WorldState::ready) {
        root_.clear();
        figures_.clear();
        const auto own = static_cast<std::size_t>(world.count(Side::left)), all = entities.size();
        for (std::size_t i = 0; i < all; ++i) {
            const bool isOwn = i < own;
            // The left side comes first among the entities. Subtracting `own` restarts the count
            // for the right side, so that lineUp finds the column within the soldier's own army.
            lineUp(figures_.emplace_back(root_.add(group())), entities[i], isOwn ? i : i - own,
                   isOwn ? own : all - own);
        }
        takePlaces();
    }
    if (state == WorldState::stop) returnToRows();
}

void BattleView::entityChangeState(const BattleEntity& entity) const {
    using enum EntityState;
    constexpr Key keys[] = {"game.battle.none",   "game.battle.ready",          "game.battle.wait", "game.battle.move",
                            "game.battle.attack", "game.battle.attack_cooling", "game.battle.death"};
    session().commands.tell(keys[static_cast<int>(entity.state)]);
    // The distance from the first id serves as the index. This holds as long as ids rise by one in
    // the order of the entities.
    const Node& figure = figures_[static_cast<std::size_t>(entity.id - world.getEntities().front().id)];
    if (entity.state == ready || entity.state == attackCooling) setAnimation(figure, entity, "standby");
    if (entity.state == move) setAnimation(figure, entity, "move", Animation::Times::asFiled);
    if (entity.state == attack) setAnimation(figure, entity, "attack");
    if (entity.state != death) return;
    session().commands.tell("game.battle." + toText(entity.id));
    setAnimation(figure, entity, "death");
    // The node outlives the soldier by the length of the fade and is then gone. That is why
    // updatePositions and returnToRows ask isAlive before they touch a figure.
    figure.run(engine::inTurn({engine::fadeOut(1), engine::remove()}));
}

/// Who stands lower stands in front.
void BattleView::takePlaces() {
    constexpr double farthest = 10000;
    homes_.clear();
    for (std::size_t i = 0; i < figures_.size(); ++i) {
        const BattleEntity& entity = world.getEntities()[i];
        const auto row = static_cast<float>(entity.y);
        const Point& home = homes_.emplace_back(placeOf(entity, row), row);
        // A smaller y gives a higher order: -50 becomes 10050 and is drawn over 50, which becomes
        // 9950.
        figures_[i].place(home.x, home.y).order(static_cast<int>(farthest - entity.y));
    }
}

/// Forward is towards the enemy. A row ends a spear's length before the first of the other side who stands in it.
void BattleView::updatePositions() const {
    constexpr float gap = 32, front = 74, longestStep = 9;
    const auto& entities = world.getEntities();
    const auto forward = [&](std::size_t i) { return entities[i].side == Side::left ? 1.0f : -1.0f; };
    std::map<std::pair<float, Side>, float> first;  // of each row, in steps forward
    for (std::size_t i = 0; i < figures_.size(); ++i) {
        if (!entities[i].isAlive()) continue;
        const float place = figures_[i].place().x * forward(i);
        // Measured before anybody is moved, so that both sides see the same front, whichever is
        // placed first. The row is known by its y in homes_, which stays the same while the
        // entity's own y changes.
        const auto [front, isNew] = first.emplace(std::pair(homes_[i].y, entities[i].side), place);
        if (!isNew) front->second = std::max(front->second, place);
    }
    std::map<std::pair<float, Side>, float> room;
    for (std::size_t i = 0; i < figures_.size(); ++i) {
        if (!entities[i].isAlive()) continue;
        const std::pair row(homes_[i].y, entities[i].side);
        const auto enemy = first.find({row.first, row.second == Side::left ? Side::right : Side::left});
        // With the first enemy on the right at x = 100, his steps forward are -100 and the row
        // ends at 100 - 42 = 58. The leader then stops one gap earlier, at 26, which is `front` =
        // 74 away from him.
        const float end = enemy == first.end() ? screenSize.w : -enemy->second - (front - gap);
        // emplace sets the end for the first living soldier of the row and finds the place of the
        // man before him for the others. It relies on the entities of a row coming front to back.
        const float most = room.emplace(row, end).first->second - gap;
        const float now = figures_[i].place().x * forward(i);
        const float wish = std::min(placeOf(entities[i], homes_[i].y) * forward(i), most);
        // The limit works both ways, so a figure without room also backs off gradually. It exceeds
        // the 6.66 units that a soldier runs in a step, which lets a figure that was held up catch
        // up.
        const float next = std::clamp(wish, now - longestStep, now + longestStep);
        figures_[i].place(next * forward(i), homes_[i].y);
        room[row] = next;
    }
}

void BattleView::returnToRows() const {
    for (std::size_t i = 0; i < figures_.size(); ++i) {
        const BattleEntity& entity = world.getEntities()[i];
        const Node figure = figures_[i];
        if (!entity.isAlive() || !figure) continue;
        const Side side = entity.side;
        if (side != world.victor()) {  // whoever skips the battle sees its end all the same
            figure.run(engine::fadeOut(0.5));
            continue;
        }
        const bool isLeft = side == Side::left;
        play(figure, side, !isLeft, "move", Animation::Times::asFiled);
        // The walk home faces away from the enemy, and the last action turns the man round again.
        // It captures the node and two values but not the view.
        figure.run(engine::inTurn({engine::moveTo(0.8, homes_[i]), engine::call([figure, side, isLeft] {
                                       play(figure, side, isLeft, "standby", Animation::Times::once);
                                   })}));
    }
}

// ---- the two sides

void showCommander(const Node& side, const std::string& name, const std::string& force, Id rank) {
    side.at("txtName").text(name);
    side.at("txtForce").text(lang("fight.force", force));
    side.at("txtOffice").text(rowUpTo(conf().officer, rank).name);
}

void showSoldiers(const Node& sides, double own, double enemy, std::int64_t full) {
    const auto show = [=](const Node& side, std::string_view bar, double soldiers) {
        // Rounded down before both uses, so text and bar agree: 999.9 of 2000 shows 999 and 49
        // percent. An army larger than `full` is capped at 100 percent, and a `full` of 0 leaves
        // the bar empty instead of dividing by it.
        const double left = std::max(0.0, std::floor(soldiers));
        side.at("txtProgress").text(lang("fight.soldier") + parseNum(left));
        const double percent = full > 0 ? std::floor(left * 100 / static_cast<double>(full)) : 0;
        side.at("imgProgressBg").at(bar).as<Bar>().percent(std::min(percent, 100.0));
    };
    show(sides.at("gUser"), "userLoadingBar", own);
    show(sides.at("gEnemy"), "loadingBar", enemy);
}

}  // namespace game::battle
