// What using an item or a title leads to.
#pragma once
#include "gameui/parts/countdown.h"
#include "gameui/parts/person_picker.h"
#include "gameui/parts/text_prompt.h"

namespace game::bag {

/// It stays open, and spends nothing but the item that it was opened for.
class TargetPicker : public PersonPicker {
protected:
    TargetPicker(Id item, PersonPickerSpec spec);
};

struct UseForHeroView : TargetPicker {
    explicit UseForHeroView(Id item);
};

struct UseForWifeView : TargetPicker {
    explicit UseForWifeView(Id item);
};

/// The union closes it once the server has accepted the name.
struct UnionRenameView : TextPrompt {
    UnionRenameView();
};

class ReloadView : public PanelUI {
public:
    explicit ReloadView(Id title);

private:
    Countdown left_;
};

}  // namespace game::bag
