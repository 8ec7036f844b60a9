// The nursery with its seats, the dialog for names, and the card of a child who has passed the exam.
#pragma once
#include "game/child/child.h"
#include "gameui/list.h"
#include "gameui/parts/float_text.h"
#include "gameui/parts/text_prompt.h"

namespace game::child {

class ChildView : public Screen {
public:
    ChildView();
    void close() override;
    void leaveStage() override;

private:
    struct Progress {  // of a child, as it is shown
        Id child = 0, level = 0, exp = 0, power = 0, mostPower = 0;
        bool isReady = false;
        friend bool operator==(const Progress&, const Progress&) = default;
    };

    const Child* childAt(Id seat) const;
    const Child* chosen() const { return childAt(currentIndex_); }

    void refill();
    void fillSeat(const Node& box, Id seat) const;
    void tapSeat(Id seat);
    void showSeatBar();

    void showDetails();
    void showProgress(const Child& child);
    void showLesson(const Progress& before) const;
    void showAction(const Child& child);
    void speak() const;

    void fosterBack();
    void upTypeFunc(Lesson lesson, Id seat) const;

    ChildProxy& children_ = proxy<ChildProxy>();
    Children minors_{};
    Id currentIndex_ = std::exchange(children_.opensAt, 1);  // the chosen seat
    Id redState_ = 0, oneKeyState_ = 0;                      // what those buttons do
    bool hasSpoken_ = false;
    Progress progress_{};

    const Node details_ = at("Image_loadBg"), sheet_ = details_.at("Image_41");
    List<Id> seats_;  // by their numbers; the last row offers one more
    FloatText gains_{
        *this, "Image_loadBg/box_txtEffect", {.points = 34, .rise = 200, .colour = {255, 226, 120}, .pause = 0.25}};
    engine::Alarm sparkle_{};
};

struct ReNameView : TextPrompt {
    explicit ReNameView(Id purpose);
};

struct ChildExamView : Dialog {
    ChildExamView();
};

}  // namespace game::child
