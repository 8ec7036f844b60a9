// The player's wives. Everybody reads them here: `proxy<wife::WifeProxy>().getWifeById(id)`. What holds for a wife whom
// the player may lack stands in the tables (`conf().wife[id].wname`, wifeSkill, wifeWeifen); skins are in dress.h.
#pragma once
#include "conf/conf.h"
#include "conf/wife.h"
#include "sc/family.h"
#include "sornmvc/package.h"

namespace game::wife {

inline constexpr View<> wifeListView{"game.wife.WifeListView"};
inline constexpr Command<Id> wifeInfo{"game.wife.WifeCommand.wifeInfo"};  // opens her page
inline constexpr Command<Id> openXxoo{"game.wife.WifeCommand.openXxoo"};  // the scene of a visit to her
inline constexpr Command<> birth{"game.wife.birth"};                      // the sound of it

// A story names a wife whom the player has won, and presents her at its end.
inline constexpr Command<Id> setNewWifeId{"game.wife.WifeCommand.setNewWifeId"};
inline constexpr Command<> showGetWifeView{"game.wife.WifeCommand.showGetWifeView"};

// Consort ranks: their board, and the request for who holds which.
inline constexpr Command<> showCefengView{"game.wife.WifeCommand.showCefengView"};
inline constexpr Command<> getWifeCefengInfo{"game.wife.WifeCommand.CS_getWifeCefengInfo"};

/// It strengthens the servant `heroid`.
struct WifeSkill : row::WifeSkill {
    Id level = 0;          // 0: locked
    std::int64_t exp = 0;  // the price of the next level
};

/// What the server says of a wife and what the table says. `love` is closeness, `flower` charm, `num` her children.
struct WifeRecord : wire::WifeInfo, row::Wife {
    std::vector<WifeSkill> skill{};  // in place of the server's bare list

    bool isInNunnery() const { return banish == 1; }
    Id dress() const;  // the skin that she wears, 0 for none: `setWifeImg(image, wife.id, wife.dress())`
    bool qualifiesFor(const row::WifeWeifen& rank) const { return love >= rank.love && flower >= rank.flower; }
};
using Wives = std::vector<WifeRecord>;

std::vector<row::WifeSkill> getWifeSkillsByWifeId(Id wife);  // in their order
const row::Look* getLookInfoByWid(Id wife);                  // as whom she is met in the city, if at all
bool isOnOffer(const row::Wife& wife);                       // can she be won?
std::string getWeifenName(Id rank);                          // the picture of its name
std::string getWifeTalkMsg(Id wife, Id dress = 0);           // her greeting

/// A change of rank.
struct Conferral {
    Id wife = 0, from = 0, to = 0;
};

class WifeProxy : public Proxy {
public:
    Signal<Conferral> updateCefengSuccess;
    Signal<> scrollToWife;  // a random visit has fallen on `xxooId`
    Signal<> showYjXxoo;    // a visit to many has come back

    const WifeRecord* getWifeById(Id id) const;           // none if she is not his; good until the next reply
    const Wives& wifeSortList() const { return wives_; }  // in the server's order, those in the nunnery last
    Wives getUnBanishList() const;                        // without those, the least close first: what pickers offer
    std::vector<row::Wife> flanceeSortList() const;       // who can still be won
    void loadWifeList(const std::vector<wire::WifeInfo>& list);

    // Consort ranks count from 1, the lowest
    Id rankOf(Id wife) const;                  // 0: none
    std::vector<Id> holdersOf(Id rank) const;  // in the server's order
    bool canRise(const WifeRecord& wife) const;
    bool hasUpWife() const;  // can anybody?

    Id currentWifeId = 1;  // whose page is open
    Id xxooId = 1;         // who was visited last
    Id babyId = 0;         // born at that visit, and not shown yet
    Id newWifeId = 0;      // whom the last story has brought

private:
    Wives wives_;
};

void init(Package& package);

}  // namespace game::wife
