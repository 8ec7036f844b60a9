/*
 * Puts rides and the people of the city into words and pictures. outcomeOf() gives the wording
 * that the dialog of one ride, the summary and the lines floating over the map share. The views
 * for rides read the proxy's `win` in their constructors, so it must be filled before they open.
 * LookAimView and RidesView both finish through endRide(), which holds stories and awards back
 * until the player has seen the result. Many tests compare `type` by size and so depend on the
 * order of Outcome.
 */
#include "game/look/people_views.h"
#include "engine/action.h"
#include "game/dress/dress.h"
#include "game/story/story.h"
#include "game/wife/wife.h"
#include "gameui/colours.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/pictures.h"
#include "gameui/switches.h"
#include "gameui/things.h"

namespace game::look {

constexpr ArtPaths getFindRoleImgUrl{"look/npc/*.png"};           // visit figure
constexpr ArtPaths getFindSceneImgUrl{"look/for/*.jpg"};          // visit scene
constexpr ArtPaths getFindTitleIconUrl{"look/houseName1/*.png"};  // visit building name
constexpr ArtPaths getFindNameIconUrl{"look/npcName/*.png"};      // visit figure name

// Building 9 borrows picture 13 while the switch is on; other buildings use their own id.
static std::string titleOf(Id building) {
    constexpr Id apricotHouse = 9, inReview = 13;
    return getFindTitleIconUrl(building == apricotHouse && isSwitchedOn("isHideForCheck") ? inReview : building);
}

// ---- a ride

static Thing thingIn(const wire::XFNpcWin& ride) { return getSomeByKindAndId(ride.items[0].kind, ride.items[0].id); }
static std::string countIn(const wire::XFNpcWin& ride) {
    return (ride.type == lost ? "-" : "+") + toText(ride.items[0].count);
}
// Guards thingIn() and countIn(), which read the first item without a check. Items on a ride of
// another type don't count.
static bool hasThing(const wire::XFNpcWin& ride) {
    return (ride.type == found || ride.type == lost) && !ride.items.empty();
}

// A thing comes first, as its name and signed count: a loss of 5 ends in "-5". A `found` or `lost`
// without items falls through to "look.noFind", as does a type outside the enum. For a beauty who
// was met, `haogan` picks one of five texts and is clamped, so 0 reads the first and 9 the fifth.
std::string outcomeOf(const wire::XFNpcWin& ride) {
    constexpr Id fondest = 5;
    if (hasThing(ride)) return thingIn(ride).name + countIn(ride);
    if (ride.type < metBeauty || ride.type > closer) return lang("look.noFind");
    const std::string& name = conf().look[ride.npcid].name;
    if (ride.type == metBeauty) return lang("look.wifeTalk" + toText(std::clamp<Id>(ride.haogan, 1, fondest)), name);
    return lang(ride.type == wonBeauty ? "look.getWife" : "look.addqinmi", name);
}

void endRide() {
    story::check();
    dropAwards();
}

LookAimView::LookAimView() : Dialog("look.look1") {
    const auto& rides = proxy<LookProxy>().win;
    const auto* person = rides.empty() ? nullptr : conf().look.find(rides.front().npcid);
    // Without a ride, or with a person who is not in the table, the dialog stays as its layout has
    // it.
    if (!person) return;
    const auto& ride = rides.front();
    at("bg").image(getFindSceneImgUrl(person->build)).at("Image_3/buildName").image(titleOf(person->build));
    const Node talk = at("bg/talkBg");
    // `nodesc` is for a ride that met nobody, `talk2` for wonBeauty and closer, and `talk1` for
    // found, lost and metBeauty.
    talk.at("talkText")
        .text(ride.type == nobody      ? person->nodesc
              : ride.type >= wonBeauty ? person->talk2
                                       : person->talk1);
    talk.run(engine::inTurn({engine::wait(0.5), engine::fadeIn(0.25)}));
    if (ride.type == nobody) return;
    showPerson(*person, ride.type >= wonBeauty);
    showGain(ride);
}

// A `wfid` of 0 marks an ordinary person with a figure of his own; others are drawn as the beauty
// in the skin she wears. `isWon` is also true for `closer`.
void LookAimView::showPerson(const row::Look& person, bool isWon) const {
    const Node panel = at("bg/rPanel");
    if (person.wfid == 0) greet(panel.at("npcImage").visible(true), getFindRoleImgUrl(person.id));
    else setWifeImg(panel.at("wifeImage").visible(true), person.wfid, dress::getWorn(dress::wifeSkin, person.wfid));
    if (isWon) feel(panel.at("wifeImage"), "shy");
    else greet(panel.at("wifeImage"));
    panel.at("nameBg/roleName").image(getFindNameIconUrl(person.id));
    panel.run(engine::fadeIn(0.25));
}

void LookAimView::showGain(const wire::XFNpcWin& ride) const {
    constexpr Colour loss{223, 50, 10};
    const Node gain = at("bg/talkBg/gainBg").visible(true).at("gainText"), count = at("floatPanel/cntText");
    // `closer` gets a short text with a fixed 1 here, while the summary uses the sentence from
    // outcomeOf().
    gain.text(ride.type == closer ? lang("look.addLove", 1) : outcomeOf(ride));
    if (hasThing(ride)) count.visible(true).text(countIn(ride)).at("itemImage").image(thingIn(ride).icon);
    if (ride.type == lost)
        for (const Node& text : {gain, count}) text.colour(loss);
    at("floatPanel/qmBg").visible(ride.type == closer);
    moveUpAndFadeOut(at("floatPanel"), 0.5);
}

void LookAimView::close() {
    // close() can be called again while the dialog is closing. The check keeps endRide() from
    // being registered twice.
    if (!isClosing) whenGone(endRide);
    Dialog::close();
}

static std::vector<SummaryCell> metToday() {
    std::vector<SummaryCell> cells;
    for (const auto& ride : proxy<LookProxy>().win) {
        auto& cell = cells.emplace_back(SummaryCell{.first = outcomeOf(ride)});
        const auto* person = ride.type == nobody ? nullptr : conf().look.find(ride.npcid);
        // The icon is copied into the function, which then doesn't depend on `win` staying as it
        // is. A beauty's portrait, set further down, replaces it.
        if (hasThing(ride)) cell.face = [icon = thingIn(ride).icon](const Node& image) { image.image(icon); };
        if (!person) continue;
        cell.name = person->name;
        if (const Id wife = person->wfid)
            cell.face = [wife](const Node& image) {
                setWifeHeadImg(image, wife, dress::getWorn(dress::wifeSkin, wife));
            };
    }
    return cells;
}

RidesView::RidesView() : SummaryGrid({.title = lang("look.autoLook"), .cells = metToday(), .closed = endRide}) {}

// ---- a building

static void fillInhabitant(const Node& box, const row::Look& person) {
    const Node card = box.at("Image_56");
    const bool isBeauty = person.wfid != 0;
    card.at("Panel_1/roleImage").visible(!isBeauty).image(getFindRoleImgUrl(person.id));
    card.at("nameText").text(person.name);
    card.at("chText").text(person.identity);
    card.at("infoText").text(person.info);
    // Visibility is set for both kinds of people before the early return, so a box that showed a
    // beauty can be filled with an ordinary person.
    const Node figure = card.at("Panel_1/wifeImage").visible(isBeauty), way = card.at("otherText").visible(isBeauty);
    if (!isBeauty) return;
    const auto& wife = conf().wife[person.wfid];
    figure.image(getWifeIconUrl(person.wfid));
    way.text(lang("look." + wife.from, wife.condition));
}

LookListView::LookListView(Id building)
    : Dialog("look.look3"), people_(*this, "gBack/ListView", "look/look4", fillInhabitant) {
    at("gBack/imgTitlebg/titleImage").image(titleOf(building));
    auto people = getPeopleByBuildId(building);
    // Beauties who are not on offer are left out. Testing `wfid` first keeps ordinary people in
    // the list and spares a lookup of wife 0.
    std::erase_if(people, [](const auto& one) { return one.wfid != 0 && !wife::isOnOffer(conf().wife[one.wfid]); });
    people_.show(std::move(people));
}

GetWifeView::GetWifeView() : PanelUI("look.look5", dimmed) {
    closeOn("close");
    const auto& rides = proxy<LookProxy>().win;
    const auto* person = rides.empty() ? nullptr : conf().look.find(rides.front().npcid);
    // The card is for beauties: for an ordinary person nothing is filled in, but the close button
    // already works.
    if (!person || person->wfid == 0) return;
    setWifeImg(at("roleImage"), person->wfid);
    feel(at("roleImage"), "shy");
    at("nameImage").image(getWifeNameIconUrl(person->wfid));
    at("identityValText").text(person->identity);
    at("historyValText").text(person->info);
    at("charmText").text(lang("rank.mlText", conf().wife[person->wfid].wflower));
}

}  // namespace game::look
