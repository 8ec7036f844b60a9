/*
 * Lists the features that have a preview order, closed ones first, with their conditions and the
 * player's progress. getFuncList does the filtering and sorting, and both getTopUnopenFunc and
 * isAllOpen rest on its order by looking at the first entry alone. Once everything is open, the
 * dialog flashes its rows, and closing it takes away the home icon.
 */
#include "game/funcPreview/funcPreview.h"
#include <algorithm>
#include "conf/player.h"
#include "engine/action.h"
#include "game/feast/feast.h"
#include "gameui/dialog.h"
#include "gameui/list.h"
#include "gameui/pictures.h"
#include "sc/player.h"

namespace game::funcPreview {

constexpr ArtPaths getFuncPreivewSysnameUrl{"funcPreview/f*.png"};  // feature preview name picture

using universe::SysFunc;

std::vector<SysFunc> FuncPreviewProxy::getFuncList() const {
    constexpr Id tavern = 6;
    const bool hasTavern = !feast::isShut();
    auto list = proxy<universe::UniverseProxy>().sysFuncIds();
    // A preview order of 0 or less keeps a feature out of the list, and the tavern is left out
    // while the feast is shut.
    std::erase_if(
        list, [=](const SysFunc& func) { return func.row.previewOrder <= 0 || (func.row.id == tavern && !hasTavern); });
    // false sorts before true, so closed features lead and the order counts within each group:
    // open 1, closed 3, closed 2 becomes closed 2, closed 3, open 1.
    std::ranges::sort(list, {}, [](const SysFunc& func) { return std::pair(func.isOpen, func.row.previewOrder); });
    return list;
}

std::optional<SysFunc> FuncPreviewProxy::getTopUnopenFunc() const {
    const auto list = getFuncList();
    return list.empty() ? std::nullopt : std::optional(list.front());
}

bool FuncPreviewProxy::isAllOpen() const {
    // If the first one is open, so are all behind it. An empty list counts as all open.
    const auto next = getTopUnopenFunc();
    return !next || next->isOpen;
}

// ---- the screen

namespace {

std::string progressOf(const SysFunc& func) {
    using enum universe::Condition;
    // Pairs a condition with the number of its text; adults and children share text 6. Rank is
    // missing here because its text takes the name of the rank instead of a count.
    constexpr std::pair<Id, int> texts[] = {{byChapter, 1},  {byCourtHall, 3}, {byWives, 5},  {byAdults, 6},
                                            {byChildren, 6}, {byServants, 3},  {byMarried, 4}};
    if (func.isOpen) return lang("fpreview.hasOpen");
    for (const auto& [type, text] : texts)
        if (type == func.row.type) return lang("fpreview.current" + toText(text), func.current);
    const auto* rank = conf().officer.find(sc::user().user.level);
    // A condition without a text, or a rank that is not in the table, leaves the progress empty.
    return func.row.type == byRank && rank ? lang("fpreview.current2", rank->name) : "";
}

class FuncPreviewView : public Dialog {
public:
    FuncPreviewView();
    void close() override;

private:
    void fillRow(const Node& box, const SysFunc& func) const;

    FuncPreviewProxy& proxy_ = proxy<FuncPreviewProxy>();
    List<SysFunc> list_{*this, "listView", "funcPreview/fPitem",
                        [this](const Node& box, const SysFunc& func) { fillRow(box, func); }};
};

FuncPreviewView::FuncPreviewView() : Dialog("funcPreview.fPreview", "closeEvent") {
    using namespace engine;
    // Has to come before the flashing, which takes its rows from the list filled here.
    draws([this] { list_.show(proxy_.getFuncList()); });
    if (!proxy_.isAllOpen()) return;
    // Runs for 1.4 seconds and ends faded out, so the frame does not stay on the row.
    const Action flash = inTurn({engine::wait(0.2), fadeOut(0.3), fadeIn(0.3), fadeOut(0.6)});
    for (std::size_t row = 0; row < list_.data().size(); ++row)
        if (const Node box = list_.boxOf(row)) box.at("light_frame").visible(true).run(flash);
}

void FuncPreviewView::fillRow(const Node& box, const SysFunc& func) const {
    box.at("Image_59").image(getFuncPreivewSysnameUrl(func.row.id));
    box.find("Image_1").image(getFuncPreivewIbgUrl(func.row.id));
    box.at("lock").visible(!func.isOpen);
    const Node words = box.at("Panel_12");
    const Node condition = words.at("t1").text(lang("fpreview.jstj") + func.row.errmsg1);
    words.at("t1_0").text(lang("fpreview.yqts") + func.row.errmsg2);
    const Node progress = words.at("t1_1").text(progressOf(func)).colour(func.isOpen ? "leaf" : "crimson");
    // The progress follows right behind the condition, whose width depends on its words, so those
    // are set first: a condition at 20 that is 150 wide puts it at 170.
    progress.place(condition.place().x + condition.size().w, condition.place().y);
}

void FuncPreviewView::close() {
    Dialog::close();
    if (!proxy_.isAllOpen()) return;
    proxy_.showHomeIcon = false;
    // showHomeIcon is a plain bool that tells nobody of its change, so the bindings are told here.
    proxy<Bindings>().noteChange();
}

}  // namespace

void init(Package& package) { package.view<FuncPreviewView>(funcPreviewView, showFuncPreview); }

}  // namespace game::funcPreview
