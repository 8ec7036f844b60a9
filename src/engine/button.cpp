/*
 * Turns touches into the look of buttons and the state of check boxes. Both faces build their
 * pictures as child nodes in start. A button keeps separate flags for pressed, highlit and bright,
 * and a change of these or of the paths ends in show, which picks one picture. A check box has no
 * flag of its own: whether its tick is visible is its state.
 */
#include "engine/button.h"
#include "engine/control.h"
#include "engine/engine.h"
#include "engine/reach.h"

namespace engine {

// ---- buttons

class ButtonFace : public Face {
public:
    ButtonFace(std::string_view normal, std::string_view title) : normal_(normal), words_(title) {}

    void start() override {
        picture_ = backdrop(node(), normal_);
        // Without words no label is made here; title makes it on first demand.
        if (!words_.empty()) text(words_);
    }
    bool control() const override { return true; }
    void touched(const Touch& touch) override {
        // Any other phase releases the button, and so does a finger that slides out; sliding back
        // in presses it again.
        const bool isDown = touch.phase == Touch::Phase::began || touch.phase == Touch::Phase::moved;
        press(isDown && item().rect().holds(touch.place));
    }
    void tapped() override {
        const auto& hook = theEngine().touches.onClick;
        if (hook && item().extras && item().extras->tap) hook();
    }

    void text(std::string_view words) override { title().text(words); }
    std::string text() const override { return title_.text(); }
    void image(std::string_view path) override { images(path, pressedPath_, disabledPath_); }
    void images(std::string_view normal, std::string_view pressed, std::string_view disabled) {
        normal_ = normal;
        pressedPath_ = pressed;
        disabledPath_ = disabled;
        show();
    }
    void bright(bool bright) {
        isBright_ = bright;
        // Grey is the fallback when no disabled picture has been given up to this call.
        node().grey(!bright && disabledPath_.empty());
        show();
    }
    void highlight(bool on) {
        isHighlit_ = on;
        show();
    }
    Label title() {
        if (title_) return Label(title_);
        const Size size = item().size;
        title_ = node().add(label("")).place(size.w / 2, size.h / 2).follow(Edge::both, Edge::both);
        return Label(title_).align(Align::centre, Align::centre);  // also when the button grows
    }
    const std::string& normal() const { return normal_; }

private:
    void press(bool pressed) {
        // A finger that moves about within the button changes nothing, so the scene hears only of
        // real changes.
        if (std::exchange(isPressed_, pressed) == pressed) return;
        // Without a pressed picture the button shrinks to 95 percent instead.
        item().pressed = pressed && pressedPath_.empty() ? 0.95f : 1;
        item().scene->moved(item());
        show();
    }
    /// A picture that is missing changes nothing.
    void show() {
        // The later test wins: disabled goes before pressed, and pressed before normal.
        std::string wanted = normal_;
        if ((isPressed_ || isHighlit_) && !pressedPath_.empty()) wanted = pressedPath_;
        if (!isBright_ && !disabledPath_.empty()) wanted = disabledPath_;
        if (wanted == shown_) return;
        // If the wanted picture cannot be loaded, the previous one is set again and shown_ stays
        // as it was, so the next change tries anew.
        if (picture_.image(wanted).as<Picture>().loaded()) shown_ = wanted;
        else picture_.image(shown_);
    }

    // shown_ starts as a copy of normal_ and must therefore be declared after it.
    std::string normal_, pressedPath_, disabledPath_, shown_ = normal_, words_;
    Node picture_, title_;
    bool isPressed_ = false, isHighlit_ = false, isBright_ = true;
};

bool Button::fits(const Node& node) { return Scene::face<ButtonFace>(node); }

Button Button::images(std::string_view normal, std::string_view pressed, std::string_view disabled) const {
    return change<ButtonFace>(*this, [&](ButtonFace& face) { face.images(normal, pressed, disabled); });
}
Button Button::bright(bool bright) const {
    return change<ButtonFace>(*this, [&](ButtonFace& face) { face.bright(bright); });
}
Button Button::highlight(bool on) const {
    return change<ButtonFace>(*this, [&](ButtonFace& face) { face.highlight(on); });
}
Label Button::title() const {
    auto* face = Scene::face<ButtonFace>(*this);
    // For a node that is no button the label wraps an empty node.
    return face ? face->title() : Label(Node());
}

std::string normalPicture(const Node& button) {
    const auto* face = Scene::face<ButtonFace>(button);
    return face ? face->normal() : "";
}

Make button(std::string_view normal, std::string_view title) {
    return Make(std::make_unique<ButtonFace>(normal, title));
}

// ---- check boxes

class CheckBoxFace : public Face {
public:
    CheckBoxFace(std::string_view box, std::string_view tick) : boxPath_(box), tickPath_(tick) {}

    void start() override {
        box_ = backdrop(node(), boxPath_);
        tick_ = backdrop(node(), tickPath_).visible(false);
    }
    bool control() const override { return true; }
    void image(std::string_view path) override { box_.image(path); }
    void tapped() override {
        // Switched before the call, so a handler that asks for checked already gets the new state.
        tick_.visible(!tick_.visible());
        if (onChange) call(onChange, tick_.visible());
    }
    const Node& tick() const { return tick_; }

    Handler<void(bool)> onChange;

private:
    std::string boxPath_, tickPath_;
    Node box_, tick_;
};

bool CheckBox::fits(const Node& node) { return Scene::face<CheckBoxFace>(node); }

CheckBox CheckBox::checked(bool checked) const {
    // Sets the tick directly and not through tapped, the only place that calls onChange.
    return change<CheckBoxFace>(*this, [&](CheckBoxFace& face) { face.tick().visible(checked); });
}
bool CheckBox::checked() const {
    const auto* face = Scene::face<CheckBoxFace>(*this);
    return face && face->tick().visible();
}
CheckBox CheckBox::onChange(std::function<void(bool)> changed) const {
    return change<CheckBoxFace>(*this, [&](CheckBoxFace& face) { face.onChange = handler(std::move(changed)); });
}

Make checkBox(std::string_view box, std::string_view tick) { return Make(std::make_unique<CheckBoxFace>(box, tick)); }

}  // namespace engine
