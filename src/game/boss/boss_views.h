// The screens of the battlefield: a gate and a fight for each boss, their results, the rankings and the exchange.
#pragma once
#include "game/boss/boss.h"
#include "gameui/parts/boss_hit_screen.h"
#include "gameui/parts/offers.h"
#include "gameui/parts/rank_list.h"
#include "gameui/pictures.h"

namespace game::boss {

inline constexpr ArtPaths raiderPicture{"extraHuman/incoming/incoming/monster*.png"};
inline constexpr ArtPaths kingPicture{"boss/king.png"};

// What the two fights ask for: a servant hits; he is revived, and then it calls.
inline constexpr Command<Id, HitDone> lBossFight{"game.boss.BossCommand.lBossFight"};
inline constexpr Command<Id, HitDone> dBossFight{"game.boss.BossCommand.dBossFight"};
inline constexpr Command<Id, std::function<void()>> lReset{"game.boss.BossCommand.lReset"};
inline constexpr Command<Id, std::function<void()>> dReset{"game.boss.BossCommand.dReset"};
inline constexpr Command<WinState, Win, Call> showNextServant{"game.boss.BossCommand.showNextServant"};  // the result

void addFightCommands(Package& package);

/// Before the fight. It looks at its boss's state whenever the countdown ticks.
class ReadyView : public Screen {
protected:
    ReadyView(const Id& state, const wire::CdLabel& countdown, std::string_view label, Command<> enter);
    void enterStage() override;
    virtual void changeUI(Id state, Id before) = 0;  // what only this boss shows

private:
    void tick();

    const Id& state_;
    const wire::CdLabel& countdown_;
    std::optional<Id> changeTag_{};  // the state on show
};

class LBossReadyView : public ReadyView {
public:
    LBossReadyView();

private:
    void changeUI(Id state, Id before) override;
};

class DBossReadyView : public ReadyView {
public:
    DBossReadyView();

private:
    void changeUI(Id state, Id before) override;
};

/// A fight with what the other players have done beside it.
class FightView : public BossHitScreen {
protected:
    struct LogLine {
        Id place = 0, title = 0;
        std::string name{}, text{};  // the text may carry colour codes
    };
    explicit FightView(BossHitSpec spec);
    void chat() const;

    List<LogLine> log_;

private:
    static void fillLine(const Node& box, const LogLine& line);
};

class LBossFightView : public FightView {
public:
    LBossFightView();

private:
    void draw();
};

class DBossFightView : public FightView {
public:
    DBossFightView();

private:
    void draw();
    void showEnd() const;
};

struct LBossWinView : ResultPopup {
    LBossWinView(const Win& win, Call closed);
};
struct LBossFailView : ResultPopup {
    LBossFailView(const Win& win, Call closed);
};
struct DBossHitView : ResultPopup {
    DBossHitView(const Win& win, Call closed);
};
struct DBossKillView : ResultPopup {
    DBossKillView(const Win& win, Call closed);
};
struct RankRewardView : ResultPopup {
    RankRewardView();
};

class BossChangeView : public Dialog {
public:
    BossChangeView();

private:
    Offers offers_;
};

/// It shows only scores that have arrived since it opened.
class BossRankView : public RankScreen<Dialog> {
public:
    BossRankView();

private:
};

struct BossHurtRankView : RankScreen<Dialog> {
    BossHurtRankView();
};

// What several of them need
void announceEndOfRaid();
std::string getKillerName();  // of the dinner boss; empty if nobody is known

}  // namespace game::boss
