// What using an item or a title leads to.
#pragma once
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

struct ReloadView : PanelUI {
    explicit ReloadView(Id title);
};

}  // namespace game::bag
