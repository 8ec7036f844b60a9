// Visits between the families of married children: a young child stays with the in-laws, and a wife receives theirs.
#pragma once
#include <set>
#include "sc/family.h"
#include "sc/promotions.h"
#include "sornmvc/package.h"

namespace game::xingQin {

// ---- for the list of relatives, and for red dots

struct Relative {
    Id uid = 0, num2 = 0;               // so many children of the two families are married
    std::function<void()> visitFunc{};  // the ordinary visit
};
inline constexpr Command<Relative> showHudongView{"game.xingQin.XinQinCommand.showHudongView"};  // his menu
inline constexpr Command<> showRecallListView{"game.xingQin.XinQinCommand.showRecallListView"};
inline constexpr Command<> sendXQlist{"game.xingQin.XinQinCommand.sendXQlist"};      // fetches who is where
inline constexpr Command<> sendXQCGlist{"game.xingQin.XinQinCommand.sendXQCGlist"};  // shows who has come home

inline bool isXQCG() { return sc::xingqin().checknew.isNewSuc == 1; }  // one has gone well, and nobody has seen it yet
inline bool isXQSJ() { return sc::xingqin().checknew.isNewSj == 1; }   // one waits to be received
bool isXQHD(Id relative);                                              // … and has come from this one

/// A question or, with an odd number, a notice. The number says what follows on "yes".
inline constexpr Id receives = 0, onlyTells = 1, recalls = 2, leavesRecommendation = 4, writesBlessing = 5;
inline constexpr Command<std::string, Id> showDoIntervieView{"game.xingQin.XinQinCommand.showDoIntervieView"};

// ---- its own

using Visits = std::vector<wire::Xq_success>;
inline constexpr View<> hudongView{"game.xingQin.HudongView"};
inline constexpr View<> childListView{"game.xingQin.ChildListView"};        // who shall go?
inline constexpr View<> recallListView{"game.xingQin.RecallListView"};      // who is away
inline constexpr View<> intervieListView{"game.xingQin.IntervieListView"};  // who waits
inline constexpr View<> wifeListView{"game.xingQin.WifeListView"};          // who shall receive?
inline constexpr View<> intervieSuccView{"game.xingQin.IntervieSuccView"};
inline constexpr View<std::string, Id> doIntervieView{"game.xingQin.DoIntervieView"};
inline constexpr View<Visits> xinQinSuccessView{"game.xingQin.XinQinSuccessView"};  // the last one first

inline constexpr Command<> showChildView{"game.xingQin.XinQinCommand.showChildView"};
inline constexpr Command<> showWifeListView{"game.xingQin.XinQinCommand.showWifeListView"};
inline constexpr Command<> showWifeList{"game.xingQin.XinQinCommand.showWifeList"};
inline constexpr Command<Visits> showXQSuccessView{"game.xingQin.XinQinCommand.showXQSuccessView"};
inline constexpr Command<std::function<void()>> visitRelative{"game.xingQin.XinQinCommand.visitRelative"};  // it closes
inline constexpr Command<> showUseItemView{"game.xingQin.XinQinCommand.showUseItemView"};  // asks for the sedan chair
inline constexpr Command<Id, Id> sendDoXQlist{"game.xingQin.XinQinCommand.sendDoXQlist"};  // to a relative, a child
inline constexpr Command<> sendDoZHlist{"game.xingQin.XinQinCommand.sendDoZHlist"};        // recalls
inline constexpr Command<> sendJJlist{"game.xingQin.XinQinCommand.sendJJlist"};            // who waits?
inline constexpr Command<> sendDoJJlist{"game.xingQin.XinQinCommand.sendDoJJlist"};        // receives

/// What the server says stands in sc::xingqin().
struct XinQinProxy : Proxy {
    std::set<Id> seen{};  // the relatives whose visitors have been looked at since the last news
    Signal<> closeWifeListView;

    std::vector<wire::SonInfo> getChildXingQinList() const;  // who may go; those who have to rest come last
    std::vector<wire::SonInfo> getChildRecallList() const;   // who is away, the longest first
    std::vector<wire::WifeInfo> getWifeXingQinList() const;  // who may receive, the closest first
    const wire::Xq_xingqin* visitOf(Id child) const;         // the last one; good until the next reply

    /// What the player has chosen.
    struct {
        Relative relative{};
        Id sid = 0, zhsid = 0;  // his child to send, and to recall
        wire::Xq_jiejian guest{};
        Id jjwifeid = 0;  // who receives the guest
    } curMate;
};

void init(Package& package);

}  // namespace game::xingQin
