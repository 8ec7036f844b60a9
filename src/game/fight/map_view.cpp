// The map of a chapter, and the notices with which a chapter begins.
#include <cmath>
#include "conf/player.h"
#include "game/fight/fight_views.h"
#include "game/guide/guide.h"
#include "game/help/help.h"
#include "game/player/player.h"
#include "game/story/story.h"
#include "gameui/alternate_layouts.h"
#include "gameui/effects.h"
#include "gameui/names.h"
#include "gameui/pictures.h"
#include "platform/platform.h"
#include "sornmvc/format.h"

namespace game::fight {

static constexpr ArtPaths getMapUrl{"plat/plat/*.jpg"}, getChapterNameUrl{"plat/compellation/*.png"};
static constexpr const char* indent = "   ";

static std::string titleOf(const row::BigPve& chapter) { return toText(chapter.id) + "." + chapter.name; }
// `bmap` moves past the table after the last boss: with 30 chapters it is then 31. This needs
// chapter ids that count from 1.
static bool areAllPassed() { return sc::user().user.bmap > std::ssize(conf().bigPve.rows()); }

// Either sign is enough, the chapter or the number of stages, as the two need not pass their ends
// together.
static void tellIfAllPassed() {
    if (areAllPassed() || sc::user().user.smap > std::ssize(conf().smallPve.rows())) tip(lang("fight.passed"));
}

/// A story is told until a stage has been won after it.
static void enter(Id outpost) {
    const auto& user = sc::user().user;
    const auto& saved = sc::user().guide;
    const bool isBoss = FightProxy::isBossDue();
    // With outpost 3 and 17 stages saved, the story is told again as long as 17 stages are won; at
    // 18 the fight opens directly. Without any win, only a change of outpost makes a story due.
    const bool isStoryDue = user.mmap != saved.mmap || (user.smap == saved.smap && user.smap > 0);
    if (!isStoryDue) return showFight(outpost, isBoss);
    const Id group = isBoss ? currentChapter().bossStoryId : conf().midPve[user.mmap].storyId;
    // The callback holds copies of the number and of `isBoss`, so the fight after the story is the
    // one chosen by the tap, whatever the record says by then.
    story::playStory(group, [=] { showFight(outpost, isBoss); });
    // Saved as soon as the story has been started, not when it ends. The comparison above must
    // therefore come first.
    guide::saveGuideStep({.bmap = user.bmap, .mmap = user.mmap, .smap = user.smap});
}

// The signals report later changes only, so both parts are also drawn once by hand. upUser() has
// to run before a stamp can be set, because it fills `newest_`.
FightView::FightView() : Screen(alternateLayout("fight/fightView")) {
    auto& player = proxy<player::PlayerProxy>();
    on("helpEvent", [] { help::showHelp("fight"); });
    on("playerEvent", player::showPlayerView);
    listen(player.upUser, [this] { upUser(); });
    listen(player.upEp, [this] { upEp(); });
    listen(proxy<FightProxy>().passEffect, [this](bool isChapter) { passEffect(isChapter); });
    upUser();
    upEp();
    tellIfAllPassed();
}

void FightView::close() {
    // Taken while the screen is still open, so that closing it cannot change the answer.
    const bool isFromCapital = proxy<player::PlayerProxy>().isInHome == player::capital;
    Screen::close();
    if (isFromCapital) guide::goStep();
}

// Draws everything that depends on the player's record, outposts included, and so runs again in
// full after each change of it.
void FightView::upUser() {
    const auto& user = sc::user().user;
    const auto& chapter = currentChapter();
    channel().ftTongji("BattleLevel");
    showOutposts(chapter);
    at("title").text(titleOf(chapter));
    at("gChapter/txtName").text(titleOf(chapter));
    at("gChapter/txtMsg").text(indent + chapter.msg);
    at("imgMap").image(getMapUrl(chapter.back));

    const Node role = at("gRole");
    const auto& office = officeOf(user.level);
    role.at("imgOffice").image(getOfficeNameIconUrl(office.id));
    role.at("soldier/txtValue").text(parseNum(user.army));
    role.at("exp/progressText").text(meritText(user.exp, user.level));
    // Rounded down, so that 99.9 percent does not look like a full bar.
    role.at("exp/loadingBar").as<Bar>().percent(std::floor(percent(user.exp, office.need_exp, 100)));
    const Node head = role.at("imgHeadBg");
    if (proxy<player::PlayerProxy>().canRise()) addLightHeadImg(head, figureOf(user));
    else addHeadImg(head, figureOf(user));
}

void FightView::upEp() const {
    at("gRole/power/txtValue").text(parseNum(proxy<player::PlayerProxy>().totalEp()));
    at("gRole/force/txtValue").text(parseNum(sc::user().ep.e1));
}

// Outposts are numbered within their chapter, while their ids run through the whole campaign. If
// chapter 2 has the ids 6 to 10 and `mmap` is 8, then 6, 7 and 8 become numbers 1, 2 and 3, and
// only the third is current. Later ones are not drawn.
void FightView::showOutposts(const row::BigPve& chapter) {
    constexpr Id bossNumber = 6;
    const auto placeOf = [](const auto& row) { return Point{static_cast<float>(row.x), static_cast<float>(row.y)}; };
    const Id reached = sc::user().user.mmap;
    // From here until the next addOutpost(), `newest_` refers to a node that has been taken away.
    outposts_.clear();
    Id number = 0;
    // The order of the rows matters: it gives the numbers, and the last outpost drawn is the one
    // that passEffect() stamps.
    for (const auto& outpost : conf().midPve.rows())
        if (outpost.bmap == chapter.id && outpost.id <= reached)
            addOutpost(++number, outpost.name, placeOf(outpost), outpost.id < reached ? Look::passed : Look::current);

    // The boss comes after the outposts and so becomes `newest_`. When all is passed he is no
    // longer due: with three chapters, 120 stages give 3 against a `bmap` of 4. The second branch
    // then keeps him on the map as beaten.
    if (FightProxy::isBossDue())
        addOutpost(bossNumber, chapter.bossname, placeOf(chapter), Look::boss)
            .at("boss/window/head")
            .image(getNpcHeadUrl(chapter.index));
    else if (areAllPassed()) addOutpost(bossNumber, chapter.bossname, placeOf(chapter), Look::passed);
}

// Keeps the new node in `newest_` and also returns it, so that the caller can add what only a boss
// has.
Node FightView::addOutpost(Id number, const std::string& name, Point place, Look look) {
    newest_ = outposts_.add(loadBox("fight/outpost")).place(place.x, place.y);
    newest_.at("name").text(name);
    newest_.at("passed").visible(look == Look::passed);
    newest_.at("current").visible(look == Look::current);
    newest_.at("boss").visible(look == Look::boss);
    const Node button = newest_.at("btnOutpost").touchable(look != Look::passed);
    if (look == Look::boss) button.image("assetsRes/res/beijing/beijing231.png");
    // A passed outpost gets no handlers at all, on its button or on its plate.
    if (look == Look::passed) return newest_;
    // `number` is copied, as the taps come long after this call. Button and plate share the
    // handler.
    const auto go = [number] { enter(number); };
    button.onTap(go).name("btnEnter");
    newest_.at("plate").onTap(go);
    return newest_;
}

// The stamp lands on whatever was drawn last. After a whole chapter checkGuide() announces the
// next one; if there is none it shows nothing, and the tip tells the player that he is through.
void FightView::passEffect(bool isChapter) const {
    stampAction(newest_);
    if (!isChapter) return;
    checkGuide();
    tellIfAllPassed();
}

// ---- the notices

ChapterNotice::ChapterNotice(std::string_view layout) : PanelUI(layout, {0, 0, 0, 255}) {
    // Both pictures follow the current chapter, so the player's record must already have moved on
    // when a notice opens.
    at("imgMap").image(getMapUrl(currentChapter().back));
    at("foe").image(getNpcBodyUrl(currentChapter().poto));
    // The notice closes before the tutorial goes on, so that the next step does not begin
    // underneath it.
    on("HIT", [this] {
        close();
        guide::goStep();
    });
}

StartCopyView::StartCopyView() : ChapterNotice("fight.startCopyView") {
    at("txtName").text(titleOf(currentChapter()));
    at("txtMsg").text(indent + currentChapter().msg);
    repeScale(at("txtNotice"), {.time = 1, .x = 0.9f, .y = 0.9f}, {.time = 1});
}

// Unlike the other notice, this one has the chapter's name as a picture, which must exist for each
// chapter id.
ChapterOpenView::ChapterOpenView() : ChapterNotice("fight.Node") {
    at("imgName").image(getChapterNameUrl(currentChapter().id));
    at("txtMsg").text(currentChapter().msg);
}

}  // namespace game::fight
