/*
 * Shows what the popup and award proxies announce, on a group of its own in the stage's top layer:
 * questions, passing messages, rewards, miracle boards and the shields against input. The
 * constructor ties each signal to its method. Windows with buttons are built by openWindow, which
 * blocks touches behind them and moves the floating messages up, and are answered through offer,
 * which closes them and runs the choice. Rewards and miracles wait in queues; showing one also
 * sets the timer that fetches the next.
 */
#include "game/popups/popup_view.h"
#include <algorithm>
#include <array>
#include <sstream>
#include "conf/reward_kinds.h"
#include "engine/action.h"
#include "gameui/dialog.h"
#include "gameui/early_tap.h"
#include "gameui/effects.h"
#include "gameui/icons.h"
#include "gameui/pictures.h"
#include "gameui/rich_text.h"
#include "gameui/twilight.h"
#include "sornmvc/here.h"
#include "sornmvc/popup.h"
#include "sornmvc/process.h"
#include "sornmvc/stage.h"

namespace game::popups {

static constexpr Point centre{screenSize.w / 2, screenSize.h / 2};
static constexpr Point aboveWindows{0, 290};  // as seen from there

// Each call adds another group, so the caller has to keep the one it gets.
Node PopupView::layer() const { return all_.add(group()).place(0, 0); }

PopupView::PopupView() : all_(stage().top.add(group()).place(0, 0)) {
    swallow(waiting_);
    // upWaiting finds the wheel by this name.
    waiting_.visible(false).add(picture("assetsRes/res/extra/extra68.png")).place(centre.x, centre.y).name("wheel");
    swallow(ka_);
    ka_.visible(false);

    auto& popups = proxy<PopupProxy>();
    listen(popups.upTip, [&, this] { upTip(popups.tipMessage); });
    listen(popups.upPopup, [&, this] { upPopup(popups_, popups.popupMessage, popups.popupVos); });
    listen(popups.upNewPopup, [&, this] { upNewPopup(popups.newPopupMessage, popups.newPopupVos); });
    listen(popups.upWaiting, [&, this] { upWaiting(popups.isWaiting()); });
    listen(popups.upQuestion, [this] { makeWay(); });
    auto& more = proxy<GamePopupProxy>();
    listen(more.showKa, [this](double seconds) { showKa(seconds); });
    listen(more.showUrgent, [this](const auto& text, const auto& buttons) { upPopup(urgent_, text, buttons); });
    listen(more.showLeaving, [this](const auto& text, const auto& buttons) { upPopup(leaving_, text, buttons); });
    listen(more.upThingPopup, [this](const ThingSure& question) { upThingPopup(question, plain); });
    listen(more.upBlackThingPopup, [this](const ThingSure& question) { upThingPopup(question, dark); });
    listen(more.newUpThingPopup, [this](const ThingSure& question) { upThingPopup(question, light); });
    listen(more.showMiracle, [this](const auto& win) {
        // The whole batch is queued before the first board opens; the rest follow from miracleNext
        // itself.
        for (const auto& miracle : win.shenji) miracleIds_.push_back(miracle.id);
        miracleNext();
    });
    listen(proxy<AwardProxy>().floating, [this](const auto& awards) {
        awards_.insert(awards_.end(), awards.begin(), awards.end());
        // While a chain is running it picks up the new awards by itself. A second one would break
        // the spacing between them.
        if (!isPlaying_) floatNext();
    });
}

// ---- messages

bool PopupView::isAsking() const {
    // The cast gives null for a front view that is no PanelUI, and then only the window layers
    // count.
    const auto* const view = dynamic_cast<const PanelUI*>(frontView());
    if (view && view->asks()) return true;
    const auto isOpen = [](const Node& window) { return window.name() != twilight; };
    return std::ranges::any_of(std::array{popups_, urgent_, leaving_},
                               [&](const Node& layer) { return std::ranges::any_of(layer.children(), isOpen); });
}

/// Once they have made way they stay there until the last has gone, or the next would lie on them.
Node PopupView::addFloating(Point place) const {
    // The height is chosen only while the layer is empty. Its motion is stopped first, or an
    // unfinished makeWay would still carry it up.
    if (tips_.children().empty()) tips_.stopActions().place(0, isAsking() ? aboveWindows.y : 0);
    return tips_.add(group()).place(place.x, place.y);
}

void PopupView::upTip(const std::string& message) const {
    const Node box = addFloating(centre).name("message");
    build(box, layoutOf("window/window1"));
    const Node words = box.at("Text_1").text(message);
    const Node plate = box.at("plate");  // longer messages have several lines
    // The plate grows but never shrinks: words 100 high ask for 136, while a short line keeps the
    // layout's height.
    plate.size({plate.size().w, std::max(plate.size().h, words.size().h + 36)});
    // Each message removes itself after 1.5 seconds, which is also how the layer becomes empty
    // again.
    box.run(engine::inTurn({engine::wait(1), engine::fadeOut(0.5), engine::remove()}));
}

// The target is a fixed place, so a second call while the layer is up does not push it higher.
void PopupView::makeWay() const { tips_.stopActions().run(engine::moveTo(0.2, aboveWindows)); }

/// Nothing behind the window takes a touch until it has gone.
Node PopupView::openWindow(const Node& layer, std::string_view layout) const {
    // The box holds the shield and the window together. offer reaches it as the window's parent,
    // so nothing may be put between the two.
    const Node box = layer.add(group()).place(0, 0);
    swallow(box);
    const Node window = box.add(group()).place(centre.x, centre.y);
    build(window, layoutOf(layout));
    awaitNewTap();
    openDialogAction(window.opacity(1), 0.6f, 0.3);
    window.run(engine::fadeIn(0.15));
    makeWay();
    return window;
}

static void offer(const Node& window, const Node& button, const Node& label, const PopupButton& choice) {
    label.text(choice.text);
    // The action is copied into the handler because `choice` is often a temporary that ends with
    // the call. The window is sent off before the action runs, so the action may open another.
    // Without an action the button only closes.
    button.onTap([box = window.parent(), run = choice.run] {
        awaitNewTap();
        leaveWindow(box);
        if (run) run();
    });
}

/// A popup that nobody gave a button could never be closed.
static PopupButton firstOf(const Buttons& buttons) {
    return buttons.empty() ? PopupButton{lang("common.sure")} : buttons[0];
}

void PopupView::upPopup(const Node& layer, const std::string& message, const Buttons& buttons) const {
    // The dialog has room for two buttons, so further ones are not shown.
    const bool isChoice = buttons.size() > 1;
    const Node window = openWindow(layer, isChoice ? "common/dialog" : "window/window4");
    window.at("Text_1").text(message);
    offer(window, window.at("gOk/btn"), window.at("gOk/btnName"), firstOf(buttons));
    if (isChoice) offer(window, window.at("gCancel/btn"), window.at("gCancel/btnName"), buttons[1]);
}

void PopupView::upNewPopup(const std::string& message, const Buttons& buttons) const {
    const Node window = openWindow(popups_, "window/window13");
    const Node host = window.at("box3");
    const Node words = host.add(richText(formatRichText(message), {490, 0}));
    words.as<RichText>().align(engine::Align::centre).spacing(5).place(host.size().w / 2, host.size().h / 2);
    // In this layout the first choice belongs to bb2 and the second to bb1.
    const Node first = window.at("bb2"), second = window.at("bb1");
    offer(window, first.at("btn2"), first.at("t2"), firstOf(buttons));
    second.visible(buttons.size() > 1);
    // A lone button moves to x 0, the middle of the window, and keeps its height.
    if (buttons.size() > 1) offer(window, second.at("btn1"), second.at("t1"), buttons[1]);
    else first.place(0, first.place().y);
}

// ---- before an item is spent

namespace {
struct ThingForm {
    std::string_view layout, yes, no;  // the numbers of the two buttons
    float iconScale, points, width;
    Colour question, holding;
    Runs (*format)(std::string_view text, float points, Colour colour);
};
// The text becomes one run with its marks left unread. The signature matches the two formatters,
// so all three fit the table.
Runs asItStands(std::string_view text, float points, Colour colour) { return {{std::string(text), points, colour}}; }

// upThingPopup uses Form as the index, so the rows must keep the order of its values. The last row
// swaps the button numbers because its layout, window13, has the first choice on button 2.
constexpr ThingForm thingForms[] = {
    {"window/window2", "1", "2", 1, 25, 490, {44, 44, 44}, {38, 112, 48}, asItStands},
    {"window/window18", "1", "2", 0.75f, 22, 300, {200, 212, 224}, {255, 152, 124}, formatStrForChat},
    {"window/window13", "2", "1", 1, 24, 470, {44, 44, 44}, {94, 8, 8}, formatRichText}};
}  // namespace

// Splits the line at each slot and puts the holding there in its own colour: "Use <1> now" gives
// "Use ", the holding and " now". The holding is not run through the formatter. A line without a
// slot comes back as one formatted piece.
static Runs wordsOf(std::string_view line, const std::string& holding, const ThingForm& form) {
    constexpr std::string_view slot = "<1>";
    Runs runs;
    while (true) {
        const auto end = line.find(slot);
        std::ranges::copy(form.format(line.substr(0, end), form.points, form.question), std::back_inserter(runs));
        if (end == line.npos) return runs;
        runs.push_back({holding, form.points, form.holding});
        line.remove_prefix(end + slot.size());
    }
}

/// Too long for one line, it breaks where the sentence does.
static std::string inLines(std::string text, const std::string& holding, const ThingForm& form) {
    constexpr std::string_view pause = "，";
    const auto end = text.rfind(pause);
    // Built only to be measured, with the holding filled in and no width limit, so the size is
    // that of the full single line. If it is too wide, the break goes behind the last pause:
    // "A，B，C" becomes "A，B，" and "C".
    const Kept whole = engine::create(richText(wordsOf(text, holding, form)));
    if (end != text.npos && whole->size().w > form.width) text.insert(end + pause.size(), "\n");
    return text;
}

/// Line under line, around the middle of the box.
static void writeQuestion(const Node& box, const ThingSure& question, const ThingForm& form) {
    const std::string holding = lang("bag.has", question.thing.name, question.count);
    const Node lines = box.clear().visible(true).add(group());
    float height = 0;
    std::istringstream text(inLines(question.text, holding, form));
    for (std::string line; std::getline(text, line);) {
        const Node words = lines.add(richText(wordsOf(line, holding, form), {form.width, 0}));
        // Each line hangs by its upper edge below the ones before it. Two lines of 30 lie at 0 and
        // -30 and make a height of 60; in a box 100 high the group is then placed at (100 + 60) /
        // 2 = 80, so the text reaches from 80 down to 20, around the middle at 50.
        words.as<RichText>().align(engine::Align::centre).anchor(0.5f, 1).place(0, -height);
        height += words.size().h;
    }
    lines.place(box.size().w / 2, (box.size().h + height) / 2);
}

void PopupView::upThingPopup(const ThingSure& question, Form which) const {
    const ThingForm& form = thingForms[which];
    const Node window = openWindow(popups_, form.layout);
    // The icon is only to be looked at here, so its own button takes no touch.
    thingIcon(window.at("box1"), question.thing).scale(form.iconScale).at("btn").touchable(false);
    window.at("owned").visible(true);
    writeQuestion(window.at("box2"), question, form);
    const auto answer = [&](std::string_view number, const PopupButton& choice) {
        offer(window, window.find("btn" + toText(number)), window.find("t" + toText(number)), choice);
    };
    answer(form.yes, {lang("popup.yes"), question.action});
    // No action is given, so this answer only closes the window.
    answer(form.no, {lang("popup.no")});
}

// ---- without input

/// Short waits show nothing, so that the screen does not flicker.
void PopupView::upWaiting(bool on) const {
    const Node wheel = waiting_.visible(on).at("wheel").visible(false);
    // The shield is up at once, but the wheel appears only at the eleventh step. It turns by 36 on
    // every third step, so a full circle takes 30 steps. The count starts at 0 with each call.
    waiting_.onStep([wheel, steps = 0]() mutable {
        ++steps;
        if (steps > 10) wheel.visible(true);
        if (steps % 3 == 0) wheel.turn(wheel.turn() + 36);
    });
    if (!on) waiting_.onStep({});
}

void PopupView::showKa(double seconds) const {
    proxy<PopupProxy>().isLocked = true;
    // The time is counted in steps, taken as 60 a second: half a second lets 30 steps pass, and
    // the next one unlocks and hides the shield. The flag and the shield have to end together.
    ka_.visible(true).onStep([ka = ka_, left = seconds * 60]() mutable {
        if (left-- > 0) return;
        proxy<PopupProxy>().isLocked = false;
        ka.visible(false).onStep({});
    });
}

// ---- rewards

void PopupView::floatNext() {
    // The flag stays true for 0.3 seconds after the last award has started, so one that arrives in
    // that time waits its turn.
    isPlaying_ = !awards_.empty();
    if (!isPlaying_) return;
    rise(awards_.front());
    awards_.pop_front();
    timers.after(0.3, [this] { floatNext(); });
}

/// From the middle of the screen, unless the layout in front has a better place: a group "floats".
static Point riseFrom() {
    Node front;
    // The last child that is not a twilight wins, as later children lie in front.
    for (const Node& view : stage().root.children())
        if (view.name() != twilight) front = view;
    const Node place = front.find("floats");
    return place ? place.toStage({}) : centre;
}

void PopupView::rise(const Award& award) const {
    constexpr float height = 50;  // up to three float at once, this far apart
    // Only a gain needs a sign added; a negative number brings its own.
    const std::string count = (award.count > 0 ? "+" : "") + toText(award.count);
    const bool hasIcon = !award.icon.empty();
    const Node box = addFloating(isAsking() ? centre : riseFrom()).name("gain");
    const Node band = box.add(picture("assetsRes/res/common/band.png")).place(0, 0);
    const Node words = box.add(label(hasIcon ? count : award.name + "  " + count, 36, {255, 255, 255}));
    words.as<Label>().outline({{0, 0, 0}, 3}).anchor(hasIcon ? 0 : 0.5f, 0.5f).place(0, 0);
    // Beside an icon the words start at the middle and run right, while the band spreads to both
    // sides, so their width counts twice: words 80 wide need 360, but without an icon only 240.
    band.size({hasIcon ? 2 * words.size().w + 200 : words.size().w + 160, height});
    if (hasIcon) {
        const bool isThere = process().files.exists(award.icon);
        const Node icon = box.add(picture(isThere ? award.icon : std::string(defaultIcon)));
        // Whatever its size, the picture ends up 46 high; one of 92 is halved.
        icon.place(-40, 0).scale((height - 4) / icon.size().h);
    }
    getsomething();
    // Rising 110 in 0.65 seconds makes about 51 in the 0.3 seconds between two awards, just enough
    // for a band of 50. The fade runs beside it and removes the box after 0.8 seconds.
    box.run(engine::moveBy(0.65, {0, 110}));
    box.run(engine::inTurn({engine::wait(0.4), engine::fadeOut(0.4), engine::remove()}));
}

// ---- miracles

/// The next board unrolls behind the one that is still read, and comes to the front with its title.
void PopupView::miracleNext() {
    if (miracleIds_.empty()) return;
    const Id id = miracleIds_.front();
    miracleIds_.pop_front();
    const Node banner = miracles_.add(group()).place(centre.x, screenSize.h * 14 / 15).order(-1);
    build(banner, layoutOf("window/window6"));
    const Node board = banner.at("bg1"), words = banner.at("bg2"), seal = board.at("sjImg"),
               title = board.at("titleImg");
    words.opacity(0).at("Text").text(lang("popup.miracle" + toText(id)));
    title.image(getMiracleImgUrl(id)).visible(false);
    seal.visible(false);
    const auto appear = [=, this] {
        banner.order(0);
        stampAction(seal);
        // A title whose picture has not loaded stays hidden.
        if (title.as<Picture>().loaded()) stampAction(title);
        words.run(engine::together({engine::fadeIn(0.5), engine::moveBy(1.2, {0, 100})}));
        banner.run(engine::inTurn({engine::wait(1.5), engine::fadeOut(0.5), engine::remove()}));
        // The next board starts while this one still has 1.5 of its 2 seconds left, so the banner
        // outlives its own timer.
        banner.after(0.5, [this] { miracleNext(); });
    };
    // The seal, the title and the words wait until the board has reached full size. With 0.6
    // seconds to unroll and 0.5 until the next, a new board starts every 1.1 seconds.
    board.scale(0).run(engine::inTurn({ease(engine::Curve::backOut, engine::scaleTo(0.6, 1)), engine::call(appear)}));
}

}  // namespace game::popups
