/*
 * Sends what players do with skins to the server: wearing one, using its item, awakening it and
 * asking for its ranking. Servants and wives have separate tables and messages, so most functions
 * here branch on the kind of skin or are given the message ready-made. Steps that use up an item
 * go through bag::newThingSure first, and only its callback sends the request; praise and result
 * views wait for the answer. init registers the parts of the package and ties changes of either
 * skin list to the one signal updateSkin.
 */
#include "game/dress/dress.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/dress.h"
#include "cs/item.h"
#include "cs/skin.h"
#include "game/bag/bag.h"
#include "game/dress/dress_views.h"
#include "game/player/player.h"
#include "gameui/keys.h"
#include "sc/skins.h"

namespace game::dress {

std::string serverOf(Id uid) { return toText(player::PlayerProxy::getArea(uid)) + lang("dress.ser"); }

// An entry whose uid is not positive means that nobody holds the first place, the same as no entry
// at all. Servants fill the skill field of Holder and leave the flower at 0, while wives give a
// flower and no skill.
std::optional<Holder> getFirstRank(const Skin& skin) {
    const auto among = [&skin](const auto& list) {
        const auto* entry = findById(list, skin.id);
        return entry && entry->uid > 0 ? entry : nullptr;
    };
    if (skin.kind == servantSkin) {
        const auto* first = among(sc::skin().firstHeroList);
        return first ? std::optional(Holder{first->name, serverOf(first->uid), first->score, 0, first->epskill})
                     : std::nullopt;
    }
    const auto* first = among(sc::skin().firstWifeList);
    return first ? std::optional(Holder{first->name, serverOf(first->uid), first->score, first->flower}) : std::nullopt;
}

// `praise` is a view that is read only after the server has answered, so its text must live that
// long. The callers pass literals, which do.
static void sendAndPraise(const cs::Action& action, std::string_view praise) {
    newCS(action).then([praise] { tip(lang(praise)); }).send();
}

static void useItem(const SkinUse& use) {
    const Skin& skin = use.skin;
    const auto owned = getDressListById(skin.kind, skin.id);
    if (use.isLvup && !owned) return;
    // Settled before the request, while the skin is still as it was. `owned` may be read here
    // because a level-up without an owned skin has already returned. Type 0 is handled apart: its
    // question gets a line of its own, and no skill dialog follows.
    const bool wasTimed = use.isLvup && owned->type == 0,
               raisesSkill = use.isLvup && !wasTimed && skin.kind == servantSkin;
    std::string question = lang(use.isLvup ? "dress.skinItemUse2" : "dress.skinItemUse1");
    if (wasTimed) question += lang("dress.skinItemUse1_eff");
    else if (raisesSkill) question += lang("dress.skinItemUse2_eff", conf().servantDress[skin.id].up_lv);
    else if (use.isLvup) question += lang("dress.skinItemUse3_eff", conf().wifeDress[skin.id].love);

    // `use` is copied into the callback, which runs after this function has returned. A new skin
    // closes the item list and is presented; a raised servant skill gets its own view; for other
    // level-ups the floating awards are all that shows.
    const auto used = [use, raisesSkill] {
        floatAwards();
        if (!use.isLvup) {
            dressUseListView.hide();
            showGetSkinSuccessView(use.skin);
        }
        if (raisesSkill) showDressSkillLvupSuccessView(use.skin.id);
    };
    bag::newThingSure(skin.itemid, question, always(1),
                      [item = skin.itemid, used] { newCS(cs::item::useSkin{.id = item}).then(used).send(); });
}

// Does nothing for an unknown skin or one without a price. Only the first entry of `consume` is
// asked for.
static void awaken(Id kind, Id id, const cs::Action& action) {
    const auto skin = getDressByDid(kind, id);
    if (!skin || skin->consume.empty()) return;
    const auto& price = skin->consume.front();
    bag::newThingSure(
        price.id, lang("dress.shuiJingUse"), [count = price.count] { return count; },
        [action] { sendAndPraise(action, "dress.dynamic_skin_success"); });
}

static void initRequests(Package& package) {
    package.command(showDressView,
                    [] { newCS(cs::skin::heroSkinInfo{}).set(cs::skin::wifeSkinInfo{}).then(dressView).send(); });
    package.command(getServantDressInfo, [] { newCS(cs::skin::heroSkinInfo{}).send(); });
    package.command(getWifeDressInfo, [] { newCS(cs::skin::wifeSkinInfo{}).send(); });
    package.command(getRank, [](Id kind, Id id) {
        const Id type = kind == servantSkin ? 1 : 0;  // here the server counts otherwise
        newCS(cs::skin::getRank{.id = id, .type = type})
            .take(sc::skin().heroList)  // they are of the skin that was asked for last
            .take(sc::skin().wifeList)
            .take(sc::skin().myScore)
            .then([=] { dressRankView.show(kind, id); })
            .send();
    });
    package.command(heroDress, [](Id servant, Id id) {
        sendAndPraise(cs::skin::heroDress{.hid = servant, .id = id}, "dress.dress_success");
    });
    package.command(wifeDress, [](Id wife, Id id) {
        sendAndPraise(cs::skin::wifeDress{.wid = wife, .id = id}, "dress.dress_success");
    });
    package.command(useSkinItem, useItem);
    package.command(upHeroDynamic, [](Id id) { awaken(servantSkin, id, cs::skin::upHeroDynamic{.id = id}); });
    package.command(upWifeDynamic, [](Id id) { awaken(wifeSkin, id, cs::skin::upWifeDynamic{.id = id}); });
}

void init(Package& package) {
    for (const auto part : {initGallery, initScenes, initWardrobe, initItems, initRequests}) part(package);
    // Servant and wife skins share one signal, so a listener is not told which of the two has
    // changed.
    const auto tell = tells(&DressProxy::updateSkin);
    package.bind(sc::hero().skin, tell);
    package.bind(sc::wife().skin, tell);
}

}  // namespace game::dress
