// Type a number, look it up, go to what was found.
//
//   FindById find_{*this, "find", {.find = search, .go = join, .found = fillUnion}};   // with the reply:
//   find_.refill()
//
// The place is a group with `use common/findById go=…`: "input", "findBtn", "goBtn", and the sheet "result", which
// holds the texts "line1" to "line4". What else a result shows, `found` looks up in the view.
#pragma once
#include "gameui/parts/filtered_input.h"

struct FindSpec {
    std::string placeholder{}, emptyTip{};                   // without a tip an empty input is looked up like any other
    bool hides = false;                                      // a search hides the result before it
    bool goesByInput = false;                                // `go` takes what stands in the input, searched or not
    std::function<void(const std::string&id)> find{}, go{};  // ten characters at most, as typed
    std::function<bool(const Node& result)> found{};         // fills it, or says that there is none
};

class [[nodiscard]] FindById {
public:
    FindById(const Site& site, std::string_view path, FindSpec spec);
    FindById(const FindById&) = delete;
    void refill();  // the reply to the last search has come

private:
    void search();
    void show(bool isFound) const;

    const Site place_;
    const FindSpec spec_;
    const FilteredInput input_{place_, {.input = "input", .most = 10, .atEnd = false}};
    std::string asked_{}, shown_{};
};
