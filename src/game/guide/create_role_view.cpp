/*
 * Lets a player choose sex, face and name for a new role, or another portrait for an existing one,
 * and shows a portrait just gained. RoleForm holds the figure, the name and the tabs for the
 * sexes; its two subclasses offer the faces, one in scrolling columns and one on a fixed panel.
 * Each choice ends in pick, which must write it into GuideProxy::user before present draws the
 * figure from there. submit then runs a command that reads the same proxy.
 */
#include "game/guide/create_role_view.h"
#include "engine/action.h"
#include "game/sys/sys.h"
#include "gameui/alternate_layouts.h"
#include "gameui/colours.h"
#include "gameui/effects.h"
#include "gameui/new_look.h"
#include "gameui/pictures.h"
#include "gameui/things.h"
#include "sornmvc/process.h"

namespace game::guide {

RoleForm::RoleForm(Id mode) : PanelUI("sign", {0, 0, 0, 255}), isChange_(mode == changesPortrait) {
    on("randName", randName);
    on("createEvent", [this] { submit(); });
    if (isChange_) closeOn("close");
    // The name field lies in box/Image_48, so a player who changes his portrait isn't offered a
    // new name.
    for (const auto name : {"box/Image_48", "box/Button_5", "box/Button_6"}) at(name).visible(!isChange_);
    for (const auto name : {"box/btnClose", "box/Button_7"}) at(name).visible(isChange_);
    listen(proxy<sys::SysProxy>().upName, [this](const std::string& name) { name_.text(name); });
}

void RoleForm::begin(std::function<void(int sex)> openSex) {
    sexes_.addBtn(at("box/maleButton"));
    sexes_.addBtn(at("box/femaleButton"));
    // The callback has to be in place before cut(1) makes the first selection. Subclasses call
    // begin at the end of their constructors, since it reaches members of theirs that don't exist
    // while RoleForm is being built.
    sexes_.onCut(std::move(openSex));
    sexes_.cut(1);
    randName();
}

/// The next figure comes in from the side where its face stands in the order. Both are fastest where nobody sees them:
/// the carpet is hardly ever empty.
void RoleForm::present(Id place) {
    using namespace engine;
    constexpr double sliding = 0.15;
    const Id before = std::exchange(picked_, place);
    if (before == 0) return showRole();
    // A new sex at the same place would not be redrawn, so openSex relies on placeByChance to give
    // a different place.
    if (before == place) return;
    // home comes from the layout, not from where the figure is now, so a choice made in mid-slide
    // doesn't displace it for good. From place 3 to 5 it leaves towards +w and returns from -w.
    const Point home = figure_.laidOut().place, away{place > before ? screenSize.w : -screenSize.w, 0};
    figure_.stopActions().run(inTurn({easeIn(2, moveTo(sliding, home + away)), call([this] { showRole(); }),
                                      placeAt(home - away), easeOut(2, moveTo(sliding, home))}));
}

void RoleForm::showRole() const { getRoleImg(figure_, proxy_.user); }

void RoleForm::submit() const {
    if (isChange_) return reSetImage();
    // createRole takes the name from the proxy, so it must be stored before the command runs.
    proxy_.name = name_.text();
    setUinfo();
}

// ---- the faces to choose from

/// From 1 to `count`: another place than before, and for a start none of the first two.
static Id placeByChance(Id before, Id count) {
    auto& random = process().random;
    // count must be at least 3, or this range is empty. With count 8 and before 5, border 3 leads
    // to 1 to 3, and border 6 to 7 or 8. A before of 0 is below every border, so the result is 3
    // or more.
    const Id border = random.between(2, count - 1);
    return before > border ? random.between(1, border) : random.between(border + 1, count);
}

CreateRoleView::CreateRoleView(Id mode)
    : RoleForm(mode),
      left_(*this, "leftView", "role/itemRole", [this](const Node& box, Id place) { fillFace(box, place); }),
      right_(*this, "rightView", "role/itemRole", [this](const Node& box, Id place) { fillFace(box, place); }) {
    constexpr int beforeItCloses = -1;
    const auto forgetPortraits = [this] { proxy_.specialIcons.clear(); };
    if (isChange_) on("close", forgetPortraits, beforeItCloses);
    for (const auto name : {"upArrow", "downArrow"}) repeatUpAndDown(at(name), 0.8, 8);
    left_.on("pickEvent", [this](Id place) { pick(place); });
    right_.on("pickEvent", [this](Id place) { pick(place); });
    left_.area().onScroll([this](auto) { follow(); });
    begin([this](int sex) { openSex(sex); });
}

void CreateRoleView::pick(Id place) {
    proxy_.user = faces_[static_cast<std::size_t>(place - 1)];
    refreshFaces();
    present(place);
}

void CreateRoleView::openSex(int sex) {
    const Id rank = proxy_.user.level;
    faces_.clear();
    // The ordinary faces take places 1 to 8, and owned portraits of this sex follow from 9. Each
    // carries the current level, because pick replaces the whole Figure.
    for (Id job = 1; job <= 8; ++job) faces_.push_back({.sex = sex, .job = job, .level = rank});
    for (const auto& own : proxy_.specialIcons)
        if (own.sex == sex) faces_.push_back({.sex = sex, .job = own.job, .level = rank});
    pick(placeByChance(picked_, std::ssize(faces_)));
}

void CreateRoleView::refreshFaces() {
    std::vector<Id> odd, even;
    for (Id place = 1; place <= std::ssize(faces_); place += 2) odd.push_back(place);
    for (Id place = 2; place <= std::ssize(faces_); place += 2) even.push_back(place);
    // Nine faces give 1, 3, 5, 7, 9 on the left and 2, 4, 6, 8 on the right, so the left column is
    // never the shorter one.
    left_.show(odd);
    right_.show(even);
    upArrows();
}

void CreateRoleView::fillFace(const Node& box, Id place) const {
    const Figure& face = faces_[static_cast<std::size_t>(place - 1)];
    const auto vip = getVipOfPortrait(face.job);
    box.at("iconBg").image(vip ? "assetsRes/res/role/vipBg.png" : "assetsRes/res/btn/btn116c.png");
    box.at("vip").visible(vip.has_value());
    if (vip) box.at("vip/level").image("assetsRes/res/role/vip" + toText(*vip) + ".png");
    box.at("selected").visible(face.job == proxy_.user.job);
    addPointedHeadImg(box.at("icon"), face);
}

void CreateRoleView::follow() const {
    const auto right = right_.area();
    // With an odd number of faces the right column has one row less and may not scroll as far,
    // hence the limit.
    right.to(std::min(left_.area().offset(), right.range()));
    upArrows();
}

void CreateRoleView::upArrows() const {
    const auto left = left_.area();
    const bool scrolls = left.range() > 0;
    at("upArrow").visible(scrolls && left.offset() < left.range());  // there is more below
    at("downArrow").visible(scrolls && left.offset() > 0);
}

// ---- while a store reviews the game

PlainRoleView::PlainRoleView(Id mode) : RoleForm(mode) {
    const Id most = isNewerSkin() ? 10 : 8;
    for (const auto name : {"leftView", "rightView", "upArrow", "downArrow"}) find(name).visible(false);
    for (const auto name : {"iconPanel", "iconBgPanel"}) find(name).visible(true);
    for (Id job = 1; job <= most; ++job) {
        const Node head = find("iconPanel/b" + toText(job));
        // Stopping at the first gap keeps heads_[i] in step with job i + 1, which openSex counts
        // on.
        if (!head) break;
        heads_.push_back(head.onTap([this, job] { pick(job); }));
    }
    begin([this](int sex) { openSex(sex); });
}

void PlainRoleView::openSex(int sex) {
    constexpr Id fewest = 3;  // to choose from by chance
    for (Id job = 0; const Node& head : heads_)
        addPointedHeadImg(head, {.sex = sex, .job = ++job, .level = proxy_.user.level});
    // pick sets only the job here, so the sex must be stored before it.
    proxy_.user.sex = sex;
    // With two heads placeByChance would ask for a number between 2 and 1.
    pick(placeByChance(picked_, std::max<Id>(std::ssize(heads_), fewest)));
}

void PlainRoleView::pick(Id job) {
    proxy_.user.job = job;
    mark_.remove();
    mark_ =
        find("iconBgPanel/b" + toText(job)).add(picture(getBtnIconUrl("btn116d"))).place(0, 0).scale(0.8f).name("mark");
    present(job);
}

// ---- a portrait gained

ChangeRoleSuccessView::ChangeRoleSuccessView(Id item) : PanelUI("role.changeRole", dimmed) {
    using namespace engine;
    const Node figure = showNewLook(*this, getSomeByKindAndId(1, item).name);
    // The figure waits 0.3, shrinks away in 0.1, stays gone for 0.2 and grows back in 0.2.
    figure.run(inTurn({engine::wait(0.3), scaleTo(0.1, 0), engine::wait(0.2), scaleTo(0.2, 1)}));
}

}  // namespace game::guide
