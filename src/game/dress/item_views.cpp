// The item of a skin, and what using it has brought.
#include <algorithm>
#include "conf/dress.h"
#include "conf/wife.h"
#include "game/bag/bag.h"
#include "game/dress/dress_views.h"
#include "game/servant/servant.h"
#include "gameui/dress.h"
#include "gameui/icons.h"
#include "gameui/list.h"
#include "gameui/pictures.h"
#include "gameui/rich_text.h"

namespace game::dress {
namespace {

// Offers the one item that belongs to a skin, either to gain the skin or to raise it. The list
// holds one row or none, and a redraw looks into the bag again, so the row gives way to the empty
// note once the item is used up.
class DressUseListView : public Dialog {
public:
    explicit DressUseListView(const SkinUse& use) : Dialog("dress.dressUseListView"), use_(use) {
        at("bg/title1").visible(use.skin.kind == servantSkin);
        at("bg/title2").visible(use.skin.kind != servantSkin);
        // The tapped item is ignored and the whole request is passed on, since useSkinItem also
        // needs to know whether this is a gain or a rise in level.
        items_.on("useEvent", [this](const auto&) { useSkinItem(use_); });
        draws([this] { refill(); });
    }

private:
    void refill() {
        // Without the item in the bag this stays empty, which both clears the list and brings up
        // the empty note.
        const auto item = bag_.hasBagItem(use_.skin.itemid) ? bag_.getThingById(use_.skin.itemid) : std::nullopt;
        items_.show(item ? std::vector{*item} : std::vector<Thing>());
        at("empty").visible(!item);
    }

    void fill(const Node& box, const Thing& item) const {
        thingIcon(box.at("thingNode"), item);
        createRichText(box.at("rtfNode"), formatRichText(item.explain, 22));
        box.at("useBtn/t").text(lang(use_.isLvup ? "servant.lvUp" : "bag.use"));
    }

    bag::BagProxy& bag_ = proxy<bag::BagProxy>();
    // A copy, because the button and the redraws use it long after the constructor's argument may
    // be gone.
    const SkinUse use_;
    List<Thing> items_{*this, "listView", "dress/dressUseItem",
                       [this](const Node& box, const Thing& item) { fill(box, item); }};
};

// Makes one line of caption and value for each thing the skin gives. A servant's skin lists its
// aptitude skills and then its halos, a wife's skin her love, such as +200, and then her skills.
// The closing sentence has no line break after it.
std::string grantsOf(const Skin& skin) {
    std::string text;
    const auto add = [&text](std::string_view caption, const std::string& value) {
        text += "#A" + lang(caption) + "  #I" + value + "\n";
    };
    if (skin.kind == servantSkin) {
        const auto& row = conf().servantDress[skin.id];
        for (const auto& skill : row.skills) add("dress.zzjn", conf().epSkill[skill.id].name);
        for (const Id halo : row.ghs) add("dress.ghjn", conf().pkSkill[halo].name);
    } else {
        const auto& row = conf().wifeDress[skin.id];
        add("rank.love", "+" + toText(row.love));
        for (const Id skill : row.skill) add("dress.jrjn", conf().wifeSkill[skill].wsname);
    }
    return text + "#A" + lang("dress.getSuccActive");
}

// Takes everything from the skin passed in and the tables, so it does not depend on the player's
// list being up to date. The sound commands want the id of the servant or wife, not that of the
// skin.
struct GetSkinSuccessView : Dialog {
    explicit GetSkinSuccessView(const Skin& skin) : Dialog("dress.getSkinSuccessView") {
        closeOn("HIT");
        at("imgChat/txt_ChatContent").text(skin.message);
        at("nbg/ntxt").text(skin.ownerName());
        at("name").text(skin.name);
        greet(at("stage/wimg"), skin.picture());
        // The text is put at the middle of its node: in one of 400 by 200 it lands at 200, 100.
        const Node place = at("tf_node");
        const Size room = place.size();
        place.add(richText(formatRichText(grantsOf(skin)))).place(room.w / 2, room.h / 2).as<RichText>().spacing(10);
        if (skin.kind == servantSkin) heroDressGetSuccSound(skin.owner);
        else wifeDressGetSuccSound(skin.owner);
    }
};

// Goes from the skin to its servant by hid, and from there to the first aptitude skill marked as
// coming from a skin. If a link is missing, it returns with the layout unfilled; closeOn() comes
// first, so the dialog can still be closed then.
struct DressSkillLvupSuccessView : Dialog {
    explicit DressSkillLvupSuccessView(Id id) : Dialog("dress.dressSkillLvupSucc") {
        closeOn("HIT");
        const auto* skin = conf().servantDress.find(id);
        const auto* owner = skin ? proxy<servant::ServantProxy>().getServantById(skin->hid) : nullptr;
        if (!owner) return;
        const auto skill = std::ranges::find_if(owner->epskill, &servant::EpSkill::isOfSkin);
        if (skill == owner->epskill.end()) return;
        at("Image_icon").image(getServantBookIconUrl(skill->ep));
        at("txt_name").text(lang("servant.leftQuotes") + skill->name + lang("servant.rightQuotes"));
        // The servant's data must already hold the new level, as the old one is worked out
        // backwards from it: level 7 with an up_lv of 2 shows 5 before and 7 after.
        at("bef_lv").text(lang("servant.lv") + toText(skill->level - skin->up_lv));
        at("aff_lv").text(lang("servant.lv") + toText(skill->level));
        servant::showStars(at("starNode"), skill->star);
    }
};

}  // namespace

void initItems(Package& package) {
    package.view<DressUseListView>(dressUseListView, showDressUseListView);
    package.view<GetSkinSuccessView>(getSkinSuccessView, showGetSkinSuccessView);
    package.view<DressSkillLvupSuccessView>(dressSkillLvupSuccessView, showDressSkillLvupSuccessView);
}

}  // namespace game::dress
