// The two boards on which the server posts its announcements, and how their texts are read: as data, never run.
#pragma once
#include "gameui/dialog.h"
#include "gameui/rich_text.h"

namespace game::home {

/// `"plain", {"large and red", 30, "#FF0000"}` as markup. What is not of this form is one plain item.
std::string formatStr(const std::string& text);
/// `return {{"plain"}, {"large and red", 30, "#FF0000"}}`, of the older board. Anything else is one plain run.
Runs readRuns(const std::string& text);

/// A bar for each announcement. The body of one of them may be open below its bar.
class Board : public Dialog {
public:
    void close() override;

protected:
    Board();
    Node addRow(std::string_view layout, std::function<void(std::size_t row)> tapped);
    void open(std::optional<std::size_t> row);

    std::optional<std::size_t> open_{};

private:
    const Scroll area_ = at("ScrollView_1").as<Scroll>();
    std::vector<Node> rows_{};
    std::vector<float> starts_{};  // from the top of the board to each row
};

class NewNoticeView : public Board {
public:
    NewNoticeView();
};

/// The older one: a body is always open.
class NoticeView : public Board {
public:
    NoticeView();
};

}  // namespace game::home
