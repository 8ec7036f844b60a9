#include "game/funcPreview/funcPreview.h"
#include <tuple>

namespace game::funcPreview {

const universe::SysFunc* FuncPreviewProxy::getTopUnopenFunc() const {
    const universe::SysFunc* top = nullptr;
    const auto order = [](const universe::SysFunc& func) { return std::tuple(func.isOpen, func.row.previewOrder); };
    for (const auto& func : proxy<universe::UniverseProxy>().sysFuncIds())
        if (func.row.previewOrder > 0 && (!top || order(func) < order(*top))) top = &func;
    return top;
}

}  // namespace game::funcPreview
