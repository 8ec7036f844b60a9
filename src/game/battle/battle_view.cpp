#include <algorithm>
#include <cctype>
#include <cmath>
#include "conf/conf.h"
#include "engine/action.h"
#include "game/battle/battle.h"
#include "sornmvc/format.h"
#include "sornmvc/process.h"

namespace game::battle {

/// The name may come from the server: one that could lead elsewhere names no file.
static std::string getArmatureFilePath(const std::string& figure) {
    const auto isPlain = [](unsigned char sign) { return std::isalnum(sign) || sign == '_' || sign == '-'; };
    return std::ranges::all_of(figure, isPlain) ? "armature/battle/" + figure + "/" + figure : "";
}

static void setAnimation(const Animation& figure, const BattleEntity& entity, const std::string& movement,
                         Animation::Times times = Animation::Times::once) {
    figure.play(movement + (entity.looksRight ? "_1" : "_2"), times);
}

BattleView::BattleView(const Node& field) : world(process().random), root_(field.add(group())) {
    root_.place(field.size().w / 2, field.size().h / 2);
    listen(world.worldChanged, [this](WorldState state) { worldChangeState(state); });
    listen(world.entityChanged, [this](const BattleEntity& entity) { entityChangeState(entity); });
    root_.every(tickTime, [this] {
        world.step();
        if (world.getState() == WorldState::running) updatePositions();
    });
}

BattleView::~BattleView() { root_.remove(); }

void BattleView::worldChangeState(WorldState state) {
    constexpr Key keys[] = {"game.battle.none",    "game.battle.ready",  "game.battle.pause",
                            "game.battle.running", "game.battle.finish", "game.battle.stop"};
    command(keys[static_cast<int>(state)]);
    const auto& entities = world.getEntities();
    if (state == WorldState::ready) {
        root_.clear();
        figures_.clear();
        constexpr float stature = 0.75f;  // so that the ranks can be told apart
        for (const BattleEntity& entity : entities)
            figures_.emplace_back(
                root_.add(animation(getArmatureFilePath(entity.name))).name(entity.name).scale(stature));
        updatePositions();
    }
    if (state != WorldState::stop) return;
    for (std::size_t i = 0; i < figures_.size(); ++i)
        if (entities[i].isAlive()) setAnimation(figures_[i], entities[i], "standby");
}

void BattleView::entityChangeState(const BattleEntity& entity) const {
    using enum EntityState;
    constexpr Key keys[] = {"game.battle.none",   "game.battle.ready",          "game.battle.wait", "game.battle.move",
                            "game.battle.attack", "game.battle.attack_cooling", "game.battle.death"};
    command(keys[static_cast<int>(entity.state)]);
    const Animation& figure = figures_[static_cast<std::size_t>(entity.id - world.getEntities().front().id)];
    if (entity.state == ready || entity.state == attackCooling) setAnimation(figure, entity, "standby");
    if (entity.state == move) setAnimation(figure, entity, "move", Animation::Times::asFiled);
    if (entity.state == attack) setAnimation(figure, entity, "attack");
    if (entity.state != death) return;
    command("game.battle." + toText(entity.id));
    setAnimation(figure, entity, "death");
    figure.run(engine::inTurn({engine::fadeOut(1), engine::remove()}));
}

/// Who stands lower stands in front.
void BattleView::updatePositions() const {
    constexpr double farthest = 10000;
    for (std::size_t i = 0; i < figures_.size(); ++i) {
        const BattleEntity& entity = world.getEntities()[i];
        figures_[i].place(static_cast<float>(entity.x), static_cast<float>(entity.y));
        figures_[i].order(static_cast<int>(farthest - entity.y));
    }
}

// ---- the two sides

void showCommander(const Node& side, const std::string& name, const std::string& force, Id rank) {
    const auto* office = conf().officer.find(std::min(rank, conf().officer.rows().back().id));
    side.at("txtName").text(name);
    side.at("txtForce").text(lang("fight.force", force));
    side.at("txtOffice").text(office ? office->name : "");
}

void showSoldiers(const Node& sides, double own, double enemy, std::int64_t full) {
    const auto show = [=](const Node& side, std::string_view bar, double soldiers) {
        const double left = std::max(0.0, std::floor(soldiers));
        side.at("txtProgress").text(lang("fight.soldier") + parseNum(left));
        const double percent = full > 0 ? std::floor(left * 100 / static_cast<double>(full)) : 0;
        side.at("imgProgressBg").at(bar).as<Bar>().percent(std::min(percent, 100.0));
    };
    show(sides.at("gUser"), "userLoadingBar", own);
    show(sides.at("gEnemy"), "loadingBar", enemy);
}

}  // namespace game::battle
