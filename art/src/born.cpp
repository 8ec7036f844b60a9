// What a number makes of somebody, for good.
#include <algorithm>
#include "palette.h"
#include "person.h"

namespace art {

using namespace palette;

namespace {

struct Cloth {
    Colour robe, trim, lining;
};

// The Person constructor picks a row with % 8, so this table and womens both need eight rows.
constexpr Cloth mens[] = {
    {rgb(0x3d6a5c), gold, rgb(0xd9cfae)},          {rgb(0x3b5784), rgb(0xd8dfe2), rgb(0xbfd0dc)},
    {rgb(0xa13a30), gold, rgb(0xf0dcc0)},          {rgb(0x6d4a78), rgb(0xe2c78d), rgb(0xd9c5dd)},
    {rgb(0x8a6a3c), rgb(0x5a2c1c), rgb(0xf2e6cc)}, {rgb(0x4d5660), rgb(0xc9a35a), rgb(0xdfe3e0)},
    {rgb(0x2f6f7c), rgb(0xf0d9a0), rgb(0xd2e6e2)}, {rgb(0xc9c0a8), rgb(0x4a6a5e), rgb(0xfaf5e8)},
};
constexpr Cloth womens[] = {
    {rgb(0xd9828a), rgb(0xf2d08c), rgb(0xf6e3da)}, {rgb(0x7fb3a6), rgb(0xf3c6b8), rgb(0xe9f1e2)},
    {rgb(0xb7476a), gold, rgb(0xf4d3cf)},          {rgb(0x8b9fd0), rgb(0xf0e0b0), rgb(0xdfe6f5)},
    {rgb(0xf0c27a), rgb(0xc25a45), rgb(0xfaf0d8)}, {rgb(0x9b77b4), rgb(0xf3d9a4), rgb(0xe9dcf0)},
    {rgb(0xe7ded0), rgb(0xc8505a), rgb(0xf6b9a8)}, {rgb(0x5f9fae), rgb(0xfbe2c0), rgb(0xf6c7c0)},
};

/// The court tells ranks by colour: green, blue, crimson, purple; it deepens with each promotion.
Cloth robeOfRank(int rank) {
    struct Range {
        int first, last;
        Colour from, to, trim, lining;
    };
    // Rows stay sorted by last, because the search below takes the first row whose last is not
    // under the rank. Its result is used unchecked, so ranks may go up to 18.
    static constexpr Range ranges[] = {
        {0, 0, rgb(0x6f7f74), rgb(0x6f7f74), rgb(0xd9cfae), rgb(0xf2ecd6)},
        {1, 5, rgb(0x7fa078), rgb(0x2f6a4c), rgb(0xe0d8ac), rgb(0xf2ecd6)},
        {6, 10, rgb(0x6f9cc4), rgb(0x27487f), rgb(0xdfe6ea), rgb(0xe6eef4)},
        {11, 15, rgb(0xcf6a4c), rgb(0x9c2430), gold, rgb(0xf7e6cc)},
        {16, 18, rgb(0x8a5a9c), rgb(0x54266c), goldLight, rgb(0xf1e0ef)},
    };
    const Range& range = *std::ranges::find_if(ranges, [=](const Range& one) { return rank <= one.last; });
    // Rank 8 lies in 6 to 10, so share is 2 / 4 = 0.5 and the robe is halfway between the two
    // blues. A row of a single rank takes 0, which avoids dividing by zero.
    const double share = range.first == range.last ? 0 : 1.0 * (rank - range.first) / (range.last - range.first);
    return {range.from.mix(range.to, share), range.trim, range.lining};
}

/// Foes, generals and officials have moods of their own.
std::string usualMood(const Person& who) {
    static const std::vector<std::string> womens = {"calm", "glad",     "proud", "amused",  "dreaming", "calm",   "sly",
                                                    "shy",  "laughing", "stern", "wistful", "glad",     "curious"};
    static const std::map<Trade, std::vector<std::string>> mens = {
        {Trade::rogue, {"angry", "sly", "laughing", "proud"}},
        {Trade::general, {"proud", "angry", "calm"}},
        {Trade::official, {"calm", "proud", "glad", "calm", "sly"}},
    };
    const auto his = mens.find(who.trade);
    // Children, and men whose trade has no list, keep the mood their face came with, so face must
    // be filled before this call.
    if (who.trade == Trade::child || (!who.woman && his == mens.end())) return who.face.mood;
    const auto& moods = who.woman ? womens : his->second;
    // The number picks the mood, so it stays the same: a woman with number 20 gets entry 20 % 13 =
    // 7, shy. A mood listed twice comes up twice as often.
    return moods[static_cast<std::size_t>(who.number) % moods.size()];
}

// Each draw moves the sequence of chance on, so one that is added or moved changes the measures
// after it. Where the ranges differ for women, both branches still draw once, which keeps the
// sequence in step.
void measureFace(Person& who, Chance& chance) {
    const bool woman = who.woman, child = who.trade == Trade::child;
    who.jaw = woman ? chance.real(0.92, 1.05) : chance.real(0.94, 1.1);
    who.eyes = woman ? chance.real(0.88, 1.14) : chance.real(0.9, 1.08);
    who.slant = woman ? chance.real(-0.9, 1.3) : chance.real(-0.2, 1);
    who.gap = chance.real(-1.2, 1.6);
    who.chin = chance.real(-3, 2.5);
    who.brows = chance.real(0.8, 1.5);
    who.smile = woman ? chance.real(-0.1, 0.9) : chance.real(-0.5, 0.8);
    if (child) who.lashes = 0.6;
    if (!woman || child) return;
    who.level = chance.real(-2.4, 3.4);
    who.lift = chance.real(-2, 3);
    who.low = chance.real(-1.4, 2);
    who.lashes = chance.real(0.65, 1.2);
}

}  // namespace

Person::Person(int who, bool isWoman, Trade work, int years) : number(who), woman(isWoman), trade(work), age(years) {
    // The seed comes from number, sex and trade, so the same three with the same age argument
    // repeat the same draws.
    Chance chance(number * 7 + woman * 3 + static_cast<int>(trade) * 131);
    const bool child = trade == Trade::child;
    // An age of 0 means none was given. Men whose number leaves 2 when divided by 5 become 58 to
    // 71, other grown men 22 to 49. Just these men draw here, so passing an age for a man shifts
    // his later draws.
    if (!age) age = child ? 8 : woman ? 22 : number % 5 == 2 ? 58 + chance.whole(14) : 22 + chance.whole(28);
    static constexpr Colour skins[] = {rgb(0xfde8d6), rgb(0xfbe0c8), rgb(0xf6d3b4), rgb(0xeec39e)};
    skin = skins[chance.whole(4)];
    hair = age > 60 ? rgb(0xbdb8b4) : age > 50 ? rgb(0x6d6664) : rgb(0x2d2025).mix(rgb(0x4a2f28), chance.real(0, 0.7));
    // Men 0 to 7 get rows 0, 5, 2, 7, 4, 1, 6, 3; number / 8 then shifts the next eight, so number
    // 8 starts at row 1.
    const Cloth& cloth = woman ? womens[number % 8] : mens[(number * 5 + number / 8) % 8];
    robe = cloth.robe;
    trim = cloth.trim;
    lining = cloth.lining;
    static constexpr Hat hats[] = {Hat::gauze, Hat::cloth, Hat::crown, Hat::knot};
    hat = trade == Trade::general    ? Hat::helmet
          : trade == Trade::official ? Hat::gauze
          : trade == Trade::rogue    ? Hat::band
          : trade == Trade::worker   ? Hat::straw
                                     : hats[1 + chance.whole(3)];
    static constexpr Beard beards[] = {Beard::none,  Beard::moustache, Beard::goatee,
                                       Beard::three, Beard::full,      Beard::none};
    // Over 55 it is three or full. From 28 to 55 all six entries are open, and none, standing
    // there twice, comes up one time in three.
    beard = woman || age < 28 ? Beard::none : age > 55 ? beards[3 + chance.whole(2)] : beards[chance.whole(6)];
    hairStyle = number * 3 + number / 8;
    fringe = woman && age > 45 ? number % 2 : (number + number / 4) % 8;
    static constexpr Colour mouths[] = {rgb(0xc8403f), rgb(0xd8665c), rgb(0xb8384e), rgb(0xd07a6e)};
    lips = chance.of(mouths);
    static constexpr Colour shades[] = {rgb(0x1e1a20), rgb(0x2a2430), rgb(0x32241f), rgb(0x4a3024),
                                        rgb(0x5e3a28), rgb(0x3a2230), rgb(0x262c40), rgb(0x443830)};
    if (woman) {
        const Colour shade = chance.of(shades);
        hair = age > 50 ? hair.mix(rgb(0xf0ece8), (age - 50) / 40.0) : shade;
    }
    face = child ? youngFace(number, woman) : faceOf(number, woman, age);
    // usualMood may read the mood that came with the face, so it follows it. measureFace draws
    // last, so changes to it leave the choices above alone.
    face.mood = usualMood(*this);
    measureFace(*this, chance);
}

void dressForRank(Person& who) {
    const Cloth cloth = robeOfRank(who.rank);
    who.robe = cloth.robe;
    who.trim = cloth.trim;
    who.lining = cloth.lining;
}

}  // namespace art
