/*
 * Binds the name of each package to the function that sets it up, in one constant table. A row has
 * an init from its feature or from a shared module, or the empty onDemand, or a name alone.
 * Building the table runs no init: that is left to whoever walks the span from allPackages. A
 * row's place is its turn in the start, so a package whose init needs another one set up has to
 * stand below it.
 */
#include "packages.h"
#include "game/activity/activity.h"
#include "game/bag/bag.h"
#include "game/baner/baner.h"
#include "game/chat/chat.h"
#include "game/city/city.h"
#include "game/friend/friend.h"
#include "game/guide/guide.h"
#include "game/help/help.h"
#include "game/home/home.h"
#include "game/login/login.h"
#include "game/mail/mail.h"
#include "game/mainTask/mainTask.h"
#include "game/marks/marks.h"
#include "game/player/player.h"
#include "game/popups/popups.h"
#include "game/set/set.h"
#include "game/sound/sound.h"
#include "game/sys/sys.h"
#include "game/time/time.h"
#include "game/universe/universe.h"
#include "gameui/switches.h"
#include "sornmvc/debug.h"
#include "sornmvc/popup.h"

// An empty init differs from none: "sornmvc.base" has this one and counts as built, while
// "game.story" has a name alone and is reported at the start. The parameter goes unused, but it
// stays, as the function has to fit the same member of PackageEntry as the other inits.
static void onDemand(Package&) {}  // its objects are made when somebody first asks for them

// One without an `init` is not built yet: the start prints its name and goes on.
static constexpr PackageEntry packages[] = {
    {"sornmvc.base", onDemand},
    {"sornmvc.stage", onDemand},
    {"sornmvc.appActive", onDemand},
    {"sornmvc.time", onDemand},
    {"sornmvc.popup", initPopup},
    {"sornmvc.unitTesting", onDemand},
    {"sornmvc.httpNet", onDemand},
    {"game.active", game::sound::initActive},
    {"game.sound", game::sound::init},
    {"game.mark", game::marks::init},
    {"game.time", game::time::init},
    {"game.popup", game::popups::init},
    {"game.zz", initDebug},
    {"game.universe", game::universe::init},
    {"game.story"},
    {"game.bag", game::bag::init},
    {"game.baner", game::baner::init},
    {"game.login", game::login::init},
    {"game.city", game::city::init},
    {"game.hero"},
    {"game.home", game::home::init},
    {"game.player", game::player::init},
    {"game.shop"},
    {"game.task"},
    {"game.welfare"},
    {"game.servant"},
    {"game.fight"},
    {"game.huaan"},
    {"game.wife"},
    {"game.child"},
    {"game.vip"},
    {"game.book"},
    {"game.sys", game::sys::init},
    {"game.shiye"},
    {"game.rank"},
    {"game.cell"},
    {"game.boss"},
    {"game.palace"},
    {"game.look"},
    {"game.marry"},
    {"game.guide", game::guide::init},
    {"game.mail", game::mail::init},
    {"game.feast"},
    {"game.union"},
    {"gameui", onDemand},
    {"game.achievement"},
    {"game.mainTask", game::mainTask::init},
    {"game.yamen"},
    {"game.activity", game::activity::init},
    {"game.set", game::set::init},
    {"game.charge"},
    {"game.chat", game::chat::init},
    {"game.help", game::help::init},
    {"game.pay"},
    {"game.switch", initSwitches},
    {"game.taofa"},
    {"game.hunt"},
    {"game.unionWar"},
    {"game.government"},
    {"game.trade"},
    {"game.crossyamen"},
    {"game.friend", game::friend_::init},
    {"game.imperialCollege"},
    {"game.treasure"},
    {"game.redPacket"},
    {"game.exile"},
    {"game.lover"},
    {"game.newFuncOpen"},
    {"game.sevenDays"},
    {"game.nun"},
    {"game.crossshili"},
    {"game.yuanBaoXH"},
    {"game.qingMing"},
    {"game.laborDay"},
    {"game.nobleVIP"},
    {"game.zbmz"},
    {"game.recruit"},
    {"game.xingQin"},
    {"game.anniversary"},
    {"game.crossclose"},
    {"game.funcPreview"},
    {"game.palaceA"},
    {"game.rebel"},
    {"game.imperialTask"},
    {"game.dragonBoat"},
    {"game.robbery"},
    {"game.manDuel"},
    {"game.gravekeeper"},
    {"game.midAutumn"},
    {"game.nationalDay"},
    {"game.dress"},
    {"game.package"},
    {"game.texture", onDemand},
};

// The span looks at the table itself and copies nothing. As the table is static, the span stays
// valid for the whole run, and its length comes from the array, so a new row needs no count
// changed.
std::span<const PackageEntry> allPackages() { return packages; }
