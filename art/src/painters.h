// Who can paint what. A painter fills a canvas as its recipe says.
#pragma once
#include <functional>
#include <map>
#include <string_view>
#include "recipe.h"

namespace art {

using Paint = void (*)(Canvas&, const Values&);

struct Painter {
    Paint paint;
    std::string_view source;  // the file that it stands in: when that changes, its pictures are painted again
};
const std::map<std::string_view, Painter>& painters();

/// Another painter's picture as a part of this one, drawn at another scale.
void paintPart(Canvas& canvas, Paint paint, Box place, double scale, const Values& values);

// Those that other painters call as well; `list_painters` finds all of them in the sources.

// kit.cpp: frames, sheets, buttons, bars
void frame(Canvas&, const Values&);
void title(Canvas&, const Values&);
void sheet(Canvas&, const Values&);
void cover(Canvas&, const Values&);
void plate(Canvas&, const Values&);
void button(Canvas&, const Values&);
void round(Canvas&, const Values&);
void tab(Canvas&, const Values&);
void beam(Canvas&, const Values&);
void bar(Canvas&, const Values&);
void field(Canvas&, const Values&);
void check(Canvas&, const Values&);
void dot(Canvas&, const Values&);
void bubble(Canvas&, const Values&);
void divider(Canvas&, const Values&);
void shade(Canvas&, const Values&);
void seal(Canvas&, const Values&);
void words(Canvas&, const Values&);

// person.cpp: everybody with a face
void figure(Canvas&, const Values&);
void head(Canvas&, const Values&);
void playerHead(Canvas&, const Values&);
void playerRobe(Canvas&, const Values&);
void roundHead(Canvas&, const Values&);
void silhouette(Canvas&, const Values&);

// places.cpp: buildings and scenes
void house(Canvas&, const Values&);
void nameBoard(Canvas&, const Values&);
void titleScene(Canvas&, const Values&);
void residence(Canvas&, const Values&);
void pond(Canvas&, const Values&);

// scenes.cpp: sky and earth
void backdrop(Canvas&, const Values&);
void ground(Canvas&, const Values&);
void treeline(Canvas&, const Values&);
void distance(Canvas&, const Values&);
void grove(Canvas&, const Values&);
void cloud(Canvas&, const Values&);

// rooms.cpp
void room(Canvas&, const Values&);
void furniture(Canvas&, const Values&);

// signs.cpp: badges, frames, lights
void medal(Canvas&, const Values&);
void vip(Canvas&, const Values&);
void card(Canvas&, const Values&);
void wheel(Canvas&, const Values&);
void rays(Canvas&, const Values&);
void arch(Canvas&, const Values&);
void nothing(Canvas&, const Values&);
void chest(Canvas&, const Values&);
void letter(Canvas&, const Values&);
void tag(Canvas&, const Values&);
void spotlight(Canvas&, const Values&);
void ringBar(Canvas&, const Values&);
void star(Canvas&, const Values&);
void dice(Canvas&, const Values&);

// outings.cpp: maps, battlefields, festivals
void campaignMap(Canvas&, const Values&);
void battlefield(Canvas&, const Values&);
void festival(Canvas&, const Values&);

// monsters.cpp, unionBosses.cpp
void monster(Canvas&, const Values&);
void mummy(Canvas&, const Values&);

// effects.cpp: parts of animations
void effect(Canvas&, const Values&);
void soldier(Canvas&, const Values&);

// items.cpp: things
void item(Canvas&, const Values&);
void symbol(Canvas&, const Values&);
void medallion(Canvas&, const Values&);
void emblem(Canvas&, const Values&);

}  // namespace art
