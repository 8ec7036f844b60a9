/*
 * Chooses the picture of a servant or wife and lays on it what moves. A dress from the third step
 * on can bring an animated figure over a transparent picture; otherwise the still picture gets a
 * blinking face. Either one hangs on the picture under actorTag and is named after what it shows,
 * and a mood hangs on that actor under moodTag, so it goes when the actor goes. Hence greet,
 * speak, feel and laughOrSulk need an actor that blink or one of the full figures has put there
 * before.
 */
#include "gameui/dress.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/dress.h"
#include "engine/action.h"
#include "gameui/effects.h"
#include "gameui/pictures.h"
#include "sc/contests.h"
#include "sc/family.h"
#include "sc/player.h"
#include "sornmvc/find.h"
#include "sornmvc/log.h"
#include "sornmvc/process.h"

constexpr ArtPaths getWifeBgIconUrl{"beauty/backdrop/*.jpg"};               // backdrop
constexpr ArtPaths getServantheadDressImgUrl{"dress/servanthead/*.png"};    // servant dress, head
constexpr ArtPaths getServantheadDressImgUrl2{"dress/servanthead2/*.png"};  // servant dress, round head
constexpr ArtPaths getWifeheadDressImgUrl{"dress/wifehead/*.png"};          // wife dress, head
constexpr ArtPaths getWifebackdropDressImgUrl{"dress/wifebackdrop/*.jpg"};  // wife dress backdrop
constexpr ArtPaths getDressQualityImgUrl{"dress/ui/q*.png"};                // dress quality badge

// The uid is part of the key, so each player has a switch of his own in the store.
static std::string effectsKey() { return "dressOff" + toText(sc::user().user.uid); }
bool areDressEffectsOff() { return process().store.flag(effectsKey()); }
void switchDressEffects(bool off) { process().store.set(effectsKey(), off ? 1 : 0); }

Id wornByServant(Id servant) {
    const auto* worn = findBy(sc::hero().skin.dressList, &wire::SkinHd::hid, servant);
    return worn && conf().servantDress.find(worn->id) ? worn->id : 0;
}

Id wornByWife(Id wife) {
    const auto* worn = findBy(sc::wife().skin.dressList, &wire::SkinWd::wid, wife);
    return worn && conf().wifeDress.find(worn->id) ? worn->id : 0;
}

/// How a dress that moves lies on its picture.
struct Actor {
    std::string animation;
    Size size;  // of the picture, which is transparent then; 0: as it was
    Point place;
    float scale;
};
constexpr int actorTag = 100, moodTag = 101;

/// What changes in a face, if it has been painted, over the picture or another change.
static Animation addFace(const Node& below, const std::string& file) {
    // With no actor, with the effects off or without such a file the result is an empty animation,
    // on which the callers go on chaining.
    if (!below || areDressEffectsOff() || !process().files.exists(file + ".anim")) return Animation({});
    const Node face = below.add(animation(file));
    // A face is painted to cover the whole picture, so it is centred and each axis gets its own
    // scale: painted 400 wide on a picture shown 200 wide, it is scaled by 0.5.
    const Size shown = below.size(), painted = face.size();
    face.place(shown.w / 2, shown.h / 2).scale(shown.w / painted.w, shown.h / painted.h);
    return face.as<Animation>().play();
}

void blink(const Node& image, std::string_view picture) {
    // The path without its ending. It becomes the actor's name, from which changeFace makes the
    // file of a mood: "a/b.png" gives "a/b", and speaking then looks for "a/b_speak.anim".
    const std::string who(picture.substr(0, picture.rfind('.')));
    const Node old = image.tagged(actorTag);
    // The same person keeps his actor and with it the mood that hangs there. With the effects off
    // he loses it, and addFace puts no new one in its place.
    if (old && old.name() == who && !areDressEffectsOff()) return;  // he may be speaking
    old.remove();
    addFace(image, who + "_blink").name(who, actorTag);
}

