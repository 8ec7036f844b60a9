// The throne room, the past holders, the card of a holder, and his declaration.
#pragma once
#include "game/palace/palace.h"
#include "gameui/list.h"
#include "gameui/parts/filtered_input.h"
#include "gameui/parts/person_stage.h"

namespace game::palace {

class PalaceView : public Screen {
public:
    PalaceView();

private:
    /// Two holders of a title share one; a vacant title has one, too.
    struct Plaque {
        Id id = 0, chid = 0;
        std::vector<wire::FuserData> kings{};
        int part = 0;  // from 1 where the holders of a title need several plaques
        bool iAmHere() const;
    };

    StageSpec slot(std::size_t holder, std::size_t of);
    void refill();
    std::size_t firstChoice() const;
    void select(std::size_t plaque);
    void page(int way);
    void showPlaque();

    std::vector<Plaque> plaques_{};
    std::optional<std::size_t> selected_{};
    Plaque shown_{};  // it follows the selected one once it is out of sight
    List<Plaque> strip_;
    PersonStage alone_{*this, "holders/one", slot(0, 1)};
    PersonStage left_{*this, "holders/two/left", slot(0, 2)}, right_{*this, "holders/two/right", slot(1, 2)};
};

class KingHistoryView : public Dialog {
public:
    KingHistoryView();

private:
    struct Line {  // a title, a past holder, or else the heads of the columns
        Id chid = 0;
        std::optional<wire::fUserInfo> king{};
    };
    static void fill(const Node& box, const Line& line);

    List<Line> lines_{*this, "listView", "palace/palace3", fill};
};

struct KingDetailView : Dialog {
    explicit KingDetailView(const wire::FuserData& king);
};

class ReNameView : public Dialog {
public:
    explicit ReNameView(Id title);

private:
    const FilteredInput words_{*this, {.input = "gInput/input", .counter = "cntText", .most = 100, .atEnd = false}};
};

}  // namespace game::palace
