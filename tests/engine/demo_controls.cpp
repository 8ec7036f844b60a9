/*
 * Builds the demo pages for controls, lists, easings, animations and touches. A page function sets
 * up its nodes and returns at once; what happens later comes from handlers, timers and actions
 * left on the nodes. These outlive the function, so they capture nodes and counters by value,
 * never by reference. Where a page reports events, they go through a Journal, whose copies write
 * to the same label. controlPages ties the functions to the names that main looks for.
 */
#include "demo.h"
#include "engine/action.h"
#include "engine/animation.h"
#include "engine/bar.h"
#include "engine/button.h"
#include "engine/list.h"
#include "engine/pages.h"
#include "engine/scroll.h"
#include "engine/slider.h"

using namespace engine;

static constexpr Colour ink{58, 30, 20}, cream{255, 240, 210};

static void caption(const Node& box, std::string_view words, float x, float y) {
    box.add(label(words, 18, {120, 84, 58})).place(x, y);
}

static Button redButton(const Node& box, const char* title, float x, float y) {
    const Button made = box.add(button("red.png", title)).place(x, y).as<Button>();
    made.title().fontSize(26).colour(cream);
    return made;
}

/// The last lines of what happens on a page.
class Journal {
public:
    // The text keeps a margin of 24 at the sides and 20 above and below, taken from the box's
    // size, so the box must have its size before.
    Journal(const Node& box, int lines) : lines_(static_cast<std::size_t>(lines)) {
        const Size size = box.size();
        text_ = box.add(label("", 20, ink)).anchor(0, 0).place(24, 20).as<Label>();
        text_.as<Label>().wrap({size.w - 48, size.h - 40}).align(Align::left, Align::top);
    }
    // Puts the newest line on top and cuts the rest. It is const because handlers call it on the
    // copy they hold, and the words live in the label, not in the Journal.
    void operator()(const std::string& line) const {
        std::string words = line + '\n' + text_.text();
        std::size_t end = 0;
        // Moves end to the line break after the last line to keep. With two lines and "c\nb\na" it
        // goes to 1, then to 3, which leaves "c\nb". With fewer lines it ends as npos, and substr
        // keeps everything.
        for (std::size_t i = 0; i < lines_ && end != std::string::npos; ++i) end = words.find('\n', end + 1);
        text_.text(words.substr(0, end));
    }

private:
    std::size_t lines_;
    Node text_;
};

// ---- controls

static void controls(const Node& stage) {
    const Node buttons = plate(stage, "按钮", {20, 1010, 710, 190});
    int taps = 0;
    const Node counter = redButton(buttons, "点我", 95, 110);
    // The count lives in the handler's own copy of taps, which mutable lets it change; the
    // variable outside stays 0.
    counter.onTap([counter, taps]() mutable { counter.text("第" + std::to_string(++taps) + "次"); });
    redButton(buttons, "换图", 268, 110).images("red.png", "dark.png").highlight(true);
    redButton(buttons, "暗", 441, 110).bright(false);
    redButton(buttons, "穿过", 614, 110).touchable(false);
    const char* const names[] = {"缩小", "常亮", "暗而可点", "不接触摸"};
    // The same spacing as the buttons above: 95, 268, 441 and 614.
    for (int i = 0; i < 4; ++i) caption(buttons, names[i], 95 + 173 * static_cast<float>(i), 40);

    const Node choices = plate(stage, "勾选与滑块", {20, 780, 710, 170});
    const Node said = choices.add(label("", 22, ink)).place(355, 35);
    choices.add(checkBox("box.png", "tick.png")).place(60, 100).as<CheckBox>().checked(true).onChange([said](bool on) {
        said.text(on ? "勾上了" : "去掉了");
    });
    choices.add(checkBox("box.png", "tick.png")).place(130, 100);
    // Starts with the slider's first value, since the handler writes here when the knob is moved.
    const Node number = choices.add(label("30", 28, ink)).place(630, 100);
    const Node slide = choices.add(slider("track.png", "fill.png", "knob.png")).size({300, 24}).place(400, 100);
    slide.as<Slider>().range(100).value(30).onMove([number](auto value) { number.text(std::to_string(value)); });

    const Node bars = plate(stage, "进度", {20, 530, 710, 190});
    using Way = Bar::Way;
    float y = 125;
    for (const Way way : {Way::right, Way::left}) {
        bars.add(bar("fill.png")).place(190, y).as<Bar>().way(way).percent(65);
        y -= 60;
    }
    float x = 420;
    for (const Way way : {Way::up, Way::down, Way::round}) {
        // A dim coin under the bar, at the same place, shows what is still to be filled. It is
        // added first so that it lies beneath.
        bars.add(picture("coin.png")).place(x, 95).opacity(70);
        const Node coin = bars.add(bar("coin.png")).place(x, 95).as<Bar>().way(way).percent(0);
        // Half a percent a step is 30 percent a second. The remainder turns 110 into 0, so the
        // coin rests full for a moment; for this percent() must give back values above 100.
        coin.onStep([coin] { coin.as<Bar>().percent(std::fmod(coin.as<Bar>().percent() + 0.5, 110)); });
        x += 110;
    }

    const Node inputs = plate(stage, "输入", {20, 210, 710, 260});
    // Sets what the three fields share and returns the field, so that the calls below add what
    // differs.
    const auto field = [&](const char* hint, float up) {
        return inputs.add(edit({420, 56}, "field.png"))
            .place(355, up)
            .as<Edit>()
            .placeholder(hint, {160, 130, 100})
            .style(26, ink);
    };
    field("输入名字，最多八个字", 210).limit(8);
    field("密码", 130).masked(true).text("secret");
    field("", 50).text("已经写好的字");
}

