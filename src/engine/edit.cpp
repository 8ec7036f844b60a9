/*
 * Holds, edits and draws one line of text. Keyboard sends typed text, compositions and keys to the
 * focused EditFace, while the setters of Edit reach the same face through its handle. Changes to
 * the text or the cursor end in show(), which lays out label, selection and caret anew from the
 * fields. Handlers are called inside events of the loop and may set the text or move the focus, so
 * the order of state changes and calls matters. The cursor counts bytes but must stand between
 * characters, which before() and after() see to.
 */
#include "engine/edit.h"
#include <algorithm>
#include "engine/control.h"
#include "engine/engine.h"
#include "engine/text.h"

namespace engine {

// Characters are whole UTF-8 sequences.
static bool isInside(char byte) { return (static_cast<unsigned char>(byte) & 0xC0) == 0x80; }
// Each character has exactly one byte that is not a continuation, so counting those counts
// characters.
static std::ptrdiff_t countOf(std::string_view text) {
    return std::ranges::count_if(text, [](char c) { return !isInside(c); });
}
// The start of the next character: in "aé" from 1 to 3. At the end it stays there, as min() takes
// back the step too far.
static std::size_t after(std::string_view text, std::size_t place) {
    do ++place;
    while (place < text.size() && isInside(text[place]));
    return std::min(place, text.size());
}
// The start of the character before: in "aé" from 3 over 2, which is inside, to 1. At 0 it stays
// 0.
static std::size_t before(std::string_view text, std::size_t place) {
    while (place > 0 && isInside(text[--place])) {
    }
    return place;
}

class EditFace : public Face {
public:
    using Event = Edit::Event;
    explicit EditFace(std::string_view background) : background_(background) {}

    void start() override {
        if (!background_.empty()) backdrop(node(), background_);
        window_ = node().add(group()).anchor(0, 0).clip(true);
        selection_ = window_.add(panel({0, 0}, {0x66, 0x99, 0xCC, 128})).anchor(0, 0.5f).visible(false);
        label_ = window_.add(label("")).anchor(0, 0.5f);
        // Never shown: show() sets texts here to learn their width, such as that of the part
        // before the cursor.
        measure_ = window_.add(label("")).visible(false);
        caret_ = window_.add(panel({2, 0}, style_)).visible(false);
        resized();
    }
    void resized() override {
        constexpr float margin = 14;
        const Size size = item().size;
        // A control narrower than both margins gets a window of width 0, not a negative one.
        window_.place(margin, 0).size({std::max(0.0f, size.w - 2 * margin), size.h});
        show();
    }
    bool control() const override { return true; }
    void tapped() override { theEngine().keyboard.focus(node()); }

    // Text set by the program: the limit does not apply, no event is told, and the cursor goes to
    // the end.
    void text(std::string_view words) override {
        text_ = words;
        cursor_ = text_.size();
        isSelected_ = false;
        show();
    }
    std::string text() const override { return text_; }

