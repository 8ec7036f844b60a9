// How somebody stands or sits: where his joints are, in the picture of 400 x 600 that robes are drawn in.
#pragma once
#include <array>
#include <string>
#include <vector>
#include "recipe.h"

namespace art {

enum class Grasp { sleeve, fist, open, flat, point, pinch };  // "sleeve": the hand stays in it

struct Arm {
    Point hand{}, elbow{};  // {} rests, or falls where it will
    Grasp grasp = Grasp::fist;
    double degrees = 0;   // how far the hand is turned at the wrist
    bool behind = false;  // the back
};

/// A sign of symbols.txt that is with somebody.
struct Thing {
    std::string name;
    Point at;
    double size = 100, degrees = 0;
    int hand = -1;  // the one that holds it, in place of "at"
};

/// Of pairs the first is at the left of the picture.
struct Pose {
    Point waist{200, 285};
    double lean = 0, tilt = 0, turn = 0;  // the trunk and the head to the right, in degrees; the trunk by a third
    std::array<Arm, 2> arms{};
    std::array<Point, 2> knees{{{176, 440}, {224, 440}}}, feet{{{168, 588}, {232, 588}}};
    bool seated = false;
    std::vector<Thing> behind{}, held{}, before{};  // the body; between body and sleeves; all

    Point ofTrunk(Point resting) const;  // where a place of the upright body is now
};

void readPose(Pose& pose, const Values& told);

}  // namespace art
