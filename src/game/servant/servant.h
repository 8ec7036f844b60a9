// The player's servants. Everybody reads them here: `proxy<servant::ServantProxy>().getServantById(id)`. What holds for
// a servant whom the player may lack stands in the tables: `conf().hero[id].name`, epSkill, pkSkill, nobility.
#pragma once
#include <array>
#include "conf/conf.h"
#include "conf/hero.h"
#include "gameui/node.h"
#include "sc/family.h"
#include "sornmvc/package.h"

namespace game::servant {

inline constexpr View<> servantView{"game.servant.ServantView"};
inline constexpr Command<> showForParade{"game.servant.ServantCommand.showForParade"};  // the same; it leads back there
inline constexpr Command<Id> showServantDetail{"game.servant.ServantCommand.showServantDetail"};

// A story names a servant whom the player has won, and presents him at its end.
inline constexpr Command<Id> setNewServantId{"game.servant.ServantCommand.setNewServantId"};
inline constexpr Command<> showNewServant{"game.servant.ServantCommand.showNewServant"};

/// Attributes count from 1: force, brains, politics, charm. Any other number has the value 0.
std::int64_t epOf(const wire::fourEps& values, Id attribute);

/// An aptitude skill, with the price of a level.
struct EpSkill : wire::EpSkilInfo, row::EpSkill, row::EpLvUp {
    bool isOfSkin() const { return source == 2; }  // then `level` includes the `slv` levels of the skin
};

/// A battle skill or a halo.
struct PkSkill : row::PkSkill {
    Id level = 1;
    std::int64_t exp = 0;  // skill experience for the next level of a battle skill
};

struct LvUpCost {
    std::int64_t cost = 0, tenCost = 0;  // silver for one level, and for up to ten below the cap of the rank
};

/// What the server says of a servant, what the tables say, and what follows from both.
struct ServantRecord : wire::HeroInfo, row::Hero {
    std::vector<EpSkill> epskill{};  // in place of the server's bare lists
    std::vector<PkSkill> pkskill{}, ghskill{};
    LvUpCost heroLvUpConf{};
    row::Nobility nobilityConf{};

    std::int64_t fightNum = 0;  // his power against a boss
    std::int64_t totalEp = 0;   // of the four attributes
    std::int64_t rTotalZz = 0;  // of the four aptitudes, as the server counts them
    std::int64_t totalZz = 0;   // stars times levels of his aptitude skills
    bool isExiling = false;
    Id dress = 0;  // the skin that he wears, 0 for none: `setServantImg(image, servant.id, servant.dress)`

    bool getEpSkillIsFull() const;   // all of them stand at the highest level that any rank allows
    bool getEpSkillIsFull2() const;  // even without the levels of skins
    bool getSingleEpSkillIsFull(const EpSkill& skill) const { return skill.level >= nobilityConf.maxeplv; }
    bool getPkSkillIsFull() const;
};
using Servants = std::vector<ServantRecord>;

LvUpCost getHeroLvUp(Id level, Id senior);
std::int64_t getTotalZZ(Id servant);   // the aptitude that he is born with, owned or not
Id getCurrentDressedSkin(Id servant);  // 0: his own clothes, or a skin that the tables lack

class ServantProxy : public Proxy {
public:
    Signal<> upServantList;              // all records are new
    Signal<> upSkinList;                 // so are the skins, owned and worn
    Signal<> refreshServant;             // the card of `detailId` is out of date
    Signal<> doSucAction, doFailAction;  // how the try of an aptitude skill went
    Signal<> closeView;                  // a promotion has been granted

    const ServantRecord* getServantById(Id id) const;  // none if he is not owned; good until the next reply
    const std::map<Id, ServantRecord>& getServantList() const { return servants_; }
    Servants servantSortList() const;                // in the server's order, or in the one that the player chose since
    Servants getUnexileServantList() const;          // the same without those in exile: what every picker offers
    std::array<std::int64_t, 4> dressAddEp() const;  // aptitude from the skills of skins, over all servants

    void loadServantList(const std::vector<wire::HeroInfo>& list);
    void loadServantDress();
    void sortBy(const std::function<std::int64_t(const ServantRecord&)>& value);  // the highest first, exiles last

    Id detailId = 0;   // whose screen is open
    Id zzSkillId = 0;  // the aptitude skill that is being raised
    Id newHeroId = 0;  // whom the last story has brought
    bool isTenLvUp = false;
    bool isForParade = false;  // the list is about to open for the parade

private:
    std::map<Id, ServantRecord> servants_;
    std::vector<Id> order_;
};

// For all screens that show aptitude skills
std::string attributeName(Id attribute);                                  // 武力
void showStars(const Node& start, Id stars);                              // in a row, from this node to the right
void showAptitude(const Node& box, const row::EpSkill& skill, Id level);  // in a "servant/aptitudeItem"

void init(Package& package);

}  // namespace game::servant
