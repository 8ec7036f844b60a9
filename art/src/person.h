// How somebody looks. One number decides it for good, so that a servant keeps his face everywhere.
#pragma once
#include "canvas.h"
#include "face.h"
#include "pose.h"

namespace art {

enum class Trade { official, scholar, general, lady, maid, rogue, child, worker };
enum class Beard { none, moustache, goatee, three, full, bushy };
enum class Hat { gauze, cloth, crown, helmet, knot, straw, band, fur, tall, cap, turban, tassel, bald, wild, beads };

struct Person {
    Person(int number, bool woman, Trade trade, int age = 0);  // age 0: as the number has it

    int number;
    bool woman;
    Trade trade;
    int age;
    Colour skin, hair, robe, trim, lining;
    Hat hat;
    Beard beard;
    Colour lips;
    Face face;
    int hairStyle = 0, fringe = 0;          // of women
    double jaw, eyes, slant, brows, smile;  // around 1, slant and smile around 0
    double turn = 0;                        // of the head: -1 a third to the left of the picture, 1 to the right
    double gap, chin;                       // how far the eyes stand apart, how long the chin is: around 0
    double level = 0, lift = 0, low = 0;  // how far down the eyes sit, how high the brows are over them, and the mouth
    double lashes = 1;                    // of women: how thick
    Colour iris{0, 0, 0, 0}, lids{0, 0, 0, 0};   // when they can be seen: of the eyes, and painted over them
    int rank = 0;                                // 1 to 18 puts on the robe of that rank
    std::string over{};                          // the dress: "apron", "cape", "shawl", "vest" or "prison"
    bool narrow = false;                         // sleeves, for work
    bool hatted = false;                         // a woman wears the hat in place of her bun
    double build = 1;                            // how wide somebody is
    double wings = 1;                            // how long those of an official's hat are
    int title = 0;                               // above all ranks: 1 a king, 2 an emperor
    std::string pole{}, back{}, holds{};         // symbols: on a rod over the shoulder, slung behind, in both hands
    std::string grips{};                         // a tool or a weapon in the fist
    bool disarmed = false;                       // nor has he what his trade usually holds
    std::string yoke{};                          // what fills two baskets on a pole across the shoulders, or "nothing"
    bool scar = false, patch = false;            // on the face, over an eye
    Colour scarf{0, 0, 0, 0}, mask{0, 0, 0, 0};  // around the neck, before the mouth: when they can be seen
    Pose pose{};
};

void dressForRank(Person& who);
Person inPrison(Person who);  // all wear the same there; to be drawn with his own head

inline bool isBareArmed(const Person& who) { return who.trade == Trade::rogue || who.trade == Trade::worker; }

// Both stand in a picture of 400 x 600: the face around (200, 103), the feet at 590.
void drawRobe(Canvas& canvas, const Person& person);
void drawBody(Canvas& canvas, const Person& person);  // the robe without its sleeves
void drawArm(Canvas& canvas, const Person& person, int which);
Point holdOf(const Person& person, int which);  // the middle of the fist, or what lies on a flat hand
void drawHead(Canvas& canvas, const Person& person);
void drawHat(Canvas& canvas, const Person& person);  // an official's, alone, around the middle of a face
void drawBackHair(Canvas& canvas, const Person& person);

// held.cpp: in drawing order, the load behind somebody, its strap, and what the hands hold
void drawLoad(Canvas& canvas, const Person& person);
void drawSling(Canvas& canvas, const Person& person, const Shape& chest);
void drawHeld(Canvas& canvas, const Person& person);
bool isArmed(const Person& person);          // with something in one fist
Arm armOf(const Person& person, int which);  // as posed, or as it rests with what is held

void drawFist(Canvas& canvas, Point at, Colour skin, double degrees);  // of nobody; the arm comes from the left
void drawBadge(Canvas& canvas, const Person& person);                  // of a rank or a title, on the chest
bool showsChest(const Person& person);                                 // or arms and what they hold hide a third of it

Box coverOf(const Canvas& canvas);  // the part of a picture that has been drawn on

/// Works around the middle of the face, in a head that is turned.
void aroundFace(Canvas& canvas, const Person& person, const std::function<void()>& work);
bool showsEars(const Person& person);

void drawYoungHead(Canvas& canvas, const Person& person);  // these by drawHead
void drawPlaits(Canvas& canvas, const Person& person);
void drawWomansHair(Canvas& canvas, const Person& person);
void drawHairCap(Canvas& canvas, const Person& person);
void drawRareHat(Canvas& canvas, const Person& person);  // those from the straw hat on

}  // namespace art
