#include "gameui/portraits.h"
#include "gameui/effects.h"

Node getRoleImg(const Node& parent, const Figure& figure) {
    const std::string head = (figure.sex == 1 ? "m" : "w") + toText(figure.job) + ".png";
    const std::string robe = figure.chenghao > 0 ? "c" + toText(figure.chenghao) : "o" + toText(figure.level);
    const Node role = parent.add(group()).place(parent.size().w / 2, parent.size().h / 2).name("role");
    role.add(picture("plist/" + robe + ".png")).place(0, 0).name("robe");
    role.add(picture("plist/" + head)).place(0, 0).name("head");
    return role;
}

/// The figure behind a window of this shape, with its head so far above the middle.
static Node portrait(const Node& box, const Figure& figure, engine::Make shape, float raised, float head) {
    constexpr float headOfFigure = 205;  // above its middle
    const Node portrait = box.add(group()).place(box.size().w / 2, box.size().h / 2 + raised).name("portrait");
    const Node window = portrait.add(std::move(shape)).place(0, 0);
    const Node role = getRoleImg(portrait, figure).place(0, head - headOfFigure);
    role.mask(window);
    return portrait;
}

Node addHeadImg(const Node& box, const Figure& figure) {
    return portrait(box.clear(), figure, picture("assetsRes/res/beijing/head/bgMask.png"), 43, -42);
}

Node addLightHeadImg(const Node& box, const Figure& figure) {
    box.clear();
    loop(box, "touxiang").name("armature");
    return portrait(box, figure, picture("assetsRes/res/beijing/head/bgMask.png"), 43, -42);
}

Node addRoundHeadImg(const Node& box, const Figure& figure) {
    constexpr std::string_view disc = "assetsRes/res/main/roundHead.png";
    box.clear().add(picture(disc)).place(box.size().w / 2, box.size().h / 2);
    const Node head = portrait(box, figure, picture(disc), 0, 0);
    head.children().front().scale(1.3f);
    return head.scale(0.66f);
}

Node addPointedHeadImg(const Node& box, const Figure& figure) {
    const Node head = portrait(box.clear(), figure, panel({240, 240}, {255, 255, 255}), 12, 10);
    head.children().front().turn(45);
    return head.scale(0.7f);
}