    // The keyboard
    void focus(bool on) {
        isFocused_ = on;
        isSelected_ = on && isMasked_ && !text_.empty();  // nobody sees what he would add to
        composed_.clear();
        caretBlinks_.stop();
        // The timer holds its own handle to the caret and not the face. The one before was stopped
        // above, so two never blink against each other.
        if (on) caretBlinks_ = caret_.every(0.5, [caret = caret_] { caret.visible(!caret.visible()); });
        // Comes before `ended` is told, so whoever hears that reads the cleaned text.
        if (!on && cleansAtEnd) clean();
        show();
        tell(on ? Event::began : Event::ended);
    }
    void type(std::string_view typed) {
        composed_.clear();
        // Tells `changed` by itself, so typing over a selection tells it twice: for the empty
        // text, then for the new one.
        if (isSelected_ && !typed.empty()) eraseAll();
        std::string fits;
        for (std::size_t i = 0; i < typed.size(); i = after(typed, i)) {
            // Counts characters, not bytes, and keeps what still fits: with a limit of 5 and
            // "abcd" there, "xyz" adds only "x".
            if (limit > 0 && countOf(text_) + countOf(fits) >= limit) break;
            // Drops codes below the space, so line breaks in pasted text vanish and it stays one
            // line.
            if (static_cast<unsigned char>(typed[i]) >= ' ') fits += typed.substr(i, after(typed, i) - i);
        }
        text_.insert(cursor_, fits);
        cursor_ += fits.size();
        show();
        if (!fits.empty()) tell(Event::changed);
    }
    void compose(std::string_view words) {
        // Kept apart from text_: it is drawn at the cursor, but text() does not return it and the
        // limit does not count it.
        composed_ = words;
        if (isSelected_ && !words.empty()) eraseAll();
        show();
    }
    /// Return and Tab also mean something to whoever looks after the whole screen.
    bool press(std::string_view key) {
        if (!composed_.empty()) return true;  // the input method uses it
        if (key == "Return") finish();
        if (key == "Return" || key == "Tab") return false;
        if (key == "Escape" || key == "Back") {
            theEngine().keyboard.focus({});
            return key == "Back" || !text_.empty();  // who has typed nothing wants to leave the screen
        }
        if (key == "Ctrl+C" || key == "Ctrl+X") copy(key == "Ctrl+X");
        else if (key == "Ctrl+V") type(theEngine().system.clipboard());
        else if (key == "Ctrl+A") isSelected_ = !text_.empty();
        else change(key);
        show();
        // Also for keys that change() does not know: while the input has the keyboard, they go no
        // further.
        return true;
    }

    void placeholder(std::string_view words, Colour colour) {
        placeholder_ = words;
        placeholderColour_ = colour;
        show();
    }
    void style(float points, Colour colour) {
        points_ = points;
        style_ = colour;
        show();
    }
    void masked(bool masked) {
        isMasked_ = masked;
        show();
    }

    int limit = 0;
    bool cleansAtEnd = false;
    Handler<std::string(std::string)> filter;
    Handler<void(Event)> onEvent;

private:
    void tell(Event event) {
        if (onEvent) item().scene->loop.event([&] { call(onEvent, event); });
    }
    void clean() {
        // Goes through text(), so the cursor moves to the end and `changed` is not told.
        if (filter) item().scene->loop.event([&] { text(call(filter, text_)); });
    }
    void finish() {
        clean();
        tell(Event::returned);
        // The handler of `returned` may have focused the next input; only if the focus is still
        // here is it given up.
        if (theEngine().keyboard.focused() == node()) theEngine().keyboard.focus({});
    }
    void change(std::string_view key) {
        const bool erases = key == "Backspace" || key == "Delete";
        if (erases && isSelected_) return eraseAll();
        if (key == "Backspace") erase(before(text_, cursor_), cursor_);
        else if (key == "Delete") erase(cursor_, after(text_, cursor_));
        else if (key == "Left") cursor_ = isSelected_ ? 0 : before(text_, cursor_);
        else if (key == "Right") cursor_ = isSelected_ ? text_.size() : after(text_, cursor_);
        else if (key == "Home") cursor_ = 0;
        else if (key == "End") cursor_ = text_.size();
        else return;
        isSelected_ = false;
    }
    void copy(bool cuts) {
        if (!isSelected_ || isMasked_) return;  // a password stays where it is
        theEngine().system.copy(text_);
        if (cuts) eraseAll();
    }
    void eraseAll() { erase(0, text_.size()); }
    void erase(std::size_t from, std::size_t to) {
        // Backspace at the start and Delete at the end come here with an empty range and must not
        // tell `changed`.
        if (from == to) return;
        text_.erase(from, to - from);
        cursor_ = from;
        isSelected_ = false;
        show();
        tell(Event::changed);
    }

