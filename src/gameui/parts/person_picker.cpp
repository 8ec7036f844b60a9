/*
 * Fills boxes with people and runs a dialog that picks one or several of them. Entering, a redraw
 * of the view, a sort button or a tick leads to refill, which asks the spec for fresh rows, drops
 * chosen ids without a row, and then shows list, sort buttons and slots. Rows and slots read the
 * chosen ids while they are drawn, so these are put right first. With several, "okBtn" hands them
 * to `done` together with a call that closes the dialog.
 */
#include "gameui/parts/person_picker.h"
#include <algorithm>
#include "engine/markup.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/keys.h"
#include "gameui/pictures.h"
#include "gameui/rich_text.h"
#include "sc/family.h"

constexpr int mostLines = 4, mostButtons = 2, mostSorts = 3;

/// Heads have several shapes: each becomes as large as fits into its place.
static void fitFace(const Node& face) {
    // A picture of 200 × 160 in a place of 100 × 120 gets min(0.5, 0.75) = 0.5. Without a size of
    // its own it would divide by zero, so its scale is then left alone.
    const Size room = face.laidOut().size, own = face.as<Picture>().natural().size();
    if (own.w > 0 && own.h > 0 && room.w > 0) face.scale(std::min(room.w / own.w, room.h / own.h));
}

Face servantFace(Id servant) {
    return [servant](const Node& frame) {
        // Looked up at each drawing, so the frame follows his present rank; a servant not in the
        // player's list gets the frame of rank 1.
        const auto* own = findById(sc::hero().heroList, servant);
        forServantFace(frame, servant, wornByServant(servant), own ? own->senior : 1);
        fitFace(frame.at("face"));
    };
}

Face wifeFace(Id wife) {
    return [wife](const Node& frame) {
        setWifeHeadImg(frame.image(getServantSeniorIconUrl(1)).at("face"), wife, wornByWife(wife));
        fitFace(frame.at("face"));
    };
}

Face pictureFace(std::string path) {
    return [path = std::move(path)](const Node& frame) {
        fitFace(frame.image(getServantSeniorIconUrl(1)).at("face").image(path));
    };
}

static void showLines(const Node& box, const PersonRow& row) {
    constexpr float halfALine = 12;
    const Node words = box.find("words");  // however many lines there are, they stand in the middle
    // With two of four lines, two are missing and "words" goes 24 below its laid-out place.
    // Starting from the layout and not from the present place keeps a box that is filled again
    // from drifting.
    const auto missing = static_cast<float>(std::max<std::ptrdiff_t>(0, mostLines - std::ssize(row.lines)));
    words.place(words.place().x, words.laidOut().place.y - missing * halfALine);
    for (std::size_t i = 0; i < mostLines; ++i) {
        const Node line = box.find("line" + toText(i + 1)).visible(i < row.lines.size());
        if (i >= row.lines.size()) continue;
        const Node caption = line.find("caption").text(row.lines[i].first), value = line.find("value");
        // The caption's text is set first, as the value begins where the caption's width ends.
        value.text(row.lines[i].second).place(caption.place().x + caption.size().w, value.place().y);
    }
}

/// A single button stands in the middle of the two places.
static void showButtons(const Node& box, const PersonRow& row, const Call& close) {
    // A mark makes the count 0, which hides both buttons.
    const std::size_t count = row.mark.empty() ? row.buttons.size() : 0;
    const Node second = box.find("btn2");
    for (std::size_t i = 0; i < mostButtons; ++i) {
        const Node button = box.find("btn" + toText(i + 1)).visible(i < count);
        if (i >= count) continue;
        const PickButton& pick = row.buttons[i];
        const std::string colour = pick.red ? "red" : "green";
        paintButton(button, colour);
        // For places at x 100 and 300 a single button goes to 200. With two buttons, or where the
        // box has no "btn2", both points are the button's own, so the midpoint leaves it where the
        // layout has it.
        const Point own = button.laidOut().place, other = count == 1 && second ? second.laidOut().place : own;
        button.text(pick.text).place((own.x + other.x) / 2, (own.y + other.y) / 2);
        button.onTap([run = pick.run, close] {
            if (const auto kept = run) kept(Call(close));  // it may refill the list, and with that replace this handler
        });
        buttonClickEnabled(button, pick.on);
    }
    box.find("mark").visible(!row.mark.empty()).text(row.mark);
}

static void drawPerson(const Node& box, const PersonRow& row, const Call& close) {
    const Node frame = box.find("portrait").visible(bool(row.face));
    if (frame && row.face) row.face(frame);
    box.find("name").text(row.name);
    showLines(box, row);
    showButtons(box, row, close);
    if (row.more) row.more(box);
}

// No picker stands behind these rows, so the `close` that their buttons receive does nothing.
void fillPerson(const Node& box, const PersonRow& row) {
    drawPerson(box, row, [] {});
}

static std::string layoutFor(const PersonPickerSpec& spec) {
    if (!spec.layout.empty()) return spec.layout;
    return spec.several ? "common.personTicks" : "common.personList";
}

/// Each place is drawn, and a server may name any number.
static PersonPickerSpec withinReason(PersonPickerSpec spec) {
    // `most` sets how many slots showChosen loads each time: 5000 from a server becomes 100, which
    // is then also the limit for choosing.
    constexpr std::int64_t mostPlaces = 100;
    if (spec.several) spec.several->most = std::min(spec.several->most, mostPlaces);
    return spec;
}

