/*
 * Turns a spec into a button that can be pressed until `done` holds, and a result into a popup
 * with a figure and its reward. The visibility of the reward node is the popup's whole state:
 * hidden until the first touch, and once it is visible the next touch closes.
 */
#include "gameui/parts/worship.h"
#include "engine/action.h"
#include "gameui/colours.h"
#include "gameui/dress.h"
#include "gameui/early_tap.h"
#include "gameui/effects.h"
#include "gameui/keys.h"
#include "gameui/pictures.h"

// The members are initialised in the order of their declaration: `button_` reads `spec.worship`
// before the spec is moved away, and `drawing_` comes last because its function reads both others.
WorshipButton::WorshipButton(const Site& site, std::string_view path, WorshipSpec spec)
    : button_(site.at(path).onTap(spec.worship)), spec_(std::move(spec)), drawing_(site, [this] {
          const bool isDone = spec_.done();
          buttonClickEnabled(button_.text(lang(isDone ? "rank.has_mobai" : "rank.no_mobai")), !isDone);
      }) {}

WorshipPopup::WorshipPopup(const WorshipResult& result) : PanelUI(result.layout, dimmed) {
    const Node person = at("bigPanel"), reward = at("goldImg").visible(false);
    if (result.servant != 0) setServantImg(person.at("roleImg"), result.servant, result.dress);
    else getRoleImg(person.at("surfacePanel"), result.who);
    person.at("txtName").text(result.name);
    person.at("office").text(result.office);
    const bool showsRank = result.office.empty() && result.servant == 0;
    person.at("chImage").visible(showsRank).image(getOfficeName1IconUrl(std::max<Id>(1, result.who.level)));
    if (!result.words.empty()) greet(person.at("roleImg"));
    person.at("Image_11").visible(!result.words.empty()).find("text").text(result.words);
    person.opacity(0).run(engine::fadeIn(1));
    repeatRotateCircle(person.at("rays"));

    if (!result.icon.empty()) reward.image(result.icon);
    // It keeps its own copies, since steps may come after `result` is gone. A 0 leaves the text as
    // it was.
    const auto showAmount = [count = reward.at("goldCnt"), amount = result.amount] {
        if (const std::int64_t number = amount ? amount() : 0; number != 0) count.text("+" + toText(number));
    };
    on("HIT", [this, reward, showAmount] {
        if (reward.visible()) return close();
        awaitNewTap();
        floatAwards();
        showAmount();
        reward.visible(true).onStep(showAmount);
    });
}