// ---- lists

static Kept row(int number, float height) {
    // The row has no parent yet. It goes back as Kept, for a list to take in with append or
    // insert.
    Kept made = create(picture("paper.png"));
    made->as<Picture>().slices({20, 20, 20, 20}).size({310, height});
    made->add(label("第 " + std::to_string(number) + " 行", 24, ink)).place(155, height / 2);
    return made;
}

static void lists(const Node& stage) {
    const Node left = plate(stage, "列表里的列表", {20, 460, 340, 740});
    const List outer = left.add(list({316, 700}, Way::down, 8)).place(170, 370).as<List>();
    outer.append(row(1, 80));
    const List inner = outer.append(create(list({310, 200}, Way::down, 4))).as<List>();
    // Nine rows of 60 are far more than the 200 this list shows, so it scrolls inside the outer
    // one, which scrolls the same way.
    for (int i = 1; i <= 9; ++i) inner.append(row(100 + i, 60));
    const List strip = outer.append(create(list({310, 100}, Way::across, 8))).as<List>();
    for (int i = 0; i < 9; ++i) strip.add(picture("coin.png"));
    // Heights go round 100, 60, 80, so that the list has to place rows of unequal size.
    for (int i = 2; i <= 20; ++i) outer.append(row(i, 60 + 20 * static_cast<float>(i % 3)));
    outer.to(300, 1.5);
    strip.toEnd(3);

    const Node right = plate(stage, "上面来新行，看到的不动", {390, 460, 340, 740});
    const List chat = right.add(list({316, 700}, Way::down, 8)).place(170, 370).as<List>();
    for (int i = 1; i <= 12; ++i) chat.append(row(i, 70));
    chat.toEnd();
    int next = 0;
    chat.every(0.5, [chat, next]() mutable {
        // Adds rows 0 down to -19 at the top, twenty in all, one every half second. After that the
        // timer goes on and adds nothing.
        if (next > -20) chat.insert(0, row(next--, 70));
    });

    const Node below = plate(stage, "翻页", {20, 120, 710, 280});
    const Pages book = below.add(pages({680, 250})).place(355, 140).as<Pages>();
    for (const char* words : {"一", "二", "三"}) {
        Kept page = create(group({680, 250}));
        page->add(picture("scene.png")).place(340, 125);
        page->add(label(words, 80, cream)).place(340, 125);
        // The page is handed over, so it must be filled before this line.
        book.addPage(std::move(page));
    }
    // The 3 is the number of words above; after the last page comes the first.
    book.every(1.2, [book] { book.toPage((book.page() + 1) % 3); });
}

// ---- movements

static void easings(const Node& stage) {
    // A new move for each row, one second and 440 to the right, so that the rows differ in their
    // curve alone.
    const auto go = [] { return moveBy(1, {440, 0}); };
    const std::pair<const char*, Action> rows[] = {
        {"匀速", go()},
        {"sineIn", ease(Curve::sineIn, go())},
        {"sineOut", ease(Curve::sineOut, go())},
        {"sineInOut", ease(Curve::sineInOut, go())},
        {"backIn", ease(Curve::backIn, go())},
        {"backOut", ease(Curve::backOut, go())},
        {"backInOut", ease(Curve::backInOut, go())},
        {"elasticIn", ease(Curve::elasticIn, go())},
        {"elasticOut", ease(Curve::elasticOut, go())},
        {"elasticInOut", ease(Curve::elasticInOut, go())},
        {"in 2.5", easeIn(2.5f, go())},
        {"out 2.5", easeOut(2.5f, go())},
        {"inOut 2.5", easeInOut(2.5f, go())},
        {"曲线", moveAlong(1, {0, 50}, {440, 50}, {440, 0})},
    };
    const Node box = plate(stage, "同时出发，一秒到达", {20, 110, 710, 1090});
    // Fourteen rows 77 apart: the last one stands at 1045 - 13 * 77 = 44, still on the plate.
    float y = 1045;
    for (const auto& [name, action] : rows) {
        box.add(label(name, 20, ink)).anchor(0, 0.5f).place(20, y);
        // The line is 440 wide around 420, from 200 to 640: just the way of the coin's middle.
        box.add(panel({440, 2}, {200, 170, 130})).place(420, y);
        // A round lasts two seconds. The moves are relative, so without placeAt each round would
        // begin where the last one ended and the coin would leave the plate.
        box.add(picture("coin.png"))
            .size({44, 44})
            .place(200, y)
            .run(forever(inTurn({action, wait(0.5), placeAt({200, y}), wait(0.5)})));
        y -= 77;
    }
}