// The layout is read before the spec is moved into spec_, and list_ is declared after spec_
// because it is built from spec_.row.
PersonPicker::PersonPicker(PersonPickerSpec spec)
    : Dialog(layoutFor(spec)),
      spec_(withinReason(std::move(spec))),
      list_(*this, "listView", spec_.row, [this](const Node& box, const PersonRow& row) { fill(box, row); }) {
    closeOn("closeEvent");
    for (const auto& [name, text] : {std::pair("title", spec_.title), {"header", spec_.header}, {"empty", spec_.empty}})
        if (!text.empty()) find(name).text(text);
    if (spec_.closed) whenGone(spec_.closed);
    // Rows are asked for only from here on, when the constructor of a derived view has long
    // finished.
    whenEntering([this] { draws([this] { refill(); }); });
    if (!spec_.several) return;
    // spec_ is const, so ticks work on a copy of the ids chosen at opening.
    chosen_ = spec_.several->chosen;
    at("okBtn").onTap([this] { spec_.several->done(chosen_, closer()); });
}

// Calls Dialog::close and so passes over the question that close() may ask. It may be kept for the
// answer to a request, which can come after the dialog has gone, hence whileAlive.
Call PersonPicker::closer() {
    return whileAlive([this] { Dialog::close(); });
}

void PersonPicker::close() {
    // Only toggle sets isChanged_, and it is reached only where `several` is set, so testing
    // isChanged_ first makes reading `several` valid.
    if (isChanged_ && !spec_.several->leaveQuestion.empty()) return confirm(spec_.several->leaveQuestion, closer());
    Dialog::close();
}

void PersonPicker::refill() {
    auto rows = spec_.rows();
    // Gives an iterator into `rows`, so dropping and sorting must be done before `rows` is moved
    // into the list. For rows 7, 3, 9 the chosen 9, 7 are sorted to 7, 9.
    const auto placeOf = [&](Id person) { return std::ranges::find(rows, person, &PersonRow::id); };
    std::erase_if(chosen_, [&](Id person) { return placeOf(person) == rows.end(); });
    if (spec_.several && spec_.several->order == SeveralSpec::Order::rows) std::ranges::sort(chosen_, {}, placeOf);
    find("empty").visible(rows.empty());
    list_.show(std::move(rows));
    showSorts();
    // Comes after list_.show, as the slots look up their people in the list's data.
    if (spec_.several) showChosen();
}

void PersonPicker::fill(const Node& box, const PersonRow& row) {
    drawPerson(box, row, closer());
    if (!spec_.several) return;
    const bool isChosen = std::ranges::count(chosen_, row.id) > 0, isFree = row.mark.empty();
    // The box only shows the state; the tap belongs to the whole row. A marked row shows no box
    // and takes no tap.
    box.find("checkBox").visible(isFree).as<CheckBox>().checked(isChosen).touchable(false);
    // Once `most` are chosen the others are masked, yet a tap on them still reaches toggle, which
    // can then show `fullTip`.
    box.find("mask").visible(!isChosen && std::ssize(chosen_) >= spec_.several->most);
    box.onTap([this, person = row.id] { toggle(person); }).touchable(isFree);
}

void PersonPicker::showSorts() {
    const auto sorts = spec_.sorts ? spec_.sorts() : std::vector<PickSort>();
    for (std::size_t i = 0; i < mostSorts; ++i) {
        const Node button = find("sort" + toText(i + 1)).visible(i < sorts.size());
        if (i >= sorts.size()) continue;
        const std::string colour = sorts[i].isCurrent ? "gold" : "blue";
        paintButton(button, colour).text(sorts[i].text);
        button.onTap([this, run = sorts[i].run] {
            // The order is changed first, since refill asks for the rows again and gets them in
            // the new order.
            run();
            list_.toRow(0);
            refill();
        });
    }
}

void PersonPicker::showChosen() {
    const SeveralSpec& several = *spec_.several;
    const auto counted = [&] {
        return engine::runsOf(lang("book.hasChooseHtml", chosen_.size(), several.most), 24, {0x2C, 0x2C, 0x2C});
    };
    find("total").as<RichText>().runs(several.total ? formatRichText(several.total(chosen_)) : counted());

    const auto slots = find("slots").as<engine::List>();
    // A layout need not have slots; everything below is for them alone.
    if (!slots) return;
    slots.clearRows();
    // The slots are loaded anew each time, one for every place: with `most` 5 and two chosen, 0
    // and 1 are taken and 2 to 4 stay empty. cmp_less compares the unsigned index with the signed
    // limit correctly.
    for (std::size_t i = 0; std::cmp_less(i, several.most); ++i) {
        const bool isTaken = i < chosen_.size();
        const Node slot = slots.append(loadBox("common/personSlot")), frame = slot.at("portrait").visible(isTaken);
        slot.at("remove").visible(isTaken && several.giveBack);
        if (!isTaken) continue;
        // The row must exist: refill has dropped the ids without one and given the same rows to
        // the list just before.
        const PersonRow& row = *findById(list_.data(), chosen_[i]);
        if (row.face) row.face(frame);
        slot.onTap([this, person = row.id] { toggle(person); });
    }
}

// With 4, 7 chosen and room left, a tap on 9 gives 4, 7, 9, or 9, 4, 7 for `newestFirst`; for
// `rows` the refill sorts afterwards. A refused tap returns early and does not count as a change,
// while choosing someone and taking him out again does.
void PersonPicker::toggle(Id person) {
    const SeveralSpec& several = *spec_.several;
    if (std::ranges::count(chosen_, person) > 0) {
        if (!several.giveBack) return;
        std::erase(chosen_, person);
    } else if (std::ssize(chosen_) < several.most) {
        chosen_.insert(several.order == SeveralSpec::Order::newestFirst ? chosen_.begin() : chosen_.end(), person);
    } else {
        if (!several.fullTip.empty()) tip(several.fullTip);
        return;
    }
    isChanged_ = true;
    refill();
}
