/*
 * Builds the demo pages that show how things look: pictures, clips and masks, plain texts and rich
 * texts. They set variants side by side on plates, mostly with a caption under them, so that a
 * mistake in drawing shows by comparison. Nothing here handles touches or runs timers; a page is
 * complete once its function returns. lookPages ties the functions to the names that main looks
 * for.
 */
#include "demo.h"

using namespace engine;

static constexpr Colour ink{58, 30, 20};

static void caption(const Node& box, const char* words, float x, float y) {
    box.add(label(words, 18, {120, 84, 58})).place(x, y);
}

static void pictures(const Node& stage) {
    const Node sizes = plate(stage, "大小", {20, 900, 710, 300});
    sizes.add(picture("coin.png")).place(80, 170);
    caption(sizes, "原大", 80, 90);
    sizes.add(picture("coin.png")).size({48, 48}).place(180, 170);
    caption(sizes, "缩小", 180, 90);
    // The same picture at the same size as the next one, but without slices, so the rim is
    // stretched along with the rest.
    sizes.add(picture("red.png")).size({200, 110}).place(320, 170);
    caption(sizes, "拉伸", 320, 90);
    sizes.add(picture("red.png")).as<Picture>().slices({16, 16, 16, 16}).size({200, 110}).place(550, 170);
    caption(sizes, "九宫格", 550, 90);
    // Smaller than its borders, which need 16 + 16 = 32 both ways, to show what slices do without
    // room for them.
    sizes.add(picture("red.png")).as<Picture>().slices({16, 16, 16, 16}).size({24, 20}).place(680, 170);

    const Node looks = plate(stage, "颜色", {20, 560, 710, 300});
    // Captions and places a picture, then returns it, so that a call differs from its neighbours
    // by one effect.
    const auto scene = [&](float x, const char* words) {
        caption(looks, words, x, 60);
        return looks.add(picture("scene.png")).size({150, 160}).place(x, 160);
    };
    scene(95, "原色");
    scene(265, "灰").grey(true);
    scene(440, "染色").tint(255, 140, 140);
    scene(615, "模糊").as<Picture>().blurred(true);

    const Node turns = plate(stage, "转动", {20, 220, 710, 300});
    turns.add(picture("scene.png")).size({150, 100}).place(110, 160).turn(20);
    turns.add(picture("scene.png")).size({150, 100}).place(290, 160).mirror(true);
    // Half the width at full height: 150 × 100 appears as 75 × 100.
    turns.add(picture("scene.png")).size({150, 100}).place(460, 160).scale(0.5f, 1);
    turns.add(picture("coin.png")).place(620, 160).opacity(100);
    caption(turns, "转 20°", 110, 60);
    caption(turns, "镜像", 290, 60);
    caption(turns, "半宽", 460, 60);
    caption(turns, "透明", 620, 60);
    // No picture of this name is painted; the page shows what stands in such a place.
    stage.add(picture("missing.png")).place(375, 120);
}

static void masks(const Node& stage) {
    const auto scene = [](const Node& in, Point place) { return in.add(picture("scene.png")).place(place.x, place.y); };
    const Node clips = plate(stage, "裁剪", {20, 880, 710, 320});
    // The scene, 375 × 240, is larger than this window of 200 × 140, so there is something to cut
    // on every side.
    const Node window = clips.add(group({200, 140})).place(180, 170).clip(true);
    scene(window, {100, 70});
    const Node turned = clips.add(group({200, 140})).place(510, 170).turn(25).clip(true);
    // Turned back by the same angle: the picture stands upright and just the edge of the clip is
    // slanted.
    scene(turned, {100, 70}).turn(-25);
    caption(clips, "矩形", 180, 50);
    caption(clips, "转过的矩形", 510, 50);

    const Node shapes = plate(stage, "遮罩", {20, 500, 710, 340});
    for (const bool outside : {false, true}) {
        const Node box = shapes.add(group({300, 240})).place(outside ? 530 : 180, 180);
        const Node shape = box.add(picture("moon.png")).place(150, 130);
        // The picture gets a group of its own, so it is masked by a shape that is not its sibling.
        // The group is not moved, so {150, 130} means the same point for both.
        scene(box.add(group()), {150, 130}).size({300, 200}).mask(shape, outside);
        caption(shapes, outside ? "之外" : "之内", outside ? 530 : 180, 30);
    }

    const Node both = plate(stage, "转过的遮罩在转过的裁剪里", {20, 120, 710, 340});
    // The clip is turned by -15 and the mask within it by 45, so on the stage the mask stands at
    // 30. Both have to hold for the scene at once.
    const Node wheel = both.add(group({300, 200})).place(355, 180).turn(-15).clip(true);
    const Node shape = wheel.add(panel({150, 150}, {})).place(150, 100).turn(45);
    scene(wheel, {150, 100}).mask(shape);
    // Not masked, but 96 wide with its middle 10 from the corner's edges, so the clip alone cuts
    // it.
    wheel.add(picture("coin.png")).place(290, 190);
}