/// Over his lids, or over the whole man where he moves.
static Animation changeFace(const Node& image, std::string_view change) {
    constexpr Point middleOfMoving{-30, 367};  // as servantDress.anim has him
    const Node actor = image.tagged(actorTag);
    // There is one mood at a time, so the last one goes before the next is added.
    actor.tagged(moodTag).remove();
    const Animation face = addFace(actor, actor.name() + std::string(change));
    // An actor without a size is a moving figure. From that size addFace has reckoned a scale of
    // 0, so without this line the face could not be seen.
    if (actor.size() == Size()) face.place(middleOfMoving.x, middleOfMoving.y).scale(1);
    face.name("", moodTag);
    return face;
}

/// His face is at rest first, unless he still shows what he has felt last.
void greet(const Node& image) {
    // This has to be asked before changeFace, which removes the old mood together with the
    // children that are looked at here.
    const auto before = image.tagged(actorTag).tagged(moodTag).children();
    const bool isMoved = std::ranges::any_of(before, [](const Node& face) { return face.opacity() > 0; });
    const Animation face = changeFace(image, "_greet");
    if (isMoved) face.play("laugh");
    removeAtEnd(face);
}

void speak(const Node& image, double seconds) {
    // The face takes itself away after the time, and what lies below it shows again.
    changeFace(image, "_speak").run(engine::inTurn({engine::wait(seconds), engine::remove()}));
}

void greet(const Node& image, const std::string& picture) {
    blink(image.image(picture), picture);
    greet(image);
}

void greetAsSteward(const Node& image) {
    constexpr Id steward = 12;
    greet(image, getNpcBodyUrl(steward));
}

void laughOrSulk(const Node& image, bool laughs) {
    // The greeting file holds the laugh as a movement of its own, so there is no separate file for
    // it.
    if (laughs) changeFace(image, "_greet").play("laugh");
    else changeFace(image, "_sulk");
}

void feel(const Node& image, std::string_view mood) {
    if (mood.empty()) image.tagged(actorTag).tagged(moodTag).remove();
    else changeFace(image, "_" + std::string(mood));
}

/// From the third step on a dress moves instead of standing still, if it has come with its animation.
static void dress(const Node& image, const std::string& still, Id step, const Actor& actor) {
    const bool moves = step >= 3 && !areDressEffectsOff() && process().files.exists(actor.animation + ".anim");
    const Node old = image.tagged(actorTag);
    // The same figure goes on without starting again, and keeps its mood. The transparent picture
    // is still in place from the first time.
    if (old && moves && old.name() == actor.animation) return;
    // This also clears a figure that has moved here before: its name is that of an animation,
    // never that of the still picture, so blink removes it.
    if (!moves) return blink(image.image(still), still);
    old.remove();
    // Read before the picture is changed, so that the transparent one can be given the size that
    // the layout had.
    const Size size = actor.size == Size() ? image.size() : actor.size;
    image.image("assetsRes/res/dress/ui/touMing.png").size(size);
    const Node figure = image.add(animation(actor.animation)).name(actor.animation, actorTag).order(100);
    figure.place(actor.place.x, actor.place.y).scale(actor.scale);
    figure.as<Animation>().play("animation", Animation::Times::forever);
}

template <class Row> static Id stepOf(const Table<Row>& dresses, Id dress) {
    // Both the plain look and a dress that the table lacks get step 0, which is below 3, so they
    // stand still.
    const auto* row = dress == 0 ? nullptr : dresses.find(dress);
    return row ? row->step : 0;
}

void setServantImg(const Node& image, Id servant, Id dress) {
    // The parameter hides the function of the same name, which is why that is called with "::"
    // here and in setWife.
    const std::string still = dress == 0 ? getServantFullIconUrl(servant) : getServantfullDressImgUrl(dress);
    ::dress(image, still, stepOf(conf().servantDress, dress),
            {"dynamicSkin/servant/servant" + toText(dress), {460, 494}, {260, -120}, 1});
}

