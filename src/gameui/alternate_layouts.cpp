/*
 * Decides which layout file is read for a name, by the number that reviewSkin() gives. Below 1 the
 * name stays, 1 takes the first column of the table, and from 2 on the numbered column applies, in
 * a folder of that number. Whenever the table or the disk has nothing to offer, the usual layout
 * is kept. layoutOf in build.cpp sends each name through here before it looks into its store. The
 * milder texts and pictures hang on a switch of their own and not on this number.
 */
#include "gameui/alternate_layouts.h"
#include <algorithm>
#include "gameui/switches.h"
#include "sornmvc/config.h"
#include "sornmvc/process.h"
#include "sornmvc/text.h"

namespace {
struct Alternate {
    std::string_view layout, first, numbered;  // the one of set 1, and the name in the sets from 2 on
};
// Names are compared whole and with slashes, as layoutOf has already replaced the dots. An empty
// entry means that the set has no such layout: "homeUI2" changes in set 1 and stays itself in set
// 2.
constexpr Alternate alternates[] = {{"routeView", "check/routeView", "routeView"},
                                    {"sign", "check/sign", "sign"},
                                    {"homeView", "check/homeView", "homeView"},
                                    {"homeUI2", "check/homeUI2", ""},
                                    {"city/city", "check/city", ""},
                                    {"mapView", "check/mapView", ""},
                                    {"fight/fightView", "check/fightView", ""},
                                    {"propsView", "check/propsView", "propsView"},
                                    {"charge/chargeView", "check/chargeView", "chargeView"},
                                    {"charge/chargeVipItem", "check/chargeVipItem", "chargeVipItem"},
                                    {"charge/chargeItem", "check/chargeItem", "chargeItem"},
                                    {"servant/servantView", "", "servantView"},
                                    {"achievement/archiveView", "", "achieveView"},
                                    {"book/bookView", "", "bookView"},
                                    {"boss/bossReadyView", "", "bossReadyView"}};
}  // namespace

bool isNewerSkin() { return reviewSkin() > 1; }
std::string newerSkin(std::string_view layout) { return "check1/" + toText(reviewSkin()) + "/" + std::string(layout); }

std::string alternateLayout(const std::string& layout) {
    const auto* found = std::ranges::find(alternates, layout, &Alternate::layout);
    if (reviewSkin() < 1 || found == std::end(alternates)) return layout;
    const std::string_view name = isNewerSkin() ? found->numbered : found->first;
    const std::string other = isNewerSkin() ? newerSkin(name) : std::string(name);
    // Asked of the table's entry and not of the joined name, which in a numbered set is never
    // empty: it would be "check1/2/".
    if (name.empty()) return layout;
    // With set 3, "sign" becomes "check1/3/sign", provided that stu/check1/3/sign.stu exists.
    if (process().files.exists("stu/" + other + ".stu")) return other;
    sornPrint("there is no layout " + other + ", " + layout + " takes its place");
    return layout;
}

std::string milder(const std::string& name) { return isSwitchedOn("isHideForCheck") ? name + "_1" : name; }
