/*
 * Plays the queued stories one after another on a single screen. A story goes scene by scene:
 * nextScene() picks the voice, changes the background if needed and hands over to loadScene(),
 * which starts the words and the figure. now_ holds all progress, and endStory() clears it before
 * the callback runs. Touches are blocked from the start of a scene until loadScene().
 */
#include "game/story/story_view.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/story.h"
#include "engine/action.h"
#include "game/servant/servant.h"
#include "game/sound/sound.h"
#include "game/wife/wife.h"
#include "gameui/dress.h"
#include "gameui/portraits.h"
#include "gameui/switches.h"
#include "gameui/twilight.h"
#include "sc/player.h"

namespace game::story {

static constexpr std::string_view layout = "story.story";

StoryView::StoryView() : Screen(layout) {
    on("HIT", [this] { touched(); });
    on("skip", [this] { endStory(); });
}

void StoryView::enterStage() {
    Screen::enterStage();
    nextStory();
}

// ---- stories

void StoryView::nextStory() {
    auto story = proxy<StoryProxy>().getStory();
    if (!story) return close();
    now_ = {std::move(*story)};
    // Only a callback waits here, so it runs without anything being drawn.
    if (now_.story.scenes.empty()) return endStory();
    load(body_, layout);
    repeScale(at("all/paper/hint"), {1, 0.9f, 0.9f}, {1, 1, 1});
    nextScene();
}

/// After the last story the view is gone before its callback runs.
void StoryView::endStory() {
    const auto done = std::exchange(now_, {}).story.done;
    // Asked before the callback, which may queue a story of its own. After close() only the local
    // variables are used.
    const bool isLast = !proxy<StoryProxy>().hasStory();
    if (isLast) close();
    if (done) done();
    if (isLast) return;
    if (session().shown().back().view.get() == this) changeScreen();  // the next one begins somewhere else
    nextStory();
}

void StoryView::touched() {
    if (now_.isBlocked) return;
    // While the words still appear, a touch goes to flashTextEd() instead, so moving on takes
    // another touch.
    if (now_.typing.expired()) nextScene();
    else flashTextEd(now_.typing);
}

/// The story of a servant or a wife, known by its first scene, ends with their presentation.
static void present(Id first) {
    constexpr Id ofTheFirstWife = 100998;  // she is not seen in it
    // Relies on speak(), which has set the new servant's id at the first scene.
    if (first >= 10001 && first <= 11000) servant::showNewServant();
    // Her id also lies in the range below, so both lines apply; the id is set here because no
    // figure of hers made speak() do it.
    if (first == ofTheFirstWife) wife::setNewWifeId(1);
    if (first >= 100001 && first <= 110000) wife::showGetWifeView();
}

// ---- scenes

void StoryView::nextScene() {
    const auto& scenes = now_.story.scenes;
    now_.isBlocked = true;
    // started counts the scenes begun, so with 3 scenes the touch after the third finds 3 and ends
    // the story.
    if (now_.started == scenes.size()) {
        present(scenes.front()->id);
        return endStory();
    }
    const row::Story& scene = *scenes[now_.started++];
    speak(scene);
    if (scene.bg.empty() || scene.bg == now_.background) return loadScene(scene);

    now_.background = scene.bg;
    // Forgotten because the figure is now transparent: if the next scene had the same one,
    // loadScene() would not fade it in again.
    now_.figure.reset();
    at("all/figure").stopActions().opacity(0);
    const auto change = [this, &scene] {
        at("all/background").image(scene.bg);
        loadScene(scene);
    };
    // The first scene has nothing to darken, so its background appears at once.
    if (now_.started == 1) return change();
    using namespace engine;
    // The change happens in the dark after one second. Only then does loadScene() accept touches
    // again, while the light returns.
    at("all").stopActions().run(inTurn({tintTo(1, 0, 0, 0), call(change), tintTo(1, 255, 255, 255)}));
}

/// The number in "assetsRes/res/disciple/whole/7.png", if the figure lies in such a folder.
static std::optional<Id> numberOf(std::string_view figure, std::string_view folder) {
    // Without a slash, npos + 1 wraps to 0 and the name starts at the beginning.
    const auto start = figure.rfind('/') + 1;
    Id number = 0;
    if (figure.find(folder) == figure.npos) return std::nullopt;
    return fromText(figure.substr(start, figure.rfind('.') - start), number) ? std::optional(number) : std::nullopt;
}

/// A servant speaks if his story begins with him, a wife when she is first seen.
void StoryView::speak(const row::Story& scene) {
    constexpr Id lastSilent = 5005;
    const bool hasVoice = scene.id > lastSilent;
    const auto servant = numberOf(scene.img1, "disciple"), wife = numberOf(scene.img1, "beauty");
    if (hasVoice && servant && now_.started == 1) {
        sound::say(sound::voiceOfServant(*servant));
        servant::setNewServantId(*servant);
    } else if (hasVoice && wife && !std::exchange(now_.hasWifeSpoken, true)) {
        sound::say("beauty/" + toText(*wife) + ".mp3");
        wife::setNewWifeId(*wife);
    } else {
        sound::stopSay();
    }
}

void StoryView::loadScene(const row::Story& scene) {
    constexpr Id withTwoTexts = 10013;
    now_.isBlocked = false;
    at("skipBtn").visible(scene.skip);
    const Node paper = at("all/paper"), words = paper.at("words");
    const bool hasSpeaker = !scene.say.empty() && scene.say != " ";
    paper.at("speaker").visible(hasSpeaker).at("name").text(scene.say);
    // Only the height changes: the words move to one of two markers, depending on whether a name
    // stands above them.
    words.place(words.place().x, paper.at(hasSpeaker ? "belowSpeaker" : "withoutSpeaker").place().y);
    if (!scene.txt.empty()) {
        const bool isOther = scene.id == withTwoTexts && !scene.txt2.empty() && isSwitchedOn("shiLangSoundControl");
        // A speed of 0 or less becomes 0.01. A scene without text leaves the earlier words
        // standing.
        now_.typing = flashText(words.text(""), isOther ? scene.txt2 : scene.txt, std::max(scene.speed, 0.01));
    }
    if (now_.figure != scene.img1) showFigure(scene);
    else showMood(scene);
    if (!scene.img2.empty() && scene.img2 != "0") at("all/middle").image(scene.img2);
}

void StoryView::showFigure(const row::Story& scene) {
    // Set before the fade, so that a following scene with the same figure changes just the mood.
    now_.figure = scene.img1;
    const Node figure = at("all/figure");
    const auto change = [figure, &scene] {
        const Point middle = figure.laidOut().place;
        // Counted from the place in the layout, not from the present one: x = 50 in two scenes
        // stays 50 and does not add up to 100.
        figure.place(middle.x + static_cast<float>(scene.x), middle.y).scale(scene.r ? -1 : 1, 1);
        const bool isPlayer = scene.img1 == "my";
        const std::string path = isPlayer ? "" : scene.img1;
        blink(figure.at("image").image(path).scale(1.2f * static_cast<float>(scene.s)), path);
        const Node own = figure.at("own").clear();
        if (isPlayer) getRoleImg(own, figureOf(sc::user().user));
    };
    const auto express = [this] {  // a touch may have begun the next scene
        // The latest scene begun counts, not the one that started the fade; started is 0 when the
        // story has been cleared meanwhile.
        if (now_.started > 0) showMood(*now_.story.scenes[now_.started - 1]);
    };
    using namespace engine;
    figure.stopActions().run(inTurn({fadeOut(0.2), call(change), fadeIn(0.2), call(express)}));
}

void StoryView::showMood(const row::Story& scene) const {
    constexpr double character = 3;  // most take so many bytes
    const Node face = at(scene.img1 == "my" ? "all/figure/own/role/head" : "all/figure/image");
    // Without a mood the face speaks for as long as the text suggests: 60 bytes are about 20
    // characters, and at a speed of 0.1 that gives 2.
    if (scene.mood.empty()) ::speak(face, static_cast<double>(scene.txt.size()) / character * scene.speed);
    else feel(face, scene.mood);
}

}  // namespace game::story
