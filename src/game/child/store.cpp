/*
 * Answers questions about the children from the server's records and the tables. The lists are
 * filtered copies of sc::son().sonList, each taken for a range of states, while getChildById()
 * points into that list itself. Seats and spoken lines depend on the order in the list, so the
 * filter keeps it.
 */
#include <algorithm>
#include "conf/child.h"
#include "conf/conf.h"
#include "conf/wife.h"
#include "game/child/child.h"

namespace game::child {

namespace State = wire::SomState;

bool isGrowing(const Child& child) { return child.state > State::tName && child.state < State::Student; }

Id topLevel(const Child& child) { return conf().minor[child.talent].level_max; }

std::string minorIcon(const Child& child) {
    return child.state <= State::baby ? "assetsRes/res/child/baby/1.png" : getChildMinorIconUrl(child.cpoto, child.sex);
}

std::string looking(const std::string& picture, std::string_view how) {
    // "a/b.png" with "love" becomes "a/b_love.png"; an empty path stays empty.
    return picture.empty() ? picture : picture.substr(0, picture.rfind('.')) + "_" + std::string(how) + ".png";
}

std::string withFace(const std::string& picture, Id who) {
    constexpr Id faces = 6;
    // Adding number / faces shifts every block of six ids by one, so ids six apart differ: 1 gives
    // face 1 and 7 gives face 2. Id 11 gives 0, the plain picture.
    const auto number = static_cast<std::uint64_t>(who), face = (number + number / faces) % faces;
    return face == 0 ? picture : looking(picture, toText(face));
}

std::string honorName(Id honor) { return conf().adult[honor].name; }

std::string motherName(const Child& child) { return conf().wife[child.mom].wname; }

Id motherLove(const Child& child) {
    const auto* mother = findById(sc::wife().wifeList, child.mom);
    // A mother who is not in the list counts as 0.
    return mother ? mother->love : 0;
}

engine::Colour colourOf(Id sex) { return sex == boy ? engine::Colour{26, 80, 128} : engine::Colour{150, 46, 76}; }

// Both ends of the range are included.
static Children inStates(Id first, Id last) {
    Children found = sc::son().sonList;
    std::erase_if(found, [=](const auto& child) { return child.state < first || child.state > last; });
    return found;
}

const Child* ChildProxy::getChildById(Id id) const { return findById(sc::son().sonList, id); }
Children ChildProxy::minorList() const { return inStates(State::tName, State::Student); }
Children ChildProxy::minorActList() const { return inStates(State::baby, State::Child); }
Children ChildProxy::adultList1() const { return inStates(State::loser, State::timeout); }
Children ChildProxy::sonMarryList() const { return inStates(State::loser, State::loser); }

Children ChildProxy::adultList2() const {
    Children married = inStates(State::ok, State::huen);
    // Equal times keep the order of the list.
    std::ranges::stable_sort(married, std::greater(), &Child::sptime);
    return married;
}

/// A talent has two lines for boys and two for girls. Those who can talk take turns, beginning with the second.
Id ChildProxy::musicOf(Id id) const {
    constexpr Id babble = 21, linesOfBoys = 10;
    bool takesSecond = false;
    for (const Child& child : minorList()) {
        if (child.state > State::baby) takesSecond = !takesSecond;
        if (child.id != id) continue;
        if (child.state <= State::baby) return babble;
        if (child.sex != boy && child.sex != girl) return 0;
        return (child.sex == girl ? linesOfBoys : 0) + 2 * child.talent - (takesSecond ? 0 : 1);
    }
    return 0;
}

}  // namespace game::child
