/*
 * Turns recipe values into a person and paints him whole, as a head, as a robe or as a mere shape.
 * A person is built in layers: defaults derived from his number, then his line from the text
 * files, then the line of a skin, and at last what the recipe asks of pose and face. The painters
 * share one space of drawing units with the head around x = 200, and fit it to their canvas by
 * scale and offset. Where the room depends on what somebody holds, he is first drawn on a small
 * trial canvas whose pixels are then measured.
 */
#include "person.h"
#include <algorithm>
#include <fstream>
#include <sstream>
#include "painters.h"
#include "palette.h"
#include "symbol.h"

namespace art {

using namespace palette;

namespace {

const std::map<std::string, Trade> trades = {
    {"official", Trade::official}, {"scholar", Trade::scholar}, {"general", Trade::general}, {"lady", Trade::lady},
    {"maid", Trade::maid},         {"rogue", Trade::rogue},     {"child", Trade::child},     {"worker", Trade::worker},
};

// The number alone settles whatever the values leave open, so the same number gives the same
// person again. An "as" that is not among the trades is passed over here, whereas dressUp throws
// for it.
Person plainPerson(const Values& values) {
    const int number = values.whole("wife", values.whole("no", 1));
    const bool woman = values.has("woman") || values.has("wife");
    // By what somebody does best: force, brains, politics, charm
    static constexpr Trade usual[] = {Trade::scholar, Trade::general, Trade::scholar, Trade::official, Trade::scholar};
    const auto trade = trades.find(values.text("as"));
    // Without "best" the number chooses: 6 gives 6 % 5 = 1, a general. The clamp keeps a given
    // value within the five entries of the table.
    const int best = values.has("best") ? std::clamp(values.whole("best"), 0, 4) : number % 5;
    Person who(number, woman,
               trade != trades.end() ? trade->second
               : woman               ? Trade::lady
                                     : usual[best],
               values.whole("age"));
    who.rank = values.whole("rank");
    if (values.has("rank")) dressForRank(who);
    return who;
}

/// The lines of servants.txt by their first words, and those of others by their kind, too: "wife1", "pose:seated".
std::map<std::string, Values> readLooks() {
    // Lines with the same key add to one entry. Both wives.txt and faces.txt use "wife", so what
    // faces.txt says about number 1 joins what wives.txt has said. A file that cannot be opened
    // yields no lines and no error.
    std::map<std::string, Values> looks;
    for (const auto& [name, kind] :
         {std::pair{"servants.txt", ""}, {"wives.txt", "wife"}, {"faces.txt", "wife"}, {"poses.txt", "pose:"}}) {
        std::ifstream file(artFolder() / name);
        for (std::string line, who; std::getline(file, line);) {
            // The rest of a line after # is a comment, which is why colours are written without
            // that sign. Lines with nothing before it are skipped.
            std::istringstream words(line.substr(0, line.find('#')));
            if (!(words >> who)) continue;
            Values& look = looks[kind + who];
            look.set("no", who);
            for (std::string word; words >> word;) {
                const auto equals = word.find('=');
                // A word without an equals sign is a switch and gets the value "1". For "turn=2"
                // the key is "turn" and the value "2".
                look.set(word.substr(0, equals), equals == word.npos ? "1" : word.substr(equals + 1));
            }
        }
    }
    return looks;
}

const std::map<std::string, Values>& looks() {
    // The files are read at the first call and kept until the program ends, so later changes to
    // them are not seen. Iterators into the map stay valid, as nothing alters it.
    static const auto looks = readLooks();
    return looks;
}

/// As poses.txt has it, and then as the line itself says.
void strikePose(Person& who, const Values& look) {
    if (look.has("pose")) {
        const auto pose = looks().find("pose:" + look.text("pose"));
        if (pose == looks().end()) throw std::runtime_error("poses.txt has no \"" + look.text("pose") + "\"");
        // The old pose is cleared first, so that no held thing or raised arm is left over from it.
        // The face is not cleared: what the new pose does not mention about it stays.
        who.pose = {};
        readPose(who.pose, pose->second);
        readFace(who.face, pose->second);
        who.turn = pose->second.number("turn", who.turn);
    }
    readPose(who.pose, look);
    readFace(who.face, look);
    // The pose may have set the turn just before; the line's own value wins, and without one
    // nothing changes.
    who.turn = look.number("turn", who.turn);
}

// Colours are six hexadecimal digits without a prefix, such as "e58a86". std::stoul throws if the
// text does not begin with a number.
void takeColours(Person& who, const Values& look) {
    for (const auto& [key, colour] : {std::pair{"robe", &who.robe},
                                      {"trim", &who.trim},
                                      {"lining", &who.lining},
                                      {"skin", &who.skin},
                                      {"hair", &who.hair},
                                      {"lips", &who.lips},
                                      {"iris", &who.iris},
                                      {"lids", &who.lids},
                                      {"scarf", &who.scarf},
                                      {"mask", &who.mask}})
        if (look.has(key)) *colour = rgb(std::stoul(look.text(key), nullptr, 16));
}

// Each present value is its own default, so a key that is missing changes nothing.
void takeMeasures(Person& who, const Values& look) {
    for (const auto& [key, value] : {std::pair{"build", &who.build},
                                     {"smile", &who.smile},
                                     {"jaw", &who.jaw},
                                     {"eyes", &who.eyes},
                                     {"slant", &who.slant},
                                     {"brows", &who.brows},
                                     {"gap", &who.gap},
                                     {"chin", &who.chin},
                                     {"level", &who.level},
                                     {"lift", &who.lift},
                                     {"low", &who.low},
                                     {"lashes", &who.lashes}})
        *value = look.number(key, *value);
}

/// What a line says takes the place of what the number has made of somebody.
void dressUp(Person& who, const Values& look) {
    // The place of a word in its list is cast to the enum: "straw" becomes Hat 5, "goatee" Beard
    // 2. So the lists must keep the order of Hat and Beard, and a word in the text files must be
    // one of those here.
    static const std::vector<std::string> hats = {"gauze", "cloth", "crown",  "helmet", "knot", "straw", "band", "fur",
                                                  "tall",  "cap",   "turban", "tassel", "bald", "wild",  "beads"},
                                          beards = {"none", "moustache", "goatee", "three", "full", "bushy"};
    const auto among = [&](const auto& names, const char* key) {
        return std::ranges::find(names, look.text(key)) - names.begin();
    };
    takeColours(who, look);
    takeMeasures(who, look);
    if (look.has("as")) who.trade = trades.at(look.text("as"));
    if (look.has("hat")) who.hat = static_cast<Hat>(among(hats, "hat"));
    if (look.has("beard")) who.beard = static_cast<Beard>(among(beards, "beard"));
    // These switches are only ever added. A skin laid over its wearer can give him a scar but
    // cannot take one away.
    who.hatted |= look.has("hat");
    who.hairStyle = look.whole("bun", who.hairStyle);
    who.fringe = look.whole("fringe", who.fringe);
    who.title = look.whole("title", who.title);
    who.scar |= look.has("scar");
    who.patch |= look.has("patch");
    who.narrow |= look.has("narrow");
    who.over = look.text("over", who.over);
    const std::map<const char*, std::string*> things = {
        {"yoke", &who.yoke}, {"grips", &who.grips}, {"pole", &who.pole}, {"back", &who.back}, {"holds", &who.holds}};
    // Naming one of the five replaces them all. Otherwise a skin that brings a new pole would
    // leave the wearer's former things in his hands.
    if (std::ranges::any_of(things, [&](const auto& thing) { return look.has(thing.first); }))
        for (const auto& [key, thing] : things) *thing = look.text(key);
    strikePose(who, look);
}

/// Whoever is beaten or in prison has no weapon left, and if he is to do something, nothing at all.
void disarm(Person& who, const Values& values) {
    who.pole = who.back = who.grips = who.yoke = "";
    who.disarmed = true;
    if (values.has("pose")) who.holds = "";
    if (values.has("jailed")) who.over = "prison";
}

/// A servant looks as his line says; a skin has a line that is laid over its wearer.
Person personOf(const Values& values) {
    const auto own = looks().find(values.has("wife") ? "wife" + values.text("wife") : values.text("servant")),
               skin = looks().find("skin" + values.text("skin"));
    const bool isKnown = own != looks().end();
    // Somebody without a line is described by the recipe itself. In a recipe "skin" names a line
    // to be laid over him, while takeColours would read it as a hexadecimal colour, so it is
    // blanked.
    Values look = isKnown ? own->second : values;
    if (!isKnown) {
        look.set("skin", "");  // there it is no colour
        look.set("does", "");
    }
    // The line of a wife carries her number as "no" only. plainPerson needs "wife" to make a woman
    // of her.
    if (values.has("wife")) look.set("wife", values.text("wife"));
    Person who = plainPerson(look);
    dressUp(who, look);
    if (skin != looks().end()) dressUp(who, skin->second);
    if (isKnown && values.has("pose")) who.pole = who.grips = who.holds = "";  // the hands have other things to do
    // With a line of his own, the recipe's pose and face have not been looked at yet. Without one,
    // dressUp has already taken them from the recipe, but a skin may have changed the face since,
    // so that is read once more.
    if (isKnown) strikePose(who, values);
    else readFace(who.face, values);  // what he does and feels here counts more than the mood of his skin
    // Has to come last, because each layer before it can put something into his hands again.
    if (values.has("jailed") || values.has("beaten")) disarm(who, values);
    return who;
}

// Moves the origin to where the leaning trunk carries the neck, turns there, and moves back, so
// that the work can use its ordinary coordinates. The head follows only part of the lean: a lean
// of 10 and a tilt of 5 turn it by 11 degrees.
void onNeck(Canvas& canvas, const Person& who, const std::function<void()>& work) {
    constexpr Point neck{200, 160};
    canvas.at(
        who.pose.ofTrunk(neck), 1,
        [&] {
            canvas.at({-neck.x, -neck.y}, 1, work);
        },
        who.pose.lean * 0.6 + who.pose.tilt);
}

/// Where the head belongs. Children are mostly head.
void onBody(Canvas& canvas, const Person& who, const std::function<void()>& work) {
    // The offset keeps the point (200, 103) in place while the head grows: 200 * 1.28 - 56 is 200
    // again.
    if (who.trade == Trade::child) canvas.at({-200 * 0.28, -103 * 0.28}, 1.28, work);
    else onNeck(canvas, who, work);
}

// A thing with a hand goes to that hand, one with -1 to its own place. The sign of the size is no
// measure: a negative one mirrors the thing.
void drawThing(Canvas& canvas, const Person& who, const Thing& thing) {
    const double size = std::abs(thing.size);
    canvas.at(
        thing.hand < 0 ? thing.at : holdOf(who, thing.hand), 1,
        [&] {
            if (thing.size < 0) cairo_scale(canvas.pen(), -1, 1);
            // Grips are given for a thing of size 100. At size 150 the thing is shifted by -1.5
            // times its grip, which puts the grip right into the hand.
            drawProp(canvas, thing.name, thing.hand < 0 ? Point{} : gripOf(thing.name) * (-size / 100), size);
        },
        thing.degrees);
}
void drawThings(Canvas& canvas, const Person& who, const std::vector<Thing>& things) {
    for (const auto& thing : things) drawThing(canvas, who, thing);
}

/// What this hand holds; -1 is what just lies before the body.
void drawHeldBy(Canvas& canvas, const Person& who, int hand) {
    for (const auto& thing : who.pose.held)
        if (thing.hand == hand) drawThing(canvas, who, thing);
}
// The arm comes second, so that the hand closes over what it holds.
void drawArmWithThings(Canvas& canvas, const Person& who, int arm) {
    drawHeldBy(canvas, who, arm);
    drawArm(canvas, who, arm);
}

/// Hands that are raised lie over the face, all others under hair and beard.
void drawArms(Canvas& canvas, const Person& who, bool raised) {
    for (const int arm : {0, 1})
        if (!who.pose.arms[arm].behind && (armOf(who, arm).hand.y < who.pose.ofTrunk({200, 190}).y) == raised)
            drawArmWithThings(canvas, who, arm);
}

// Paints from back to front, so the order of the calls decides what covers what. The prison
// clothes change only the body: head and hair are drawn from the person as he came.
void drawPerson(Canvas& canvas, const Person& person) {
    const Person who = person.over == "prison" ? inPrison(person) : person;
    const bool child = who.trade == Trade::child;
    // Shrinks a child's body about x = 200, as 200 * 0.34 + 200 * 0.66 is 200. The head is left
    // out of this, since onBody enlarges it instead.
    const auto smaller = [&](const auto& work) { child ? canvas.at({200 * 0.34, 62}, 0.66, work) : work(); };
    drawThings(canvas, who, who.pose.behind);
    drawLoad(canvas, who);
    if (!child) onNeck(canvas, who, [&] { drawBackHair(canvas, person); });
    smaller([&] {
        for (const int arm : {0, 1})
            if (who.pose.arms[arm].behind) drawArm(canvas, who, arm);
        drawBody(canvas, who);
        drawHeldBy(canvas, who, -1);
        drawHeld(canvas, who);
        drawArms(canvas, who, false);
    });
    onBody(canvas, who, [&] { drawHead(canvas, person); });
    smaller([&] { drawArms(canvas, who, true); });
    drawThings(canvas, who, who.pose.before);
}

bool hasThings(const Person& who) {
    return !who.pose.held.empty() || !who.pose.before.empty() || !who.pose.behind.empty() || !who.grips.empty() ||
           !who.pole.empty();
}

/// The part of the drawing that somebody takes with all that he holds, as far down as it will be seen.
Box reachOf(const Person& who, double seen) {
    // One pixel stands for 10 units here, which keeps the trial cheap, and the air around the
    // result makes up for the rough measure. The margin lets things count that stick out to the
    // left of or above the origin.
    constexpr double coarse = 0.1, air = 8;
    constexpr Point margin{200, 100};
    Canvas trial(800, static_cast<int>(seen + margin.y), coarse);
    trial.at(margin, 1, [&] { drawPerson(trial, who); });
    const Box drawn = coverOf(trial);
    return Box{drawn.x - margin.x, drawn.y - margin.y, drawn.width, seen}.inner(-air);
}

/// Whoever holds something wide steps aside for it, and a little back, so that no edge cuts it off.
void frameFigure(Box picture, const Person& who, double& scale, Point& head) {
    constexpr double mostAside = 24, mostDown = 56, leastScale = 0.75;
    const Box reach = reachOf(who, picture.height / scale);
    const double room = picture.width / scale / 2, right = reach.x + reach.width;
    // The head may stand between these two without anything being cut at the right or the left. If
    // the things are wider than the picture, least exceeds most, and std::clamp must not be called
    // with such bounds; then the middle is taken.
    const double least = right - room, most = reach.x + room;
    head.x = std::clamp(least > most ? (least + most) / 2 : std::clamp(200.0, least, most), 200 - mostAside,
                        200 + mostAside);
    head.y = std::clamp(reach.y, -mostDown, 0.0);
    // Example: a reach from 60 to 420 with a room of 165 gives least 255 and most 225. Their
    // middle 240 is clamped to 224, and the scale shrinks by 165 / 196, about 0.84. It never
    // grows, and below 0.75 the edge may cut after all.
    scale *= std::clamp(room / std::max(right - head.x, head.x - reach.x), leastScale, 1.0);
}

/// Goes over the pixels that have been drawn on.
template <class Visit> void visitDrawn(const Canvas& canvas, Visit visit) {
    cairo_surface_t* drawn = cairo_get_target(canvas.pen());
    // Cairo may still hold back drawing; its pixels may be read only after a flush.
    cairo_surface_flush(drawn);
    const int width = cairo_image_surface_get_width(drawn), height = cairo_image_surface_get_height(drawn);
    for (int y = 0; y < height; ++y) {
        // Rows are found by the stride, as they may be longer than their pixels. The fourth byte
        // is the alpha of a 32 bit ARGB pixel on little-endian machines, and from half cover on a
        // pixel counts as drawn.
        const auto* row = cairo_image_surface_get_data(drawn) + y * cairo_image_surface_get_stride(drawn);
        for (int x = 0; x < width; ++x)
            if (row[x * 4 + 3] >= 128) visit(x, y);
    }
}

}  // namespace

// The smallest box around the drawn pixels, in units of the canvas and not in pixels. Rows are
// visited downwards, so the last one seen is the bottom. On an untouched canvas width and height
// come out negative.
Box coverOf(const Canvas& canvas) {
    cairo_surface_t* drawn = cairo_get_target(canvas.pen());
    const int width = cairo_image_surface_get_width(drawn), height = cairo_image_surface_get_height(drawn);
    int left = width, right = 0, top = height, bottom = 0;
    visitDrawn(canvas, [&](int x, int y) {
        left = std::min(left, x);
        right = std::max(right, x + 1);
        top = std::min(top, y);
        bottom = y + 1;
    });
    const double fine = width / canvas.width();
    return {left / fine, top / fine, (right - left) / fine, (bottom - top) / fine};
}

// Draws only what could lie over the chest, without the body, into a square of 68 units around its
// middle. The chest counts as visible while fewer than 96 of the 289 pixels are covered.
bool showsChest(const Person& who) {
    constexpr int size = 68, pixels = 17;  // of a badge, and across it
    Canvas trial(size, size, 1.0 * pixels / size);
    trial.at(Point{size / 2, size / 2} - who.pose.ofTrunk({200, 236}), 1, [&] {
        drawHeldBy(trial, who, -1);
        drawHeld(trial, who);
        for (const int arm : {0, 1}) drawArmWithThings(trial, who, arm);
        drawThings(trial, who, who.pose.before);
    });
    int hidden = 0;
    visitDrawn(trial, [&](int, int) { ++hidden; });
    return hidden < pixels * pixels / 3;
}

/// Somebody from head to sleeves or, "standing", to the feet.
void figure(Canvas& canvas, const Values& values) {
    const Person who = personOf(values);
    const double tall = who.trade == Trade::child ? 402 : 604;
    const bool stands = values.has("standing");
    // Standing figures are fitted by height, others by width: 330 units across unless "wide" says
    // otherwise, so a canvas of 165 gives 0.5.
    double scale = stands ? canvas.height() / tall : canvas.width() / values.number("wide", 330);
    Point head{200, 0};
    if (hasThings(who)) frameFigure(canvas.all(), who, scale, head);
    // Computed after frameFigure, which may have reduced the scale. Whoever stands keeps his feet
    // on the lower edge; for the others a negative head.y moves the drawing down to make room for
    // things above the head.
    const double top = stands ? canvas.height() - tall * scale : canvas.height() * 0.02 - head.y * scale;
    canvas.at({canvas.width() / 2 - head.x * scale, top}, scale, [&] {
        if (!values.has("faceOnly")) return drawPerson(canvas, who);
        onBody(canvas, who, [&] { aroundFace(canvas, who, [&] { coverFace(canvas, who); }); });
    });
}

/// Head and shoulders, whatever somebody does elsewhere.
void head(Canvas& canvas, const Values& values) {
    Person who = personOf(values);
    constexpr Arm folded{.hand = {200, 306}, .grasp = Grasp::sleeve};
    // A fresh pose also drops the lean and the things held in the old one, so the head sits
    // straight in its frame.
    who.pose = {.arms = {folded, folded}};
    who.pole = who.grips = who.holds = who.yoke = "";
    who.wings = 0.76;  // within the frame
    // 176 units fill the height, beginning at y = 4 of the drawing.
    const double scale = canvas.height() / 176;
    canvas.at({canvas.width() / 2 - 200 * scale, -4 * scale}, scale, [&] { drawPerson(canvas, who); });
}

/// The head and the robe of a player, made to lie over each other.
void playerHead(Canvas& canvas, const Values& values) {
    Person who = personOf(values);
    // playerRobe sets the same skin, so that face and hands match. Neither of the two scales or
    // shifts its drawing; an offset in only one would part the head from the robe.
    who.skin = skin;
    if (values.has("crowned")) {
        who.hat = Hat::beads;
        who.hatted = true;
    }
    if (values.has("faceOnly")) return aroundFace(canvas, who, [&] { coverFace(canvas, who); });
    drawHead(canvas, who);
}
void playerRobe(Canvas& canvas, const Values& values) {
    Person who = personOf(values);
    who.skin = skin;
    drawBody(canvas, who);
    drawHeldBy(canvas, who, -1);
    for (const int arm : {0, 1}) drawArmWithThings(canvas, who, arm);
}

/// A head in a round frame.
void roundHead(Canvas& canvas, const Values& values) {
    const Point middle{canvas.width() / 2, canvas.height() / 2};
    const Shape frame = circle(middle, canvas.width() / 2 - 3);
    canvas.fill(frame, {paper, parchment});
    canvas.within(frame, [&] { head(canvas, values); });
    // The rings cover the edge of the clip. The radius leaves 3 units free, enough for the outer
    // half of the 5 unit line.
    canvas.line(frame, goldDeep.dark(0.3), 5);
    canvas.line(frame, gold, 3);
}

/// Nobody's seat: hat and robe lie ready on it.
void readyRobe(Canvas& canvas, const Values& values) {
    const Person who = personOf(values);
    const Colour silk = who.robe;
    canvas.fill(oval({200, 352}, 104, 13), rgb(0x1c0a08, 0.3));
    canvas.draw(path("M104 322 Q96 350 112 354 H288 Q304 350 296 322 Q200 308 104 322 Z"), {gold, goldDeep}, 1.8);
    // Each fold is 22 high and begins 18 above the one before, so they overlap by 4 and narrow
    // towards the top.
    for (const auto& [y, half] : {std::pair{306.0, 86.0}, {288.0, 80.0}, {270.0, 74.0}}) {
        const Shape fold = rect({200 - half, y, 2 * half, 22}, 10);
        canvas.draw(fold, {silk.light(0.15), silk.dark(0.25)}, 1.7);
        canvas.line(Shape().move({200 - half + 10, y + 16}).line({200 + half - 10, y + 16}), who.trim, 3);
    }
    Person hat = who;
    hat.skin = hat.hair = rgb(0x2b2226);
    canvas.at({200, 286}, 0.98, [&] { drawHat(canvas, hat); });
}

/// Nobody yet: a shape to be filled.
void silhouette(Canvas& canvas, const Values& values) {
    canvas.group(0.42, [&] {
        figure(canvas, values);
        // IN keeps the fill only where the figure has been drawn and clears the rest. That needs
        // the group around it, or it would wipe out what already lies on the canvas.
        cairo_set_operator(canvas.pen(), CAIRO_OPERATOR_IN);
        canvas.fill(rect(canvas.all()), woodDeep);
        cairo_set_operator(canvas.pen(), CAIRO_OPERATOR_OVER);
    });
}

}  // namespace art
