// Servants hit a boss, one after the other: choose, strike, see the result, choose again.
//
//   struct FightBossView : BossHitScreen {
//       FightBossView() : BossHitScreen({.layout = "fight.bossView", .boss = chapterBoss, .fighters = {.states = …},
//       …}) {}
//   };
//
// The layout is `use common/bossFight scene=room/barracks.jpg title=…` (`layout centre`) and what else the screen
// shows; below -190 there is room for 215 on both sides of the slot. Of the piece, the group "fight" holds all that
// goes with the boss, "fight/bubble" is there for a SpeechBubble, and "endPanel" with its "text" shows when the boss is
// `gone`.
#pragma once
#include <span>
#include "gameui/parts/fighters.h"
#include "gameui/parts/result_popup.h"

struct Boss {
    std::string name{}, picture{};
    double left = 0, full = 0;  // full 0: no bar
    bool gone = false;          // nobody is left to fight
};

struct HitReply {
    std::int64_t damage = 0;
    bool killed = false;
    bool atOnce = false;                 // no blow is shown
    std::function<void()> met{};         // when the blow lands
    std::optional<ResultSpec> result{};  // what the popup tells afterwards
    /// For a popup under a key of its own: shows it, and calls `closed` when it has gone. With neither the screen goes
    /// on.
    std::function<void(std::function<void()> closed)> show{};
};
using HitDone = std::function<void(std::optional<HitReply>)>;  // none: refused; only the first call counts

/// The campaign's picker, which most bosses share.
inline constexpr Key fServantListView = "game.fight.FServantListView";

struct BossHitSpec {
    std::string layout{};
    std::function<Boss()> boss{};  // first asked when the view is built
    FightersSpec fighters{};
    std::function<Id(std::span<const Fighter>, double left)> pick = firstAble;  // 0: nobody
    std::function<std::string(const Boss&)> hpText{};  // none: "fight.bossBlood" with `hpPercent`
    bool hpAtEnd = false;                              // it changes after the damage was seen, not with the blow
    bool shortensPower = true;                         // a servant's, above 1亿
    /// `request(…).then([=] { done(reply()); }).end([=] { done({}); }).send()`, or a command, and later `answer`
    std::function<void(Id servant, HitDone done)> send{};
    std::function<void(Id servant, std::function<void()> revived)> revive{};  // `.then(revived)`
    RevivalSpec revival{};
    bool askRevive = true, pickAfterRevival = true;
    std::function<void()> killed{};  // after the result of the last hit; none: it closes; `next()` goes on
    std::function<void()> drawn{};   // at opening and after each result: what else the screen shows
    std::function<void()> chosen{};  // a servant has stepped into the slot
    Key picker = fServantListView;
    std::function<void(const PersonPickerSpec&)> showPicker{};  // the command for that, if the feature has one
    std::function<void()> pickerClosed{};
};

class BossHitScreen : public Screen {
public:
    explicit BossHitScreen(BossHitSpec spec);
    void next();  // boss, bonus and slot as they are now, with a new choice
    Id servant() const { return servant_; }
    bool isHitting() const { return isHitting_; }

    void leaveStage() override;

protected:
    void answer(const std::optional<HitReply>& reply) const;  // the hit that waits for it, if there is one

private:
    void refill();
    void choose(Id servant);
    void showPicker();
    void revive(Id servant);
    void fight();
    void play(const HitReply& reply);
    void startHitEffect(std::int64_t damage, const std::function<void()>& met, const std::function<void()>& done);
    void showResult(const HitReply& reply);
    void showHp(bool isBlow) const;
    void showSlot() const;
    void rest(bool isHitting);

    const BossHitSpec spec_;
    const Node fight_ = at("fight"), slot_ = fight_.at("btn_servant");
    Boss boss_{};     // as it is on show
    HitDone done_{};  // of the last hit
    Id servant_ = 0;
    bool isHitting_ = false;
};
