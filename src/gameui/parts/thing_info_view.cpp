/*
 * Fills a dialog with a thing's name, effect, source and icon; without a source another node is
 * shown instead.
 */
#include "gameui/parts/thing_info_view.h"
#include "gameui/icons.h"

ThingInfoView::ThingInfoView(const Thing& thing, std::string_view layout) : Dialog(layout) {
    at("txtPropEffect").text(thing.name);
    at("txtEffectTip").text(lang("bag.effecttip"));
    at("txtEffect").text(thing.explain);
    at("txtSourceTip").text(lang("bag.fromtip")).visible(!thing.source.empty());
    at("txtSource").text(thing.source);
    find("noSource").visible(thing.source.empty());  // packs have none
    // Here the icon is just a picture, so its button is deaf.
    thingIcon(at("iconBox"), {.icon = thing.icon}).at("btn").touchable(false);
}
