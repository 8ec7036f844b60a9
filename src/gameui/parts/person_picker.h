// Choose a servant, a wife or a child: one by a button of his row, or several with a tick each.
//
//   struct BookChooseView : PersonPicker {
//       explicit BookChooseView(Id desk) : PersonPicker({.title = "派遣", .rows = [desk] { return students(desk); }})
//       {}
//   };
//
// Most need no layout of their own. Otherwise it is `use common/personList` or, for several, `use common/personTicks`:
// the list "listView", and if they are there "title", "header", "empty", "sort1" to "sort3", "slots", "total", "okBtn".
// Rows are `use common/personRow`: "portrait" with "face", "name", "line1" to "line4" with "caption" and "value",
// "btn1", "btn2", "mark", "checkBox", "mask"; a row may lack any of them.
#pragma once
#include <optional>
#include "gameui/dialog.h"
#include "gameui/list.h"
#include "gameui/parts/part.h"

/// Draws a portrait into a frame that holds a picture "face".
using Face = std::function<void(const Node& frame)>;
Face servantFace(Id servant);  // one of the player's own: in what he wears and the frame of his rank
Face wifeFace(Id wife);        // in what she wears
Face pictureFace(std::string path);

/// `close` ends the picker: call it at once, hand it to a request's `then`, or leave it.
struct PickButton {
    std::string text{};
    std::function<void(Call close)> run{};
    bool red = false, on = true;
};

struct PersonRow {
    Id id = 0;
    Face face{};
    std::string name{}, mark{};                                // the mark stands in place of buttons: "已派遣"
    std::vector<std::pair<std::string, std::string>> lines{};  // caption and value, four at most
    std::vector<PickButton> buttons{};                         // two at most
    std::function<void(const Node& box)> more{};               // what only this list draws
};

/// For lists of people that are part of a screen: `List<PersonRow> strip_{*this, "strip", "union/stripItem",
/// fillPerson}`
void fillPerson(const Node& box, const PersonRow& row);

struct PickSort {
    std::string text{};
    std::function<void()> run{};  // changes the order that `rows` gives; the picker draws again
    bool isCurrent = false;       // among several
};

struct SeveralSpec {
    enum class Order { picked, newestFirst, rows };  // of the slots, and of what `done` gets
    std::int64_t most = 5;                           // above a hundred it counts as that
    std::vector<Id> chosen{};                        // at opening; whoever has no row is dropped
    bool giveBack = true;                            // a chosen one may be taken out again
    Order order = Order::picked;
    std::function<std::string(const std::vector<Id>&)> total{};  // may carry colour codes; none: "已选择：2/5"
    std::string fullTip{}, leaveQuestion{};  // one too many; the key of what closing asks after a change
    std::function<void(std::vector<Id> chosen, Call close)> done{};
};

struct PersonPickerSpec {
    std::string layout{}, row = "common/personRow";  // empty: the shared one that fits
    std::string title{}, header{}, empty{};          // empty: as the layout has them
    /// Filtered and in order; first asked when the view is built.
    std::function<std::vector<PersonRow>()> rows = [] { return std::vector<PersonRow>(); };
    std::function<std::vector<PickSort>()> sorts{};
    std::optional<SeveralSpec> several{};
    std::function<void()> closed{};  // however it has gone
};

class PersonPicker : public Dialog {
public:
    explicit PersonPicker(PersonPickerSpec spec);
    void refill();  // the chosen ones stay

    void close() override;

private:
    void fill(const Node& box, const PersonRow& row);
    void showSorts();
    void showChosen();
    void toggle(Id person);
    Call closer();

    const PersonPickerSpec spec_;
    List<PersonRow> list_;
    std::vector<Id> chosen_{};
    bool isChanged_ = false;
};