static void texts(const Node& stage) {
    const Node sizes = plate(stage, "字号与描边", {20, 860, 710, 340});
    float y = 290;
    for (const float points : {16.0f, 20.0f, 24.0f, 30.0f, 36.0f}) {
        sizes.add(label("官居一品 Lv.12 银两 3,500", points, ink)).anchor(0, 0.5f).place(24, y);
        // Larger texts leave more room below: 16 points move the next line down by 35.6, 30 points
        // by 51.
        y -= points * 1.1f + 18;
    }
    Node(sizes.add(label("加官进爵", 48, {255, 236, 170})))
        .as<Label>()
        .outline({{120, 30, 20, 255}, 3})
        .place(590, 220);
    // The style comes from the table that main gives the engine.
    sizes.add(label("+1288", 44)).as<Label>().font("gold").place(590, 130);
    sizes.add(label("完成", 24, {255, 255, 255})).as<Label>().outline({{40, 90, 60, 255}, 1.5f}).place(590, 60);

    // Chinese without spaces around English with them, so that lines have to break in both ways.
    const char* const story =
        "臣闻地广者粟多，国大者人众，兵强则士勇。The quick official climbs nine ranks before noon, "
        "是以泰山不让土壤，故能成其大。";
    const Node boxes = plate(stage, "换行与对齐", {20, 440, 710, 380});
    float x = 20;
    for (const Align across : {Align::left, Align::centre, Align::right}) {
        // The panel has the size and place of the box the text is wrapped in, so a text that runs
        // over its edge is seen.
        boxes.add(panel({210, 320}, {255, 255, 255, 120})).anchor(0, 0).place(x, 16);
        boxes.add(label(story, 20, ink)).as<Label>().wrap({210, 320}).align(across, across).anchor(0, 0).place(x, 16);
        x += 230;
    }
    const Node turned = plate(stage, "转动与缩放", {20, 100, 710, 300});
    turned.add(label("龙飞凤舞", 40, ink)).place(140, 150).turn(-20);
    // 20 points at twice the scale take up as much as the 40 points beside it, which shows whether
    // scaled letters stay sharp.
    turned.add(label("龙飞凤舞", 20, ink)).place(370, 150).scale(2);
    turned.add(label("龙飞凤舞", 40, ink)).place(590, 150).scale(0.6f, 1.2f);
}

static void richTexts(const Node& stage) {
    const Node runs = plate(stage, "一段一段", {20, 880, 710, 320});
    // The picture is a run among the others and flows with the words. The block hangs from its
    // upper left corner, so more lines grow downwards.
    runs.add(richText({{.text = "吏部尚书", .points = 30, .colour = {160, 40, 30}},
                       {.text = " 击败了 ", .points = 24, .colour = ink},
                       {.text = "户部侍郎", .points = 30, .colour = {40, 100, 70}},
                       {.text = "，夺得银两 ", .points = 24, .colour = ink},
                       {.text = "", .picture = "coin.png", .scale = 0.4f},
                       {.text = " 12,800，声望大振，名列本次殿试第三。\n", .points = 24, .colour = ink},
                       {.text = "点此复仇", .points = 24, .colour = {30, 90, 160}}},
                      {660, 0}))
        .anchor(0, 1)
        .place(24, 296);

    const Node marked = plate(stage, "标记文字", {20, 500, 710, 340});
    const auto add = [&](std::string_view text, float y) {
        // Begins without runs; the markup brings them. The style set before it gives the size and
        // colour for text whose tags name none.
        return RichText(marked.add(richText({}, {660, 0})).anchor(0, 1).place(24, y)).style(24, ink).markup(text);
    };
    add("<div>恭喜</div><div fontcolor=#C02020 fontsize=34>李大人</div><div>迎娶佳人</div><img src=coin.png scale=0.5 "
        "/>",
        316);
    // Markup with faults in it: a tag left open, one of another kind, a bare < and &, and a
    // picture that is not painted.
    add("未关的 <div fontcolor=#208040>标记与 <b>别的</b> 标记 1 < 2 & <img src=none.png />", 240);

    const Node bubble = plate(stage, "气泡随文字", {20, 120, 710, 340});
    float y = 250;
    for (const char* words : {"在吗？", "今晚的宴会，大人可愿赏光？府中新得了两坛三十年的女儿红，正等知音。"}) {
        // Built just to be measured and never put on the stage. The width, the font size and the
        // spacing must match those of the text added below, or the bubble will not fit.
        const Kept text = create(richText({{.text = words, .points = 22, .colour = ink}}, {390, 0}));
        const Size size = text->as<RichText>().spacing(5).textSize();
        const Node box = bubble.add(picture("box.png")).as<Picture>().slices({16, 16, 16, 16});
        // Margins of 25 at the sides and 20 above and below. A text of 200 × 30 gets a box of 250
        // × 70, and its middle goes to 125, 35.
        box.size({size.w + 50, size.h + 40}).anchor(0, 0.5f).place(40, y);
        box.add(richText({{.text = words, .points = 22, .colour = ink}}, {390, 0}))
            .as<RichText>()
            .spacing(5)
            .place(size.w / 2 + 25, size.h / 2 + 20);
        y -= 140;
    }
}

// The first of these names is the page main shows when none is asked for.
std::vector<Page> lookPages() {
    return {{"pictures", "图片", pictures},
            {"masks", "裁剪与遮罩", masks},
            {"texts", "文字", texts},
            {"rich", "图文", richTexts}};
}
