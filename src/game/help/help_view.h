// A page of help: paragraphs, some with their heading beside them.
#pragma once
#include "gameui/dialog.h"

namespace game::help {

class HelpView : public Dialog {
public:
    explicit HelpView(const std::string& topic);

private:
    Node add(std::string_view text, float left, float top, Colour colour) const;

    const Node area_ = at("page/scrollView");
};

}  // namespace game::help
