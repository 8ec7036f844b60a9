// A face and what goes on in it. Its features have names, which a number chooses for good and a line may say.
#pragma once
#include <map>
#include <stdexcept>
#include <string>
#include "canvas.h"

namespace art {

class Values;
struct Person;

/// Of all shapes of a feature the one with this name.
template <class Known> const Known& known(const std::map<std::string, Known>& all, const std::string& name) {
    const auto found = all.find(name);
    if (found == all.end()) throw std::runtime_error("no face has \"" + name + "\"");
    return found->second;
}

struct Face {
    std::string shape, eye, brow, nose, mouth;
    std::string locks;  // how a woman's hair falls
    std::string mark;   // painted on the forehead
    std::string cheek;  // what is on the cheeks: make-up, or what her work leaves there
    std::string mole;   // where it sits
    bool freckles = false, dimples = false, blush = false, glasses = false;
    std::string mood = "calm", says;  // the second is how she greets
    bool blinks = false, speaks = false;
};

Face faceOf(int number, bool woman, int age);
Face youngFace(int number, bool girl);
void readFace(Face& face, const Values& look);  // what a line or a recipe says of it

/// How somebody feels: what that does to a face at rest.
struct Mood {
    double browUp = 0, browTurn = 0;  // degrees: the inner ends rise with worry and fall with anger
    double lid = 0, under = 0;        // how far the upper and the lower lid close, up to 1
    Point gaze{};
    double smile = 0, open = 0;  // of the mouth
    double flush = 0;            // of the cheeks
    double skew = 0;             // one brow and one corner of the mouth are higher
    const char* more = "";       // drawn over all else
    bool merry = false;          // closed eyes are bent upwards
    bool wink = false;           // one of them is closed
    bool tongue = false;         // its tip shows
};
const Mood& moodOf(const Person& who);

// All around the middle of the face, as in head.cpp.
void drawSkin(Canvas& canvas, const Person& who);
void coverFace(Canvas& canvas, const Person& who);  // all that moves in it; while he speaks, that is his mouth
void drawFeatures(Canvas& canvas, const Person& who);
void drawMore(Canvas& canvas, const Person& who);  // over hair and hat: sweat, tears
void drawMouth(Canvas& canvas, const Person& who);
void drawEye(Canvas& canvas, const Person& who, double side);  // 1 for the right one of the picture, -1 for the left

}  // namespace art
