/*
 * Draws a row of tools to pick and use, the boss they are used on, and its strength in percent.
 * The tool box asks its spec for the tools anew at each drawing, use and flight and stores just
 * the chosen id, which it also writes to `kept` if there is one. Its buttons lead through the
 * checks in `use` to the spec's `play`. The boss screen owns a tool box, refills it together with
 * itself, and shows the boss once the time of its return has come.
 */
#include "gameui/parts/tool_box.h"
#include <algorithm>
#include <cmath>
#include "engine/action.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/hp_bars.h"
#include "gameui/placing.h"
#include "gameui/twilight.h"
#include "sornmvc/find.h"
#include "sornmvc/process.h"

ToolBox::ToolBox(const Site& site, std::string_view path, ToolBoxSpec spec)
    : place_(site.at(path)),
      spec_(std::move(spec)),
      chosen_(spec_.kept ? *spec_.kept : 0),
      drawing_(site, [this] { draw(); }) {
    const Node first = place_.find("useBt"), second = place_.find("useBt2").visible(spec_.uses.size() > 1);
    first.onTap([this] { use(spec_.uses.front()); });
    second.onTap([this] { use(spec_.uses.back()); });
    // With one kind of use the button moves midway: from 100 and 300 to 200.
    if (second && !second.visible()) first.place((first.place().x + second.place().x) / 2, first.place().y);
}

void ToolBox::choose(Id tool) {
    chosen_ = tool;
    if (spec_.kept) *spec_.kept = tool;
}

void ToolBox::draw() {
    const auto tools = spec_.tools();
    const auto owned = std::ranges::find_if(tools, [](const Tool& tool) { return tool.count > 0; });
    // 0 means nothing is chosen yet, so the first tool in stock is taken; a choice kept from
    // before stays.
    if (chosen_ == 0 && owned != tools.end()) choose(owned->id);
    // The layout sets the number of slots: the loop ends at the first number without a node, and
    // slots beyond the tools are hidden.
    for (std::size_t i = 0; const Node slot = place_.find("prosImg" + toText(i + 1)); ++i) {
        const bool isThere = i < tools.size();
        const Node name = place_.find("tool" + toText(i + 1)).visible(isThere);
        place_.find("select" + toText(i + 1)).visible(isThere && tools[i].id == chosen_);
        slot.visible(isThere);
        if (!isThere) continue;
        const Tool& tool = tools[i];
        name.text(tool.name);
        slot.find("icon").image(tool.picture).grey(tool.count <= 0);
        slot.find("num").text(toText(tool.count) + (tool.most > 0 ? "/" + toText(tool.most) : ""));
        slot.find("plate").visible(tool.count > 0 || spec_.showsNone);
        const auto pick = [this, id = tool.id] {
            choose(id);
            draw();
        };
        for (const Node& part : {slot, name}) part.onTap(pick);
    }
}

Node ToolBox::slotOf(Id tool) const {
    const auto tools = spec_.tools();
    const auto found = std::ranges::find(tools, tool, &Tool::id);
    return found == tools.end() ? Node() : place_.find("prosImg" + toText(found - tools.begin() + 1));
}

void ToolBox::fly(Id tool, const Node& target) const {
    using namespace engine;
    // Swelling and flying together last `flight`.
    constexpr double swelling = 0.15, flying = flight - swelling;
    const auto tools = spec_.tools();
    const Tool* flyer = findById(tools, tool);
    if (!flyer) return;
    const Node slot = slotOf(tool), air = target.parent();
    // Both ends are in the coordinates of the target's parent, to which the picture is added.
    const Point start = middleOf(slot, air);
    const Action away = together({ease(Curve::sineIn, moveTo(flying, target.place())), scaleTo(flying, 0.2f)});
    air.add(picture(flyer->picture)).place(start.x, start.y).run(inTurn({scaleTo(swelling, 1.1f), away, remove()}));
}

void ToolBox::use(int uses) const {
    if (spec_.tapped) spec_.tapped();
    const auto tools = spec_.tools();
    const Tool* tool = findById(tools, chosen_);
    if (!tool) return tip(spec_.noneTip);
    // Too small a stock stops here only if the spec has `tooFew`; otherwise `play` gets the call.
    if (tool->count < uses && spec_.tooFew) return spec_.tooFew();
    spec_.play(chosen_, uses);
}

ToolBoss::ToolBoss(const Site& site, std::string_view path, ToolBossSpec spec)
    : place_(site.at(path)),
      spec_(std::move(spec)),
      tools_({site.view, place_}, "gBack/tools", spec_.tools),
      drawing_(site, [this] { draw(); }) {
    const auto box = place_.at("boxText").visible(!spec_.still.empty()).at("CheckBox").as<CheckBox>();
    box.checked(isStill()).onChange([this](bool isTicked) { process().store.set(spec_.still, isTicked ? 1 : 0); });
}

std::string percentText(double percent) {
    // 7.256 becomes 726 hundredths and is written 7.26%.
    const auto hundredths = std::llround(std::clamp(percent, 0.0, 100.0) * 100);
    return toText(hundredths / 100) + "." + toText(hundredths / 10 % 10) + toText(hundredths % 10) + "%";
}

bool ToolBoss::isStill() const { return !spec_.still.empty() && process().store.flag(spec_.still); }

void ToolBoss::hold(bool isHeld) {
    // Set before the refill, for `draw` returns at once while this is true.
    isHeld_ = isHeld;
    if (isHeld) showStrength(0);
    else refill();
}

void ToolBoss::refill() const {
    tools_.refill();
    drawing_();
}

void ToolBoss::draw() {
    if (isHeld_) return;
    const bool isHere = secondsLeft(spec_.back(), proxy<ServerClock>().second, 0) == 0;
    const Node here = place_.at("gBack"), boss = here.at("bossPnl");
    if (isHere && !here.visible()) boss.stopActions().scale(boss.laidOut().scale.x);  // it may have fled by shrinking
    showSoftly(here, isHere);
    place_.at("timeImg").visible(!isHere);
    countDown(place_.at("timeImg/cdTime"), {.end = spec_.back, .over = ""});
    showStrength(std::clamp(spec_.percent(), 0.0, 100.0));
}

void ToolBoss::showStrength(double left) {
    const Node here = place_.at("gBack");
    // The first call sets the bar; from the second on the change is shown as a hit.
    if (std::exchange(isDrawn_, true)) hitHp(here.at("hp"), left);
    else showHp(here.at("hp"), left);
    here.at("hpTxt").text(percentText(left));
}
