// One look in its scene: with its holder and what it gives, or with its story.
#include "conf/conf.h"
#include "conf/dress.h"
#include "conf/wife.h"
#include "game/dress/dress_views.h"
#include "game/servant/servant.h"
#include "gameui/dress.h"
#include "gameui/list.h"
#include "gameui/pictures.h"
#include "gameui/rich_text.h"
#include "sornmvc/process.h"

namespace game::dress {
namespace {

// Step 3 and dress 12 give dress/scenceBg/wife/3/skinBg12_front.png.
constexpr ArtPaths getWifeFrontViewBgUrl{"dress/scenceBg/wife/*/skinBg*_front.png"};  // by step and dress

/// A skin may bring layers of its own; else it has the common ones, and none in the middle.
void addLayers(const PanelUI& view, const Skin& skin) {
    constexpr Id lanternNight = 601;  // of a servant: it has both front layers
    const bool isServant = skin.kind == servantSkin;
    const std::string folder = isServant ? "dress/armatures/hero" : "dress/armatures/wife";
    // Builds a layer only if its file exists and returns whether it did, which lets the callers
    // fall back on a common one. Folder and name are joined without a slash: servant skin 12 looks
    // for stu/dress/armatures/heroBgEff12.stu.
    const auto add = [&](const char* place, const std::string& name) {
        const bool exists = process().files.exists("stu/" + folder + name + ".stu");
        if (exists) build(view.find(place), layoutOf(folder + name));
        return exists;
    };
    if (!add("armatureBehindNode", "BgEff" + toText(skin.id))) add("armatureBehindNode", "CommonBgEff");
    add("armatureMidNode", "MidBgEff" + toText(skin.id));
    // The skin's own front layer is tried first in any case, as it is the left side of the
    // condition. The common one follows if there was none, or on top of it for lanternNight. The
    // two common names differ in the case of one letter and are looked up as written, so they
    // cannot be merged into one.
    if (!add("armatureFrontNode", "FrontBgEff" + toText(skin.id)) || (isServant && skin.id == lanternNight))
        add("armatureFrontNode", isServant ? "CommonFrontbgEff" : "CommonFrontBgEff");
}

// For servant skin 12 the files are s12.anim and s_bg_12.anim, for a wife's skin w12.anim and
// w_bg_12.anim. One that does not exist adds nothing.
void addAnimations(const PanelUI& view, const Skin& skin) {
    const std::string stem = skin.kind == servantSkin ? "dynamicSkin/bgEffect/s" : "dynamicSkin/bgEffect/w";
    const auto add = [&](const Node& place, const std::string& infix) {
        const std::string name = stem + infix + toText(skin.id);
        if (process().files.exists(name + ".anim"))
            place.add(animation(name)).as<Animation>().play("animation", Animation::Times::forever);
    };
    // The search for skeletonNode covers what armatureBehindNode holds by now, including the layer
    // built there by addLayers(), so that has to run first.
    const Node behind = view.find("armatureBehindNode");
    add(view.find("bondEffectNode"), "");
    add(behind.find("skeletonNode"), "_bg_");
    if (skin.kind == servantSkin) add(behind, "_bg_");
}

/// All but the figure.
void showScene(const PanelUI& view, const Node& background, const Skin& look) {
    // The background is set for the classic look as well, with id 0; layers, animations and the
    // front picture are only for real skins. That front picture is further limited to wives' skins
    // of step 3 and above.
    if (look.kind == servantSkin) setServantBackgroundImg(background, look.id);
    else setWifeBackgroundImg(background, look.id);
    if (look.id == 0) return;
    if (look.kind == wifeSkin && look.step >= 3)
        view.find("front_view").visible(true).image(getWifeFrontViewBgUrl(look.step, look.id));
    addLayers(view, look);
    addAnimations(view, look);
    // This comes last, when the layers and animations are in place, so the player's choice about
    // effects covers what was just added.
    for (const auto* layer : {"armatureBehindNode", "armatureMidNode", "armatureFrontNode", "bondEffectNode"})
        engine::still(view.find(layer), areDressEffectsOff());
}

void fillSkill(const Node& box, const SkillLevel& skill) {
    servant::showAptitude(box, conf().epSkill[skill.id], skill.lv);
}

// Has three states. A skin missing from the table leaves the screen with only the note that nobody
// has it. A skin without a holder shows its scene, the still picture and, for a servant, the skill
// levels of the table. With a holder the figure may move, and the holder's name, score and skill
// levels appear.
class DressDetailView : public Screen {
public:
    DressDetailView(Id kind, Id id);

private:
    void showHolder(const Holder& holder, bool isServant) const;
    void showSkills(const Skin& skin, const std::optional<Holder>& holder);

