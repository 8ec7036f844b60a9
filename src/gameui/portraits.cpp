/*
 * Puts players together from two pictures, a robe and a head, whose paths follow from the figure's
 * fields. `addRole` builds the pair; `getRoleImg` shows it whole and lets it blink, while the head
 * images cut it out through a mask in `portrait` and differ in shape, scale and ground. Places and
 * boxes are emptied first, so calling again replaces what was there.
 */
#include "gameui/portraits.h"
#include "conf/conf.h"
#include "conf/item.h"
#include "gameui/dress.h"
#include "gameui/effects.h"

/// Emperors wear a crown, whichever head they chose.
static bool isEmperor(Id title) {
    const auto* row = conf().fashion.find(title);
    return row && row->name.find("皇") != std::string::npos;
}

// Without the ending, because callers append ".png" or a mood to it: sex 1 with job 3 is
// "plist/m3", or "plist/m3e" with the crown.
static std::string headOf(const Figure& figure) {
    return "plist/" + std::string(figure.sex == 1 ? "m" : "w") + toText(figure.job) +
           (isEmperor(figure.chenghao) ? "e" : "");
}

std::string robeOf(const Figure& figure, std::string_view pose) {
    // A title goes before the rank: title 12 at level 5 wears "c12", without a title "o5". With
    // the pose "toast" the latter is "plist/toast/o5.png".
    const std::string robe = figure.chenghao > 0 ? "c" + toText(figure.chenghao) : "o" + toText(figure.level);
    return "plist/" + std::string(pose) + (pose.empty() ? "" : "/") + robe + ".png";
}

static Node addRole(const Node& parent, const Figure& figure, std::string_view pose = {}) {
    const Node role = parent.add(group()).place(parent.size().w / 2, parent.size().h / 2).name("role");
    role.add(picture(robeOf(figure, pose))).place(0, 0).name("robe");
    role.add(picture(headOf(figure) + ".png")).place(0, 0).name("head");
    return role;
}

Node getRoleImg(const Node& place, const Figure& figure, std::string_view pose) {
    const Node role = addRole(place.clear(), figure, pose);
    blink(role.at("head"), headOf(figure));
    return role;
}

Node showNobody(const Node& place) {
    return place.clear().add(picture("plist/noRole.png")).place(place.size().w / 2, place.size().h / 2).name("noRole");
}

void laughOrSulk(const Node& role, const Figure& figure, bool laughs) {
    const std::string face = headOf(figure) + (laughs ? "_laughing.png" : "_sulking.png");
    // Only the head changes its picture; the robe keeps its pose.
    blink(role.at("head").image(face), face);
}

/// The figure behind a window of this shape, with its head so far above the middle.
static Node portrait(const Node& box, const Figure& figure, engine::Make shape, float raised, float head,
                     float scale = 1) {
    constexpr float headOfFigure = 205;  // above its middle
    const Node portrait = box.add(group()).place(box.size().w / 2, box.size().h / 2 + raised).name("portrait");
    const Node window = portrait.add(std::move(shape)).place(0, 0).name("window");
    // Lowers the role until its head is at `head` from the middle, whatever the scale: with scale
    // 0.88 and head 0 it stands at -180.4.
    const Node role = addRole(portrait, figure).scale(scale).place(0, head - headOfFigure * scale);
    role.mask(window);
    return portrait;
}

/// Hat, face and collar fill the opening of a card as large as the box.
static Node portraitInCard(const Node& box, const Figure& figure) {
    constexpr float opening = 110, belowMiddle = 43, shareOfCard = 0.75f;
    // A box 220 wide gives 220 * 0.75 / 110 = 1.5. The portrait's own scale does not move its
    // place in the box, so the shift is multiplied by hand: 43 * 1.5 = 64.5.
    const float scale = box.size().w * shareOfCard / opening;
    return portrait(box, figure, picture("assetsRes/res/beijing/head/bgMask.png"), belowMiddle * scale, -39, 0.69f)
        .scale(scale);
}

Node addHeadImg(const Node& box, const Figure& figure) { return portraitInCard(box.clear(), figure); }

Node addLightHeadImg(const Node& box, const Figure& figure) {
    // Emptied here, since `portraitInCard` does not do it, and before the glow, which has to lie
    // behind the portrait.
    box.clear();
    loop(box, "touxiang").name("armature");
    return portraitInCard(box, figure);
}

Node addRoundHeadImg(const Node& box, const Figure& figure) {
    constexpr std::string_view disc = "assetsRes/res/main/roundHead.png";
    // The disc is used twice, as the ground and as the window. The window ends up at 1.3 * 0.66 =
    // 0.858 of the ground, which leaves a rim around the head.
    box.clear().add(picture(disc)).place(box.size().w / 2, box.size().h / 2);
    const Node head = portrait(box, figure, picture(disc), 0, 0);
    head.at("window").scale(1.3f);
    return head.scale(0.66f);
}

Node addPointedHeadImg(const Node& box, const Figure& figure) {
    const Node head = portrait(box.clear(), figure, panel({240, 240}, {255, 255, 255}), 12, 0, 0.88f);
    // The role is not a child of the window, so the square becomes a diamond while the head stays
    // upright.
    head.at("window").turn(45);
    return head.scale(0.7f);
}
