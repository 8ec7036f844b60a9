// The hall of the academy, and the choice of those who study in it.
#pragma once
#include "game/book/book.h"
#include "gameui/parts/person_picker.h"
#include "gameui/parts/seat_hall.h"

namespace game::book {

class BookView : public Screen {
public:
    BookView();
    void close() override;

private:
    void draw() const;

    SeatHall desks_;
};

struct BookChooseView : PersonPicker {
    explicit BookChooseView(Id desk);
};

struct StudySetChooseView : PersonPicker {
    StudySetChooseView();
};

}  // namespace game::book
