// What people hold and carry, and the hands that do it. In the picture of 400 x 600 that robes are drawn in.
#include <set>
#include "palette.h"
#include "person.h"
#include "symbol.h"

namespace art {

using namespace palette;

namespace {

// Decides where the arms rest and draws what people hold, shoulder or carry on their backs,
// mirrored where needed about axis, the middle of the picture. drawHeld shows one thing at most:
// what both hands hold, else a rod, else the tool that toolOf finds. armOf goes by the same
// fields, so that the hands lie where those things are drawn. Fans, flowers, tools and weapons are
// written around a hand at (0, 0) and moved to the fist by drawHeld; baskets and pole have fixed
// places in the picture.
constexpr double axis = 200;

void featherFan(Canvas& canvas, const Person& who) {
    canvas.draw(rect({-3, -46, 6, 60}, 2), {wood.light(0.2), wood}, 1);
    // One feather standing on its quill at (0, 0), so that it can be turned about that point.
    const auto feather = [&] {
        canvas.draw(path("M0 0 C-13 -24 -13 -56 0 -76 C13 -56 13 -24 0 0 Z"), {snow, rgb(0xd9d4cc)}, 1);
        canvas.line(path("M0 -6 V-62"), stone.fade(0.7), 1);
        canvas.fill(path("M-7 -56 Q0 -80 7 -56 Q0 -66 -7 -56 Z"), who.robe.dark(0.3));
    };
    // Seven feathers, from -51 to 51 in steps of 17, all from one point above the hand; the gold
    // boss then covers their quills.
    for (int i = -3; i <= 3; ++i) canvas.at({0, -40}, 1, feather, i * 17.0);
    canvas.draw(circle({0, -40}, 8), {goldLight, goldDeep}, 1);
}

/// Shaped like a leaf: a round one would pass for a clock.
void silkFan(Canvas& canvas, const Person& who) {
    canvas.draw(rect({-2.5, -44, 5, 62}, 2), {wood.light(0.2), wood}, 1);
    const Shape silk = path(
        "M0 -40 C-20 -40 -40 -62 -40 -86 C-40 -108 -16 -118 0 -109 C16 -118 40 -108 40 -86 "
        "C40 -62 20 -40 0 -40 Z");
    canvas.draw(silk, {snow, who.lining.light(0.3)}, 1.2);
    canvas.line(silk, goldDeep, 2.4);
    canvas.fill(path("M-8 -70 Q-26 -66 -31 -82 Q-16 -86 -8 -70 Z M2 -68 Q8 -52 22 -62 Q16 -74 2 -68 Z"), leaf);
    // Only the first entry names its type, and the list takes its type from it; the others are
    // converted. A new first entry has to be spelled out too.
    for (const auto& [at, size] : {std::pair{Point{-6, -79}, 15.0}, {{18, -93}, 10.0}}) {
        canvas.draw(petals(at, 5, size * 0.55, size), {rose.light(0.4), rose}, 0.7);
        canvas.fill(circle(at, size * 0.22), gold);
    }
    canvas.draw(path("M-10 -41 Q0 -58 10 -41 Q0 -36 -10 -41 Z"), {goldLight, goldDeep}, 0.8);
}

void scroll(Canvas& canvas, const Person&) {
    canvas.draw(rect({-11, -58, 22, 76}, 3), {paper, parchment, Fill::across}, 1.3);
    canvas.draw(rect({-12.5, -30, 25, 9}, 1), {lacquer, lacquerDeep}, 1);
    // The knob ends at -58, just where the roll begins.
    canvas.draw(rect({-5, -67, 10, 9}, 2), {wood.light(0.3), woodDeep}, 1);
}

void peony(Canvas& canvas, const Person&) {
    canvas.line(path("M0 14 Q-4 -20 0 -46"), leafDeep, 3.4);
    canvas.draw(path("M-1 -14 Q-24 -16 -28 -32 Q-8 -34 -1 -14 Z M1 -24 Q20 -24 26 -42 Q8 -44 1 -24 Z"),
                {leaf.light(0.2), leaf}, 1);
    // From the widest ring to the narrowest, as each is painted over the middle of the one before.
    // The widest also hides the top of the stalk.
    for (const auto& [outer, colour] : {std::pair{23.0, rose.light(0.25)}, {16.0, rose}, {9.0, rose.dark(0.15)}})
        canvas.draw(petals({0, -58}, 7, outer * 0.7, outer, outer), {colour.light(0.35), colour}, 0.9);
    canvas.fill(circle({0, -58}, 3), gold);
}

constexpr Colour blade = rgb(0xe8eef2), bladeDeep = rgb(0x8b98a4);

// Tools and weapons stand upright in a hand at (0, 0).

void shaft(Canvas& canvas, double from, double to) {
    // The lighter stroke is 3 narrower, which leaves a dark edge of 1.5 on each side. from is the
    // lower end, to the upper one, above the hand and so negative.
    canvas.line(Shape().move({0, from}).line({0, to}), woodDeep, 8);
    canvas.line(Shape().move({0, from}).line({0, to}), wood.light(0.25), 5);
}

void halberd(Canvas& canvas, const Person&) {
    shaft(canvas, 290, -196);
    canvas.draw(
        path("M0 -268 C-8 -248 -8 -228 -5 -208 L5 -208 C11 -228 9 -248 0 -268 Z M6 -236 C26 -248 34 -222 24 -198 "
             "C19 -212 14 -218 6 -218 Z"),
        {blade, bladeDeep}, 1.5);
    // The collar spans -208 to -178 and covers both the foot of the blade and the end of the shaft
    // at -196.
    canvas.draw(path("M-7 -208 H7 L12 -178 Q0 -188 -12 -178 Z"), {lacquer, lacquerDeep}, 1.2);
}

void sabre(Canvas& canvas, const Person& who) {
    canvas.draw(path("M-7 -20 C-8 -80 -12 -130 4 -196 C28 -160 26 -80 9 -20 Z"), {blade, bladeDeep, Fill::across}, 1.8);
    canvas.line(path("M0 -24 C0 -80 -2 -130 6 -176"), rgb(0xffffff, 0.8), 2);
    // The guard covers the foot of the blade at -20. The grip runs from -16 to 26, around the hand
    // at 0.
    canvas.draw(rect({-17, -23, 34, 8}, 3), {goldLight, goldDeep}, 1.4);
    canvas.draw(rect({-5, -16, 10, 42}, 3), {wood.light(0.1), woodDeep}, 1.3);
    canvas.draw(path("M-3 26 Q-16 40 -8 60 L0 50 L6 62 Q14 40 3 26 Z"), {who.trim.light(0.1), who.trim.dark(0.2)}, 1.2);
}

void axe(Canvas& canvas, const Person&) {
    shaft(canvas, 70, -150);
    canvas.draw(path("M-6 -142 L6 -142 C20 -146 34 -160 42 -172 C54 -140 54 -108 40 -78 C32 -92 20 -104 6 -106 H-6 Z"),
                {blade, bladeDeep}, 1.7);
    canvas.line(path("M43 -164 Q52 -126 41 -88"), rgb(0xffffff, 0.85), 3);
}

void club(Canvas& canvas, const Person&) {
    canvas.draw(path("M-5 60 L-14 -150 Q0 -178 15 -150 L5 60 Z"), {wood.light(0.35), woodDeep, Fill::across}, 1.8);
    // Studs in three columns that close in as the club narrows: the outer ones are 9 from the
    // middle in row 0 and 9 * 0.68 = 6.12 in row 4. The middle column hangs 9 lower, so the rows
    // are staggered.
    for (int row = 0; row < 5; ++row)
        for (const double x : {-9.0, 0.0, 9.0})
            canvas.draw(circle({x * (1 - row * 0.08), -148 + row * 20.0 + (x == 0 ? 9 : 0)}, 3.4), {blade, bladeDeep},
                        1);
}

void spear(Canvas& canvas, const Person& who) {
    shaft(canvas, 290, -190);
    canvas.draw(path("M0 -262 C-13 -232 -10 -212 -4 -198 H4 C10 -212 13 -232 0 -262 Z"), {blade, bladeDeep}, 1.5);
    canvas.draw(path("M-5 -200 H5 L13 -168 L5 -176 L0 -164 L-5 -176 L-13 -168 Z"), {who.trim.light(0.1), who.trim},
                1.2);
}

void oar(Canvas& canvas, const Person&) {
    // The shaft ends at -120, inside the blade, which is painted over it.
    shaft(canvas, 290, -120);
    canvas.draw(path("M-4 -110 Q-20 -140 -16 -230 Q0 -244 16 -230 Q20 -140 4 -110 Z"),
                {wood.light(0.5), wood.light(0.1)}, 1.8);
    canvas.line(path("M0 -118 V-224"), wood.dark(0.2).fade(0.6), 1.6);
}

void hook(Canvas& canvas, const Person&) {
    shaft(canvas, 290, -180);
    // The same course twice, 10 and 6.5 wide, for a dark rim of 1.75; change both paths together.
    // It starts 2 below the end of the shaft, so there is no gap.
    canvas.line(path("M0 -178 V-206 Q2 -244 26 -238 Q40 -226 26 -212"), woodDeep, 10);
    canvas.line(path("M0 -178 V-206 Q2 -244 26 -238 Q40 -226 26 -212"), bladeDeep.light(0.4), 6.5);
}

void pick(Canvas& canvas, const Person&) {
    shaft(canvas, 200, -150);
    canvas.draw(path("M-46 -120 Q-20 -164 0 -160 Q30 -160 52 -136 L48 -126 Q24 -142 0 -142 Q-20 -142 -46 -120 Z"),
                {blade, bladeDeep}, 1.7);
}

using Tool = void (*)(Canvas&, const Person&);

/// What stands upright in the fist, unless it is a rod with something on it.
Tool toolOf(const Person& who) {
    // Built once, at the first call. A name found here wins over all that follows, even for
    // someone disarmed; an empty or unknown one falls through to the choice by trade.
    static const std::map<std::string, Tool> tools = {{"halberd", halberd}, {"sabre", sabre}, {"axe", axe},
                                                      {"club", club},       {"spear", spear}, {"oar", oar},
                                                      {"hook", hook},       {"pick", pick},   {"scroll", scroll}};
    if (const auto tool = tools.find(who.grips); tool != tools.end()) return tool->second;
    // A hand whose y is 0 has not been posed. This reads the pose itself and not armOf, which asks
    // isArmed and so this function: the two would call each other without end.
    const bool busy = who.disarmed || who.pose.arms[0].hand.y || who.pose.arms[1].hand.y;
    if (busy || !who.pole.empty() || !who.back.empty() || !who.holds.empty() || !who.yoke.empty()) return nullptr;
    // A nullptr means empty hands, so a third of the numbers in each trade carry nothing.
    static constexpr Tool scholars[] = {featherFan, scroll, nullptr}, ladies[] = {nullptr, silkFan, peony},
                          generals[] = {nullptr, halberd, halberd};
    // Number 4 gives 1: a scroll, a silk fan or a halberd. A negative number would reach outside
    // the tables.
    const int kind = who.number % 3;
    return who.trade == Trade::scholar   ? scholars[kind]
           : who.trade == Trade::lady    ? ladies[kind]
           : who.trade == Trade::general ? generals[kind]
                                         : nullptr;
}

/// What hangs from the hook of a rod: by a cord or, where there is nothing to tie, in a cloth.
void hanging(Canvas& canvas, const Person& who, Point from) {
    static const std::set<std::string> loose = {"元宝", "葡萄干", "书", "布老虎", "粮食"};
    // Both ways of hanging put the middle 56 below the hook; the cord is 30 long and the prop goes
    // over its end.
    const Point middle{from.x, from.y + 56};
    if (!loose.contains(who.pole)) {
        canvas.line(Shape().move(from).line({from.x, from.y + 30}), lacquerDeep, 2.6);
        return void(drawProp(canvas, who.pole, middle, 62));
    }
    const Colour cloth = who.trim.mix(lacquer, 0.35);
    // Back to front: straps, the thing itself, the cloth that hides its lower part, and the knot
    // at the top, 2 below the hook.
    canvas.at(middle, 1, [&] {
        canvas.line(path("M0 -54 L-27 4 M0 -54 L27 4"), cloth.dark(0.4), 7);
        canvas.line(path("M0 -54 L-27 4 M0 -54 L27 4"), cloth, 4.4);
        drawProp(canvas, who.pole, {0, -4}, 50);
        canvas.draw(path("M-31 -2 Q-28 36 0 36 Q28 36 31 -2 Q0 22 -31 -2 Z"), {cloth.light(0.25), cloth.dark(0.15)},
                    1.5);
        canvas.draw(path("M0 -50 Q-16 -62 -18 -48 Q-10 -42 0 -50 Q16 -62 18 -48 Q10 -42 0 -50 Z"),
                    {cloth.light(0.25), cloth}, 1.1);
    });
}

/// A pole across the shoulders, with a basket at each end.
void yoke(Canvas& canvas, const Person& who) {
    const Shape pole = path("M18 204 Q200 132 382 204"),
                basket = path("M6 392 Q48 404 90 392 L80 448 Q48 462 16 448 Z");
    const Colour bamboo = rgb(0xd0a858), straw = rgb(0xc9a35a);
    canvas.line(pole, woodDeep, 15);
    canvas.line(pole, bamboo, 10.5);
    // Only the left basket is written out, from x 6 to 90; its mirror image goes from 310 to 394.
    canvas.bothSides(axis, [&] {
        canvas.line(path("M30 200 L10 394 M30 200 L86 394"), woodDeep, 4.5);
        // The word nothing leaves the baskets empty, earth gives brown lumps, and any other word
        // gives stones. The lumps go before the basket, whose front hides their lower halves.
        if (who.yoke != "nothing")
            for (const Point& lump : {Point{30, 384}, {64, 386}, {48, 368}})
                canvas.draw(path("M-24 12 L-20 -8 L-4 -18 L16 -14 L25 4 L20 14 Z").moved(lump.x, lump.y),
                            {stone.light(0.3), who.yoke == "earth" ? wood.light(0.25) : stoneDeep}, 2);
        canvas.draw(basket, {straw.light(0.2), straw.dark(0.3)}, 2.4);
        canvas.line(path("M9 408 Q48 420 87 408 M13 428 Q48 440 83 428 M32 400 V454 M64 400 V454"),
                    straw.dark(0.5).fade(0.6), 2);
    });
}

/// A rod that leans on the shoulder.
void rod(Canvas& canvas, const Person& who, Point hand) {
    static const std::set<std::string> fixed = {"旗", "花", "羽"};
    const Point tip = hand + Point{34, -232};
    // The rod goes on below the hand by 0.14 of its length above it, which is 4.76 to the left and
    // 32.48 down.
    Shape course = Shape().move(hand - (tip - hand) * 0.14).line(tip);
    // A thing that hangs needs a hook, which ends at tip + (20, -8); hanging starts from that same
    // point below, so keep the two alike. A flag, flower or feather gets a straight end and is
    // fixed to it.
    if (!fixed.contains(who.pole)) course.curve(tip + Point{2, -18}, tip + Point{14, -18}, tip + Point{20, -8});
    else course.line(tip + Point{3, -22});
    canvas.line(course, woodDeep, 7.5);
    canvas.line(course, wood.light(0.3), 4.5);
    if (fixed.contains(who.pole)) drawProp(canvas, who.pole, tip + Point{15, 36}, 62);
    else hanging(canvas, who, tip + Point{20, -8});
}

}  // namespace

// A rod counts as well as a tool, though toolOf gives none for someone with a rod unless grips
// names one. armOf closes the right fist by this.
bool isArmed(const Person& who) { return !who.pole.empty() || toolOf(who); }

void drawSling(Canvas& canvas, const Person& who, const Shape& chest) {
    if (who.back.empty()) return;
    const Shape band = path("M256 160 Q214 222 110 282");  // behind him on both sides
    // Cut to the chest, as the band itself runs on past the body. Three strokes, each narrower,
    // make edge, strap and seam.
    canvas.within(chest, [&] {
        canvas.line(band, woodDeep, 12);
        canvas.line(band, wood.light(0.2), 8.5);
        canvas.line(band, goldDeep.light(0.3).fade(0.8), 1.4);
    });
}

void drawLoad(Canvas& canvas, const Person& who) {
    // What is on the back follows the trunk when it leans, through ofTrunk; the yoke does not.
    if (!who.back.empty()) drawProp(canvas, who.back, who.pose.ofTrunk({272, 146}), 112);
    if (!who.yoke.empty()) yoke(canvas, who);
}

/// The hand goes up along a long shaft, whose tip stays where it is.
Point alongShaft(Point fist, Point down) { return fist + down * std::max(0.0, 240 - fist.y); }

void drawHeld(Canvas& canvas, const Person& who) {
    const Point fist = holdOf(who, 1);
    if (!who.holds.empty()) {
        const Point left = armOf(who, 0).hand, right = armOf(who, 1).hand;
        // Hands at rest lie 24 to each side of the axis, 48 apart, so the thing goes between them;
        // only posed hands get further apart than 92.
        const bool isApart = right.x - left.x > 92;              // then one hand has it
        static const std::set<std::string> slim = {"琴", "笔"};  // gripped; all else stands on the hands
        drawProp(canvas, who.holds,
                 (isApart ? fist : between(left, right, 0.5)) - Point{0, slim.contains(who.holds) ? 12.0 : 42.0}, 92);
    } else if (!who.pole.empty()) {
        // The slope is that of the rod, 34 aside for 232 up. A fist at (264, 200) gives (258,
        // 240), so raising the hand slides it along the rod and does not lift the tip.
        rod(canvas, who, alongShaft(fist, {-0.15, 1}));
    } else if (const Tool tool = toolOf(who)) {
        // These reach 290 below the hand and are held at y 240 or lower; the shorter ones go up
        // and down with the fist. The slope 0.087 fits the tilt of 5 degrees given below, so
        // change both together.
        const bool isLong = tool == halberd || tool == spear || tool == oar || tool == hook;
        canvas.at(
            isLong ? alongShaft(fist, {-0.087, 1}) : fist, 1, [&] { tool(canvas, who); }, 5);
    }
}

// Gives the arm as posed, or else a resting place that suits the load. The order of the cases
// matters: yoke first, then a thing held in both hands, then the armed right hand, and last the
// empty ones.
Arm armOf(const Person& who, int which) {
    const double side = which ? 1 : -1;
    const bool sleeved = who.trade != Trade::general && !isBareArmed(who) && who.trade != Trade::child;
    Arm arm = who.pose.arms[which];
    // Before the return for posed arms, so that a posed right hand closes around its tool as well.
    if (which == 1 && isArmed(who)) arm.grasp = Grasp::fist;
    if (arm.hand.y) return arm;
    // Makes a new Arm with nothing but the hand set: whatever else the pose held is dropped, and a
    // grasp has to be set afterwards. side mirrors the distance, so 24 puts the hands at 176 and
    // 224 before the trunk moves them.
    const auto resting = [&](double aside, double y) {
        return Arm{.hand = who.pose.ofTrunk({axis + side * aside, y})};
    };
    if (!who.yoke.empty()) return resting(118 * who.build, 318);
    if (!who.holds.empty()) return resting(24, 294);
    // With sleeves the fist is at (264, 240) on an upright trunk, just the height from which
    // alongShaft adds nothing.
    if (which == 1 && isArmed(who)) return resting(sleeved ? 64 : 66 * who.build, sleeved ? 240 : 290);
    if (!sleeved) return resting((who.woman ? 84 : 102) * who.build, 366);
    // An armed right hand has already returned, so the 2 is for the left hand left alone, nearer
    // the middle. Two empty hands stay 7 to each side and meet in the sleeves.
    arm = resting(isArmed(who) ? 2 : 7, 306);
    arm.grasp = Grasp::sleeve;
    return arm;
}

}  // namespace art