    List<SkillLevel> skills_{*this, "img/skillScrollView", "dress/aptitudeItem", fillSkill};
};

DressDetailView::DressDetailView(Id kind, Id id) : Screen("dress.dressDetailView") {
    const auto skin = getDressByDid(kind, id);
    const auto holder = skin ? getFirstRank(*skin) : std::nullopt;
    const bool isServant = kind == servantSkin;
    // Both panels are set before the early return, so that one of the two is visible even for an
    // unknown skin.
    at("img/center").visible(holder.has_value());
    at("img/noget").visible(!holder);
    if (!skin) return;

    on("rankEvent", [kind, id] { getRank(kind, id); });
    // The layout carries a background for each kind: bg1 serves servants and bg2 wives, and the
    // other one is hidden.
    at(isServant ? "gBack/bg2" : "gBack/bg1").visible(false);
    showScene(*this, at(isServant ? "gBack/bg1" : "gBack/bg2"), *skin);
    showNames(at("gBack/namebg"), *skin);
    const Node figure = at("gBack/role").scale(isServant ? 1.3f : 1.1f).image(skin->picture());
    if (holder) showFigure(figure, *skin);  // it moves only once somebody has it
    if (holder) showHolder(*holder, isServant);
    if (isServant) showSkills(*skin, holder);
    else at("img/effect").text(skin->intro);
}

// The same score is captioned as total attributes for a servant and as love for a wife. Only wives
// have the second value, so for servants its label is emptied.
void DressDetailView::showHolder(const Holder& holder, bool isServant) const {
    const Node panel = at("img/center");
    const std::string colon = lang("imperialTask.maoHao");
    panel.at("name").text(holder.name);
    panel.at("ser").text(holder.server);
    panel.at("attr").text(lang(isServant ? "imperialTask.total_pro_e5" : "rank.love") + colon + toText(holder.score));
    panel.at("meili").text(isServant ? "" : lang("pop.mlz") + colon + toText(holder.flower));
}

// A holder's skills may have grown, so their levels win over those that the table gives.
void DressDetailView::showSkills(const Skin& skin, const std::optional<Holder>& holder) {
    std::vector<SkillLevel> skills;
    if (holder)
        for (const auto& skill : holder->epskill) skills.push_back({skill.id, skill.level});
    else skills = conf().servantDress[skin.id].skills;
    skills_.show(skills);
    // A single skill is centred: in an area 600 wide its box goes to x 300 and keeps its y. The
    // box exists only after show(). With another number of skills the calls go to an empty Node
    // and are meant to do nothing.
    const Node only = skills.size() == 1 ? skills_.boxOf(0) : Node();
    only.place(skills_.area().size().w / 2, only.place().y);
}

struct FullScreenPreView : Screen {
    explicit FullScreenPreView(const Skin& look) : Screen("dress.servantFullScreenPreview") {
        const bool isServant = look.kind == servantSkin;
        const Node texts = at("Image_1");
        // The classic look has no message of its own, so the story of the servant or wife from
        // their table takes its place.
        const std::string story = look.id != 0 ? look.message
                                  : isServant  ? conf().hero[look.owner].info
                                               : conf().wife[look.owner].info;
        texts.at("txt_ChatContent")
            .text(lang("dress.promptyMsg", lang(isServant ? "dress.dressTypeTitle1" : "dress.dressTypeTitle2")));
        // The layout has four captions: intro1 and intro2 for a servant's classic look and skin,
        // intro3 and intro4 for a wife's. The comparison adds 1 for a skin.
        texts.at("intro" + toText((isServant ? 1 : 3) + (look.id != 0))).visible(true);
        createRichText(texts.at("info_rtf_node"), formatRichText(story, 26)).spacing(15);
        showScene(*this, at("bg"), look);
        showFigure(at("role_box/role").scale(isServant ? 1.45f : 1.1f), look);
        // The mood is set on the figure that showFigure() has just put there, so it has to come
        // after it.
        if (!isServant) feel(at("role_box/role"), "shy");
    }
};

}  // namespace

void initScenes(Package& package) {
    package.view<DressDetailView>(dressDetailView, showDetailView);
    package.view<FullScreenPreView>(fullScreenPreView, showFullScreenPreView);
}

}  // namespace game::dress