/// A dress that moves leaves the picture as large as the layout has it.
static void setWife(const Node& image, const std::string& still, Id dress, const std::string& animation) {
    // The figure is placed by the width of the picture: 400 wide puts it at 50 + 200 = 250, but
    // without a size it would stand at 50.
    if (image && image.size() == Size()) sornWarn("the picture of a wife, " + image.name() + ", has no size");
    ::dress(image, still, stepOf(conf().wifeDress, dress),
            {"dynamicSkin/wife/" + animation + toText(dress), {}, {50 + image.size().w / 2, -120}, 1.4f});
}

void setWifeImg(const Node& image, Id wife, Id dress) {
    setWife(image, dress == 0 ? getWifeIconUrl(wife) : getWifefullDressImgUrl(dress), dress, "jiarenweituoyi");
}

void setWifeNodressImg(const Node& image, Id wife, Id dress) {
    // Where this look is not open, the usual one replaces it entirely, both the still picture and
    // the animation.
    if (!isOpenNoDress()) return setWifeImg(image, wife, dress);
    setWife(image, dress == 0 ? getWifeIconUrl1(wife) : getWifenodressDressImgUrl(dress), dress, "jiarentuoyi");
}

std::string servantIcon(Id servant, Id dress, bool circular) {
    if (dress == 0) return circular ? getServantHalfIconUrl2(servant) : getServantHalfIconUrl(servant);
    return circular ? getServantheadDressImgUrl2(dress) : getServantheadDressImgUrl(dress);
}

void forServantFace(const Node& box, Id servant, Id dress, Id senior) {
    box.image(getServantSeniorIconUrl(senior)).at("face").image(servantIcon(servant, dress));
}

void setWifeHeadImg(const Node& image, Id wife, Id dress) {
    image.image(dress == 0 ? getWifeHeadIconUrl(wife) : getWifeheadDressImgUrl(dress));
}

void setWifebackdropImg(const Node& image, Id wife, Id dress) {
    image.image(dress == 0 ? getWifeBgIconUrl(wife) : getWifebackdropDressImgUrl(dress));
}

/// All dresses of the first step share one scene; a dress without a scene has the usual one.
static std::string sceneOf(const std::string& kind, Id dress, Id step, std::string_view usual) {
    // Dress 7 of step 3 looks for "3/skinBg7.jpg", while any dress of step 1 looks for
    // "1/skinBg1.jpg". If the file is not there, the usual scene is taken.
    const std::string scene = step == 1 ? "1/skinBg1" : toText(step) + "/skinBg" + toText(dress);
    const std::string path = "assetsRes/res/dress/scenceBg/" + kind + "/" + scene + ".jpg";
    return dress != 0 && process().files.exists(path) ? path : "assetsRes/res/" + std::string(usual);
}

std::string getServantBgUrl(Id dress) {
    return sceneOf("servant", dress, stepOf(conf().servantDress, dress), "beijing/beijing238.png");
}
std::string getWifeBgUrl(Id dress) {
    return sceneOf("wife", dress, stepOf(conf().wifeDress, dress), "dress/ui/bj2.jpg");
}

static void setScene(const Node& image, const std::string& path) { image.image(path).as<Picture>().natural(); }
void setServantBackgroundImg(const Node& image, Id dress) { setScene(image, getServantBgUrl(dress)); }
void setWifeBackgroundImg(const Node& image, Id dress) { setScene(image, getWifeBgUrl(dress)); }
void setWifeRoomBackgroundImg(const Node& image, Id dress) {
    setScene(image, sceneOf("wifeRoom", dress, stepOf(conf().wifeDress, dress), "beijing/beijing177.jpg"));
}

void getSkinface(const Node& image, Id person, const wire::Herolist& entry) {
    if (entry.pkID == person && entry.face == 1) image.mirror(true);
}

void setSkinQuality(const Node& image, Id step) {
    image.image(getDressQualityImgUrl(step)).find("xiandinganniu").visible(step >= 4);
}