static void animations(const Node& stage) {
    const Node box = plate(stage, "动画与它的事件", {20, 640, 710, 560});
    const Journal journal(plate(stage, "事件", {20, 110, 710, 460}), 16);
    // Makes a handler that writes under the given name. It keeps the pointer, not the text, which
    // is why literals are passed.
    const auto tell = [journal](const char* name) {
        return [=](const Animation::Event& event) {
            // Indexed by the event's kind, so the texts must stay in the order of that enum.
            const char* const kinds[] = {"开始 ", "结束 ", "标记 "};
            journal(std::string(name) + "：" + kinds[static_cast<int>(event.kind)] + event.movement + " " + event.mark);
        };
    };
    const Animation ring = box.add(animation("demo")).place(190, 340).as<Animation>();
    ring.play().onEvent(tell("环"));
    const Animation hit = box.add(animation("demo")).place(520, 340).as<Animation>();
    hit.play("hit", Animation::Times::forever).speed(0.5f).onEvent(tell("击"));
    // The name ties this label to the part called title in demo.anim, which the next animation
    // plays.
    box.add(label("时间轴移动这行字", 30, ink)).name("title").place(355, 80);
    box.add(animation("demo")).as<Animation>().play("title");
    // No file of this name is painted. The journal shows which events come all the same.
    box.add(animation("missing")).as<Animation>().play("win", Animation::Times::once).onEvent(tell("没有文件"));
}

// ---- touches

/// A finger that moves by itself, so that a picture of the page shows something.
static Action finger(std::vector<Point> way) {
    // The way needs at least one point, as front and back are taken unasked. The points are copied
    // into the actions, which run long after this returns.
    const Point start = way.front(), end = way.back();
    std::vector<Action> steps{call([start] { theEngine().touches.begin(start); })};
    // The first point is sent as a move too, right after the touch begins. Two points take 0.1
    // seconds, and two equal ones make a tap.
    for (const Point& place : way) {
        steps.push_back(call([place] { theEngine().touches.move(place); }));
        steps.push_back(wait(0.05));
    }
    steps.push_back(call([end] { theEngine().touches.end(end); }));
    return inTurn(std::move(steps));
}

static void touches(const Node& stage) {
    const Node box = plate(stage, "谁听到手指", {20, 760, 710, 440});
    const Journal journal(plate(stage, "记录", {20, 110, 710, 590}), 21);
    const auto phase = [](Touch::Phase now) {
        // In the order of Touch::Phase, like the other lists of names here that are indexed by an
        // enum.
        return std::array{"按下", "移动", "抬起", "取消"}[static_cast<int>(now)];
    };
    // Answers share, so that the listener hears the touch without taking it from the others. Moves
    // are left out, or they would push the rest out of the 21 lines.
    box.add(group()).order(1).onAnyTouch([=](const Touch& touch) {
        if (touch.phase != Touch::Phase::moved) journal(std::string("旁听者：") + phase(touch.phase));
        return Answer::share;
    });
    const Scroll area = box.add(scroll({310, 380})).place(180, 220).as<Scroll>().contentSize({310, 700});
    area.onScroll([=](Scroll::Event event) {
        const char* const names[] = {"", "到顶", "到底", "拉过顶", "拉过底", "停下"};
        if (event != Scroll::Event::moved) journal(std::string("列表：") + names[static_cast<int>(event)]);
    });
    for (int i = 0; i < 8; ++i) {
        const std::string name = "钮" + std::to_string(i + 1);
        // The eight buttons stand from 650 down to 55 in a content 700 high, of which 380 show. A
        // drag that begins on a button therefore meets both the button and the list.
        redButton(area, name.c_str(), 155, 650 - 85 * static_cast<float>(i))
            .onTouch([=](const Touch& touch) {
                if (touch.phase != Touch::Phase::moved) journal(name + "：" + phase(touch.phase));
            })
            .onTap([=] { journal(name + "：点击"); });
    }
    const Node turned = box.add(button("jade.png", "转过的")).place(530, 220).turn(30).scale(1.3f);
    turned.onTap([=] { journal("转过的按钮：点击"); });
    // Points are given in the node's own measure and turned into stage points, so the tap meets
    // the button although it is turned and scaled. This has to come after both are placed.
    const Point at = turned.toStage({20, 20}), first = area.toStage({150, 330});
    // A tap on the turned button, then a drag of 120 upwards in the list and a second of rest. The
    // last tap goes to the same place on the stage, so it meets whatever the list has moved there.
    stage.run(inTurn({finger({at, at}), finger({first, first + Point{0, 20}, first + Point{0, 120}}), wait(1),
                      finger({first, first})}));
}

std::vector<Page> controlPages() {
    return {{"controls", "控件", controls},
            {"lists", "列表与翻页", lists},
            {"easings", "缓动", easings},
            {"animations", "动画", animations},
            {"touches", "触摸", touches}};
}
