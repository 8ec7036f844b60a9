/*
 * Plays the player's finger and keyboard on buttons, check boxes, sliders and inputs, and notes
 * what their handlers are told. put() lays a control in the stage's lower left corner, so that a
 * point on the stage is the same point on the control. Fingers go through begin, move and end;
 * keys reach an input once a tap has given it the keyboard. The handlers write to calls, which
 * takeCalls() hands over and empties.
 */
#include "engine/button.h"
#include <SDL_image.h>
#include "engine/edit.h"
#include "engine/list.h"
#include "engine/pixels.h"
#include "engine/slider.h"
#include "stage.h"

namespace engine {

struct ControlTest : StageTest {
    /// Controls are 200 x 40 and stand at the stage's lower left corner.
    Node put(Make what) { return stage.add(std::move(what)).anchor(0, 0).place(0, 0).size({200, 40}); }
    void drag(Point from, Point to) {
        engine.touches.begin(from);
        engine.touches.move(to);
        engine.touches.end(to);
    }
    void tap(Point at) { drag(at, at); }
};

TEST_F(ControlTest, AButtonShrinksUnderTheFingerAndSoundsBeforeItsClick) {
    engine.touches.onClick = note("sound");
    const Node ok = put(button("", "ok")).onTap(note("ok"));
    EXPECT_EQ(ok.text(), "ok");
    const auto width = [&] { return ok.toStage({200, 0}).x - ok.toStage({0, 0}).x; };
    engine.touches.begin({100, 20});
    EXPECT_LT(width(), 200);
    engine.touches.move({100, 90});
    EXPECT_EQ(width(), 200) << "the finger has left it";
    engine.touches.move({100, 20});
    EXPECT_LT(width(), 200);
    engine.touches.end({100, 20});
    EXPECT_EQ(width(), 200);
    EXPECT_EQ(takeCalls(), "sound ok ");

    ok.as<Button>().bright(false);
    tap({100, 20});
    EXPECT_EQ(takeCalls(), "sound ok ") << "dim still clicks";
    // Without a handler the tap is silent; the group laid over the button then gets its click but
    // no sound. One comparison covers both taps.
    ok.onTap(nullptr);
    tap({100, 20});
    stage.add(group({900, 900})).onTap(note("plain"));
    tap({100, 20});
    EXPECT_EQ(takeCalls(), "plain ") << "only buttons sound, and only where a click does something";
}

TEST_F(ControlTest, ACheckBoxTellsWhatThePlayerSwitched) {
    const CheckBox box = put(checkBox("", "")).as<CheckBox>();
    box.onChange([&](bool checked) { calls += checked ? "on " : "off "; });
    box.checked(true);
    EXPECT_EQ(takeCalls(), "");
    tap({100, 20});
    tap({100, 20});
    EXPECT_EQ(takeCalls(), "off on ");
    EXPECT_TRUE(box.checked());
}

TEST_F(ControlTest, ASliderCountsFromNothingToItsMost) {
    write("knob.png", "");
    IMG_SavePNG(blank(40, 40).get(), (folder / "knob.png").c_str());
    const List rows = stage.add(list({240, 100})).anchor(0, 0).as<List>();
    for (int i = 0; i < 3; ++i) rows.append(create(group({200, 60})));
    const Slider slider =
        rows.rows()[0].add(engine::slider("", "", "knob.png")).anchor(0, 0).size({200, 40}).as<Slider>();
    slider.onMove([&](std::int64_t value) { calls += "moved" + std::to_string(value) + ' '; });
    // The rows build on each other, since the slider keeps its value: the second leaves it at 10,
    // where the knob, 40 wide, covers 180 to 220, and so the third can take hold at 210. Values
    // follow the place: 100 of 200 is 5 of 10.
    const struct {
        const char* what;
        std::int64_t most;
        Point from, to;
        const char* calls;
    } rowsOfTable[] = {
        {"a tap", 10, {100, 20}, {100, 20}, "moved5 "},
        {"along itself, and beyond its end", 10, {100, 20}, {300, 20}, "moved10 "},
        {"by the half of the knob that sticks out", 10, {210, 20}, {100, 20}, "moved5 "},
        {"the list takes a drag down", 10, {20, 20}, {20, 60}, ""},
        {"nothing to choose", 0, {100, 20}, {180, 20}, ""},
    };
    for (const auto& [what, most, from, to, expected] : rowsOfTable) {
        // A drag may have scrolled the list; it goes back to the top and has a second to come to
        // rest before the slider is touched.
        rows.to(0);
        steps(60);
        slider.range(most);
        drag(slider.toStage(from), slider.toStage(to));
        EXPECT_EQ(takeCalls(), expected) << what;
    }
    EXPECT_EQ(slider.range(7).value(9).value(), 7);
}

TEST_F(ControlTest, AnInputTakesWhatIsTyped) {
    const Edit name = put(edit({200, 40})).as<Edit>().limit(4);
    name.onEvent([&](Edit::Event event) { calls += std::string{"+.r-"[static_cast<int>(event)]} + name.text() + ' '; });
    name.text("龙");
    engine.keyboard.type("x");
    EXPECT_EQ(takeCalls(), "") << "nobody has tapped it, and code is silent";

    tap({100, 20});
    const Keyboard& keys = engine.keyboard;
    keys.compose("ni");
    EXPECT_TRUE(keys.press("Backspace")) << "the input method's";
    // Three characters fit beside 龙 under the limit of 4: the line break is dropped and 好c is cut
    // off.
    keys.type("你a\nb好c");
    EXPECT_EQ(takeCalls(), "+龙 .龙你ab ");
    // Home and Delete take 龙, Right and Backspace take 你; the second Backspace stands at the start
    // and reports nothing. End and Left then put the cursor between a and b.
    for (const char* key : {"Home", "Delete", "Right", "Backspace", "Backspace", "End", "Left"}) keys.press(key);
    keys.type("/");
    EXPECT_EQ(takeCalls(), ".你ab .ab .a/b ");

    // The filter leaves the text alone when a finger ends the typing. Return applies it, so a/b
    // becomes a before returned and ended are told.
    name.filter([](const std::string& text) { return text.substr(0, 1); });
    tap({100, 90});
    EXPECT_EQ(takeCalls(), "-a/b ") << "a finger beside it ends the typing, and the text stays";
    EXPECT_FALSE(keys.press("Return"));
    tap({100, 20});
    keys.press("Return");
    EXPECT_EQ(takeCalls(), "+a/b ra -a ");
    tap({100, 20});
    name.remove();
    EXPECT_FALSE(keys.focused());
    keys.type("gone");
}

TEST_F(ControlTest, ASelectionIsCopiedAndCutButAPasswordStays) {
    const Edit name = put(edit({200, 40})).as<Edit>();
    name.text("小满");
    tap({100, 20});
    const auto press = [&](const char* key) {
        engine.keyboard.press(key);
        return engine.system.clipboard() + "|" + name.text();
    };
    EXPECT_EQ(press("Ctrl+C"), "|小满") << "nothing is selected";
    press("Ctrl+A");
    EXPECT_EQ(press("Ctrl+C"), "小满|小满");
    EXPECT_EQ(press("Ctrl+X"), "小满|");
    EXPECT_EQ(press("Ctrl+V"), "小满|小满");
    engine.system.copy("");
    name.masked(true);
    press("Ctrl+A");
    EXPECT_EQ(press("Ctrl+X"), "|小满");
    tap({100, 90});
    tap({100, 20});
    // Coming back to a masked field, the first key replaces the old text and the second adds to
    // it.
    for (const char* key : {"a", "b"}) engine.keyboard.type(key);
    EXPECT_EQ(name.text(), "ab") << "nobody sees what he would add to";
}

TEST_F(ControlTest, AnInputMayGoInAnyOfItsEvents) {
    using Event = Edit::Event;
    // Each round removes the field within another event. Later keys then find no field, and the
    // handle must be false whichever event it was.
    for (const Event last : {Event::began, Event::changed, Event::returned, Event::ended}) {
        const Node field = put(edit({200, 40}));
        field.as<Edit>().onEvent([=](Event event) {
            if (event == last) field.remove();
        });
        tap({100, 20});
        engine.keyboard.type("a");
        engine.keyboard.press("Backspace");
        engine.keyboard.press("Return");
        EXPECT_FALSE(field);
    }
}

}  // namespace engine
