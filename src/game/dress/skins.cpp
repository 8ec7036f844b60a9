/*
 * Brings the two tables and the player's skin lists into one shape, so that the screens need only
 * a kind and an id. The lookups by owner and by id both go through getDresses(), which builds
 * fresh copies on each call; callers may change or keep what they get. What is owned or worn is
 * read from the player's data each time and not stored here. The id 0 means the classic look
 * throughout, and no table row is needed for it.
 */
#include <algorithm>
#include "conf/conf.h"
#include "conf/dress.h"
#include "conf/hero.h"
#include "conf/wife.h"
#include "game/dress/dress.h"
#include "gameui/dress.h"
#include "gameui/pictures.h"
#include "sornmvc/latest.h"

namespace game::dress {

std::string Skin::ownerName() const { return kind == servantSkin ? conf().hero[owner].name : conf().wife[owner].wname; }

// A classic look is found by its owner, since it has no id of its own; a skin is found by its id.
std::string Skin::picture() const {
    if (kind == servantSkin) return id == 0 ? getServantFullIconUrl(owner) : getServantfullDressImgUrl(id);
    return id == 0 ? getWifeIconUrl(owner) : getWifefullDressImgUrl(id);
}

// ---- the tables

std::vector<Skin> getDresses(Id kind) {
    std::vector<Skin> skins;
    // The rows of both tables share their field names except for the owner, hid or wid, which is
    // therefore passed apart. The values are given by position and must follow the order of the
    // fields in Skin: swapping two fields of the same type there would still compile and mix them
    // up.
    const auto add = [&](const auto& row, Id owner) {
        skins.push_back(
            {kind, row.id, owner, row.itemid, row.step, row.name, row.intro, row.message, row.consume, row.dynamic});
    };
    if (kind == servantSkin)
        for (const auto& row : conf().servantDress.rows()) add(row, row.hid);
    else
        for (const auto& row : conf().wifeDress.rows()) add(row, row.wid);
    return skins;
}

std::vector<Skin> getDressesOf(Id kind, Id owner) {
    auto skins = getDresses(kind);
    std::erase_if(skins, [owner](const Skin& skin) { return skin.owner != owner; });
    return skins;
}

// An unknown id is logged and gives an empty result, which callers have to check.
std::optional<Skin> getDressByDid(Id kind, Id id) {
    for (const Skin& skin : getDresses(kind))
        if (skin.id == id) return skin;
    sornPrint("dress.tsv: no skin " + toText(id) + " of kind " + toText(kind));
    return {};
}

Skin getClassicSkinVO(Id kind, Id owner) {
    // Kind and owner must be set before the intro is made, because ownerName() reads them.
    Skin classic{.kind = kind, .owner = owner};
    classic.intro = classic.ownerName() + lang("dress.default_classic");
    return classic;
}

// The first row with the skill decides; later rows are not compared, even if their level differs.
Id getZZskill(Id skill) {
    for (const auto& row : conf().servantDress.rows())
        if (const auto found = std::ranges::find(row.skills, skill, &SkillLevel::id); found != row.skills.end())
            return found->lv;
    return 0;
}

// ---- what the player has

Id getWorn(Id kind, Id owner) { return kind == servantSkin ? wornByServant(owner) : wornByWife(owner); }

Skin getWornLook(Id kind, Id owner) {
    const Id worn = getWorn(kind, owner);
    return worn == 0 ? getClassicSkinVO(kind, owner) : *getDressByDid(kind, worn);
}

// Without an owner the lists of everybody are joined into one; with an owner who has no skins the
// result is empty.
std::vector<wire::SkinInfo> getOwned(Id kind, std::optional<Id> owner) {
    std::vector<wire::SkinInfo> owned;
    const auto add = [&](Id whose, const auto& list) {
        if (!owner || owner == whose) owned.insert(owned.end(), list.begin(), list.end());
    };
    if (kind == servantSkin)
        for (const auto& wardrobe : latest(sc::hero().skin.list, &wire::HeroSkinList::hid))
            add(wardrobe.hid, wardrobe.list);
    else
        for (const auto& wardrobe : latest(sc::wife().skin.list, &wire::WifeSkinList::wid))
            add(wardrobe.wid, wardrobe.list);
    return owned;
}

// An empty result means that the player does not own the skin, and the screens use it as that
// test.
std::optional<wire::SkinInfo> getDressListById(Id kind, Id id) {
    for (const auto& skin : getOwned(kind))
        if (skin.id == id) return skin;
    return {};
}

}  // namespace game::dress
