// Gifts for coming back, for the first purchase, for cards and for the levels of the players' club.
#pragma once
#include "conf/conf.h"
#include "conf/qiandao.h"
#include "sornmvc/package.h"

namespace game::welfare {

inline constexpr View<> welfareView{"game.welfare.WelfareView"};            // the hub
inline constexpr Id monthly = 1, yearly = 2;                                // cards
inline constexpr View<Id> welfareCardView{"game.welfare.WelfareCardView"};  // by the card
inline constexpr View<> welfareFirstView{"game.welfare.WelfareFirstView"};
inline constexpr View<> welfareWxqqView{"game.welfare.WelfareWxqqView"};  // the offer for following the game's account

inline constexpr Command<Id> enterWelfare{"game.welfare.WelfareCommand.enterWelfare"};  // the hub, on this entry
inline constexpr Command<> getWelfare{"game.welfare.WelfareCommand.getWelfare"};        // … on the next wife's pack
inline constexpr Command<> openVipGift{"game.welfare.WelfareCommand.openVipGift"};  // … on the pack that stands first
inline constexpr Command<Id> openCardView{"game.welfare.WelfareCommand.openCardView"};
inline constexpr Command<> openFirstView{"game.welfare.WelfareCommand.openFirstView"};
/// The player has the servant of the players' group.
inline constexpr Command<> isGetGuanqun{"game.welfare.WelfareCommand.isGetGuanqun"};

// The claims: today's sign-in, the first gift, today's share of a card, the pack of a VIP level.
inline constexpr Command<> qiandaoRecvAchieve{"game.welfare.WelfareCommand.qiandaoRecvAchieve"};
inline constexpr Command<> fchoRecvAchieve{"game.welfare.WelfareCommand.fchoRecvAchieve"};
inline constexpr Command<Id> mooncardRecvAchieve{"game.welfare.WelfareCommand.mooncardRecvAchieve"};
inline constexpr Command<Id> vipRecvAchieve{"game.welfare.WelfareCommand.vipRecvAchieve"};

/// One kind of gift, and how the player stands with it.
struct Entry : row::FuliSort {
    /// The ids before those of the packs.
    enum Kind : Id { signIn = 1, firstGift, monthCard, yearCard, miracles, group };
    enum State : Id { notBought, claimable, claimed };
    static constexpr Id ofPack(Id vip) { return vip + 5; }
    static constexpr Id ofCard(Id card) { return card == monthly ? monthCard : yearCard; }

    Id isReceive = notBought;
    Id time = 0;  // days that a card has left

    Id sortWeight() const;
    bool isPack() const { return rewardForm == "vipReward"; }
    bool hasOwnDialog() const { return id >= firstGift && id <= yearCard; }
};

struct SignInDay {
    Id day = 1;
    bool isQian = false;  // signed
    std::vector<wire::ItemInfo> rwd{};
};

/// What needs no working out is read from sc::fuli(): the miracles' counts, the group, the offer.
class WelfareProxy : public Proxy {
public:
    WelfareProxy();

    Signal<> refreshBottomList;  // entries have new states, and still their old order

    std::vector<Entry> sortList;         // what can be claimed, then what can be bought, then the rest
    std::vector<SignInDay> qiandaoList;  // the five days around today, the five before them and the five behind
    Id curDay = 11;
    bool isQian = false;         // today is signed
    bool guanqun = false;        // the player has the servant of the group
    Id curType = Entry::signIn;  // where the hub opens

    const Entry* getInfoBuySortList(Id entry) const;  // good until the next reply
    Id stateOf(Id entry) const;
    int isShowTip() const;      // the count behind the red dot
    Id getVipRedIndex() const;  // the VIP level of the pack that stands first
    Id getFemaleVIP() const;    // that of the first unclaimed one with a wife in it
    static const row::FuliSort* getVipVOWithVip(Id vip);

    struct Report {
        Id entry, state, time = 0;
    };
    void loadFuli(const std::vector<Report>& reports);
    void loadQiandao(Id day, bool isSigned);
};

void init(Package& package);

}  // namespace game::welfare
