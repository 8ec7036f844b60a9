// The screens of the campaign: the map, the battle of a stage, the boss, and what they tell in between.
#pragma once
#include "conf/conf.h"
#include "conf/pve.h"
#include "conf/row_up_to.h"
#include "game/battle/battle.h"
#include "game/fight/fight.h"
#include "gameui/parts/boss_hit_screen.h"

namespace game::fight {

// What the boss's screen asks for
inline constexpr Command<Id, HitDone> bossFight{"game.fight.FightCommand.bossFight"};        // with this servant
inline constexpr Command<Id, std::function<void()>> reset{"game.fight.FightCommand.reset"};  // revives him, then calls
inline constexpr Command<wire::UserPvbWin, bool, Call> showNextServant{"game.fight.FightCommand.showNextServant"};

void addBossCommands(Package& package);

inline const row::BigPve& currentChapter() { return rowUpTo(conf().bigPve, sc::user().user.bmap); }

class FightView : public Screen {
public:
    FightView();
    void close() override;

private:
    enum class Look { passed, current, boss };
    void upUser();
    void upEp() const;
    void showOutposts(const row::BigPve& chapter);
    Node addOutpost(Id number, const std::string& name, Point place, Look look);
    void passEffect(bool isChapter) const;

    const Node outposts_ = at("imgBgBlackBox");
    Node newest_{};
};

class FightEnemyView : public Dialog {
public:
    explicit FightEnemyView(Id outpost);
    void close() override;

private:
    void redraw();
    void prepare();
    void start();
    void fightStart();
    void skip();
    void rewardFinish();
    void showWaiting(bool isWaiting) const;  // for the player to start
    void showLosses(double share) const;

    FightProxy& proxy_ = proxy<FightProxy>();
    const Id outpost_, oldMap_ = sc::user().user.mmap;  // its number on the map, and its id
    const Node start_ = at("gRole/btnStart"), skip_ = at("gRole/btnSkip");
    const Node taunt_ = at("talkBg");
    battle::BattleView field_{at("battle")};
    struct {
        std::int64_t own = 0, enemy = 0, full = 0;
    } soldiers_;  // before the fight
    engine::Alarm autoFight_{};
    bool isFighting_ = false;  // from the request until its result has been seen
};

struct FightBossView : BossHitScreen {
    FightBossView();
};

struct FightWinView : ResultPopup {
    FightWinView();
};
struct FightFailView : ResultPopup {
    FightFailView();
};
struct FightBossFightView : ResultPopup {
    FightBossFightView(const wire::UserPvbWin& hit, Call closed);
};
struct FightBossWinView : ResultPopup {
    FightBossWinView(const wire::UserPvbWin& hit, Call closed);
};

/// A chapter is announced until the player touches it.
struct ChapterNotice : PanelUI {
    explicit ChapterNotice(std::string_view layout);
};
struct StartCopyView : ChapterNotice {
    StartCopyView();
};
struct ChapterOpenView : ChapterNotice {
    ChapterOpenView();
};

}  // namespace game::fight
