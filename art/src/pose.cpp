/*
 * Turns the told words of a pose into joints, grasps and lists of things, and finds where a point
 * of the upright trunk goes when the trunk leans. readPose changes a pose that already exists: a
 * key that is absent leaves its part as it was. Points and places both pass through numbersOf, so
 * a short list ends in zeros.
 */
#include "pose.h"
#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <sstream>

namespace art {

namespace {

/// "120,40,7" as numbers; what is missing is 0.
std::array<double, 5> numbersOf(std::string text) {
    std::ranges::replace(text, ',', ' ');
    std::istringstream words(text);
    std::array<double, 5> result{};
    // After a word that is no number the rest stays 0: "12,x,7" gives 12, 0, 0. Numbers past the
    // fifth are dropped.
    for (double& one : result) words >> one;
    return result;
}

/// "dog*90@320,540,10+cat*60@80,560": the name, the size, the middle and the turn of each thing. "fan*90@left,10" is in
/// that hand.
std::vector<Thing> thingsOf(const std::string& text) {
    std::vector<Thing> things;
    std::istringstream parts(text);
    for (std::string part; std::getline(parts, part, '+');) {
        const auto size = part.find('*'), place = part.find('@');
        std::string where = part.substr(std::min(place, part.size() - 1) + 1);
        const int hand = where.starts_with("left") ? 0 : where.starts_with("right") ? 1 : -1;
        // Two zeros take the place of the word, so that the turn is still the third number:
        // "left,10" becomes "0,0,10".
        if (hand >= 0) where.replace(0, where.find(','), "0,0");
        const auto [x, y, degrees, _, __] = numbersOf(where);
        things.push_back({part.substr(0, size), {x, y}, std::atof(part.c_str() + size + 1), degrees, hand});
    }
    return things;
}

void readArm(Arm& arm, const std::string& side, const Values& told) {
    static const std::map<std::string, Grasp> grasps = {{"fist", Grasp::fist},   {"open", Grasp::open},
                                                        {"flat", Grasp::flat},   {"point", Grasp::point},
                                                        {"pinch", Grasp::pinch}, {"sleeve", Grasp::sleeve}};
    // Replaces the whole arm, grasp, wrist and "behind" included, so it must come before the lines
    // that set those.
    if (told.has(side)) {
        const auto [x, y, elbowX, elbowY, _] = numbersOf(told.text(side));
        arm = {.hand = {x, y}, .elbow = {elbowX, elbowY}};
    }
    if (const auto grasp = grasps.find(told.text(side + "Hand")); grasp != grasps.end()) arm.grasp = grasp->second;
    arm.degrees = told.number(side + "Wrist", arm.degrees);
    if (told.has(side + "Behind")) arm.behind = true;
}

}  // namespace

// Turns the point around the resting waist (200, 285), then moves it to the present one. At a lean
// of 90, a point 100 above the waist ends 100 to its right.
Point Pose::ofTrunk(Point resting) const {
    const double angle = lean * std::numbers::pi / 180, x = resting.x - 200, y = resting.y - 285;
    return {waist.x + x * std::cos(angle) - y * std::sin(angle), waist.y + x * std::sin(angle) + y * std::cos(angle)};
}

void readPose(Pose& pose, const Values& told) {
    readArm(pose.arms[0], "left", told);
    readArm(pose.arms[1], "right", told);
    if (told.has("waist")) {
        const auto [x, y, _, __, ___] = numbersOf(told.text("waist"));
        pose.waist = {x, y};
    }
    for (const auto& [key, pair] : {std::pair{"knees", &pose.knees}, {"feet", &pose.feet}}) {
        if (!told.has(key)) continue;
        // Both points are replaced together: with two numbers told, the second lands on 0, 0.
        const auto [x, y, x2, y2, _] = numbersOf(told.text(key));
        *pair = {{{x, y}, {x2, y2}}};
    }
    pose.lean = told.number("lean", pose.lean);
    pose.tilt = told.number("tilt", pose.tilt);
    pose.turn = told.number("twist", pose.turn);
    if (told.has("seated")) pose.seated = true;
    for (const auto& [key, things] :
         {std::pair{"behind", &pose.behind}, {"held", &pose.held}, {"before", &pose.before}})
        if (told.has(key)) *things = thingsOf(told.text(key));
}

}  // namespace art