    std::string seen(std::string_view text) const {
        std::string dots;
        // One dot for each character, so "é" gives one though it has two bytes.
        for (std::ptrdiff_t i = countOf(text); isMasked_ && i > 0; --i) dots += "●";
        return isMasked_ ? dots : std::string(text);
    }
    void show() {
        cursor_ = std::min(cursor_, text_.size());
        // What is being composed stands between the two parts of the text, and the caret comes
        // after it.
        const std::string head = seen(std::string_view(text_).substr(0, cursor_)) + composed_;
        const std::string words = head + seen(std::string_view(text_).substr(cursor_));
        const bool isEmpty = words.empty();
        label_.as<Label>().fontSize(points_).colour(isEmpty ? placeholderColour_ : style_);
        label_.text(isEmpty ? placeholder_ : words);
        measure_.as<Label>().fontSize(points_);
        const float caret = measure_.text(head).as<Label>().textSize().w;
        const float whole = isSelected_ ? measure_.text(words).as<Label>().textSize().w : 0;
        const Size view = window_.size();
        // In a view 200 wide with the caret at 250, left is 200 - 250 - 2 = -52, which puts the
        // caret at 199. Shorter texts stay at 0, and without the focus the beginning is shown.
        const float left = isFocused_ ? std::min(0.0f, view.w - caret - 2) : 0;  // what is typed stays in view
        label_.place(left, view.h / 2);
        selection_.visible(isSelected_).size({whole, points_ * 1.3f}).place(left, view.h / 2);
        // Each change makes the caret visible again, wherever its blinking was.
        caret_.visible(isFocused_).size({2, points_}).place(left + caret + 1, view.h / 2);
    }

    std::string background_, text_, composed_, placeholder_;
    std::size_t cursor_ = 0;  // in bytes
    Colour style_{0, 0, 0, 255}, placeholderColour_{128, 128, 128, 255};
    float points_ = 24;
    bool isMasked_ = false, isFocused_ = false;
    bool isSelected_ = false;  // all of it
    Node window_, selection_, label_, measure_, caret_;
    Alarm caretBlinks_;
};

bool Edit::fits(const Node& node) { return Scene::face<EditFace>(node); }

Edit Edit::onEvent(std::function<void(Event)> told) const {
    return change<EditFace>(*this, [&](EditFace& face) { face.onEvent = handler(std::move(told)); });
}
Edit Edit::placeholder(std::string_view words, Colour colour) const {
    return change<EditFace>(*this, [&](EditFace& face) { face.placeholder(words, colour); });
}
Edit Edit::style(float points, Colour colour) const {
    return change<EditFace>(*this, [&](EditFace& face) { face.style(points, colour); });
}
Edit Edit::limit(int characters) const {
    // Works on what is typed from now on; a longer text that is already there is not cut.
    return change<EditFace>(*this, [&](EditFace& face) { face.limit = characters; });
}
Edit Edit::masked(bool masked) const {
    return change<EditFace>(*this, [&](EditFace& face) { face.masked(masked); });
}
Edit Edit::filter(std::function<std::string(std::string)> clean, bool atEnd) const {
    return change<EditFace>(*this, [&](EditFace& face) {
        face.filter = handler(std::move(clean));
        face.cleansAtEnd = atEnd;
    });
}

Make edit(Size size, std::string_view background) { return Make(std::make_unique<EditFace>(background), size); }

// ---- the keyboard

/// In one event: a handler may remove the input that called it.
template <class Change> static void inEvent(const Node& edit, Change&& change) {
    // The face is looked up inside the event, and a node without an EditFace, such as an empty
    // one, is passed over.
    theEngine().loop.event([&] {
        if (auto* face = Scene::face<EditFace>(edit)) change(*face);
    });
}

void Keyboard::focus(const Node& edit) {
    if (edit == focused_) return;
    // focused_ changes before the old input hears of it, so its handler of `ended` already finds
    // the new one in focused(). Then the new input tells `began`.
    inEvent(std::exchange(focused_, edit), [](EditFace& face) { face.focus(false); });
    inEvent(edit, [](EditFace& face) { face.focus(true); });
}

void Keyboard::type(std::string_view text) const {
    inEvent(focused_, [&](EditFace& face) { face.type(text); });
}

void Keyboard::compose(std::string_view text) const {
    inEvent(focused_, [&](EditFace& face) { face.compose(text); });
}

bool Keyboard::press(std::string_view key) const {
    bool isUsed = false;
    // press() returns isUsed right after this, so it relies on the loop making the call before
    // event() returns. With no input focused it stays false, and others get the key.
    inEvent(focused_, [&](EditFace& face) { isUsed = face.press(key); });
    return isUsed;
}

}  // namespace engine
