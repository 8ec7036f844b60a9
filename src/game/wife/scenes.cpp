/*
 * Plays the scenes of a visit, a birth and a new wife, each filled from the tables and the
 * player's own data and then run by timed steps. `XxooView` leads on to `BirthView` through
 * `openBirth`, which shows it only if the visit left a child. The handlers for leaving a visit or
 * answering a birth are bound late, so that early taps find nothing to act on.
 */
#include "game/wife/scenes.h"
#include "conf/hero.h"
#include "conf/look.h"
#include "engine/action.h"
#include "game/child/child.h"
#include "game/dress/dress.h"
#include "gameui/colours.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/keys.h"
#include "gameui/parts/steps.h"
#include "gameui/pictures.h"
#include "gameui/twilight.h"
#include "sc/family.h"

namespace game::wife {

constexpr ArtPaths getAchieveTipIconUrl{"hint/hint*.png"};  // state picture of achievements and tasks

using engine::call, engine::fadeIn, engine::fadeOut, engine::inTurn;

static constexpr Colour opaque{0, 0, 0, 255};
static constexpr ArtPaths mothers{"beauty/mother/*.png"};  // who bends over the cradle

XxooView::XxooView(Id id) : PanelUI("wife.xxooView", opaque) {
    const Id skin = dress::getWorn(dress::wifeSkin, id);
    setWifeRoomBackgroundImg(at("room"), skin);
    at("Image_1/Image_name").image(getWifeNameIconUrl(id));
    at("Image_talk/txt_talk").text(getWifeTalkMsg(id, skin));
    setWifeImg(at("Image_role2"), id, skin);
    setWifeNodressImg(at("Image_role1"), id, skin);

    const auto leave = [this] {
        openBirth();
        close();
    };
    const auto allowLeaving = [this, leave] {
        showDark(at("goOn"));
        // Bound only in the last step, so a tap can't close the scene before the dress has changed
        // and the gains have floated up.
        on("HIT", leave);
    };
    // The step at 1 second shows the other picture just as this one begins to fade, so one passes
    // into the other.
    at("Image_role2").run(inTurn({fadeIn(1), fadeOut(1)}));
    play(*this, {{1, [this] { changeDress(); }}, {2, allowLeaving}});
}

void XxooView::changeDress() const {
    if (isOpenNoDress()) playOnce(at("petals"));
    greet(at("Image_role1").visible(true));
    floatAwards();
}

BirthView::BirthView(Id id) : PanelUI("wife.birthView", dimmed) {
    const Node box = at("Image_box");
    birth();
    // If the child isn't in the list, the pictures are left out, but both answers still work.
    if (const auto* child = findById(sc::son().sonList, id)) {
        box.at("Image_8").visible(true).at("Image_talent").image(getChildTalentIconUrl(child->talent));
        if (child->mom > 0) box.at("mother").visible(true).image(mothers(child->mom));
        box.at("Image_icon").visible(true).image(getAchieveTipIconUrl(child->sex == child::boy ? 88 : 87));
    }
    const auto answer = [this, id] {
        closeOn("cancle");
        on("ok", [this, id] {
            close();
            child::openChild(id);
        });
    };
    // The answers are bound when the box has faded in, after a quarter of a second.
    box.run(inTurn({fadeIn(0.25), call(answer)}));
}

GetWifeView::GetWifeView(Id id) : PanelUI("wife.getWifeView", dimmed) {
    closeOn("HIT");
    on("playAnim", [this] { playAnim(); });
    fill(conf().wife[id]);
    playAnim();
    hold(*this, 2);
}

void GetWifeView::fill(const row::Wife& wife) const {
    const auto* person = getLookInfoByWid(wife.wid);
    // Sorted by `wsid`, so `front()` below is the skill with the lowest one. A wife without skills
    // leaves that text blank.
    const auto skills = getWifeSkillsByWifeId(wife.wid);
    setWifeImg(at("wimg"), wife.wid);
    greet(at("wimg"));
    at("nbg/ntxt").text(wife.wname);
    at("tbg/t2").text(person ? person->identity : lang("wife.noIdentity"));
    at("tbg/t3").text(lang("wife.csml", wife.wflower));
    at("tbg/t4").text(skills.empty() ? "" : lang("wife.jcmk", conf().hero[skills.front().heroid].name));
    at("tbg/t5").text(wife.info);
    at("tkbg/ttxt").text(getWifeTalkMsg(wife.wid));
}

void GetWifeView::playAnim() const {
    struct Fade {
        std::string_view node;
        double after, seconds;
    };
    constexpr Fade fades[] = {{"tbg", 0, 0.25}, {"hua_3", 0, 1},    {"f1", 0, 1.2},     {"f2", 0, 1.3},
                              {"f3", 0, 1.4},   {"wimg", 0.3, 1.7}, {"nbg", 0.3, 0.25}, {"tkbg", 1, 0.25}};
    // Each node is stopped and made invisible first, so "playAnim" can start the whole again at
    // any moment. The portrait ends last, at 0.3 + 1.7 = 2 seconds, which is the time given to
    // `hold()` in the constructor.
    for (const auto& [node, after, seconds] : fades)
        at(node).stopActions().opacity(0).run(inTurn({engine::wait(after), fadeIn(seconds)}));
    at("f1/huabang").as<Animation>().speed(0.8f);
    at("f2/huabang").as<Animation>().speed(0.9f);
}

}  // namespace game::wife
