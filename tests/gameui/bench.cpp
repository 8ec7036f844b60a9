/*
 * Compares opening a dialog from its layout with building the same dialog by hand-written calls.
 * Both ways fill a new group on the stage, remove it and let the loop step once, so they differ in
 * the filling alone. The comparison holds only while both make the same nodes.
 */
#include "engine/picture.h"
#include "gameui/build.h"
#include "ratio.h"
#include "sornmvc/process.h"
#include "sornmvc/session.h"
#include "sornmvc/stage.h"

namespace {

/// The 60 nodes of a dialog: a frame, and 19 entries with a plate, a name and a number.
constexpr int entries = 19;

// Frame, title and rows group make 3 nodes, and 19 entries of 3 make 57, which gives the 60. A
// change here needs the same change in the layout gallery.sixty.
void buildByHand(const Node& root) {
    root.add(picture("assetsRes/res/common/frame.png")).size({660, 900}).place(0, 0).name("frame");
    root.add(label("题目", 34)).place(0, 460).name("title");
    root.add(group()).place(0, 0).name("rows");
    for (int i = 0; i < entries; ++i) {
        const Node row = root.add(picture("assetsRes/res/common/row.png")).size({560, 40});
        row.place(0, 400 - 42.0f * static_cast<float>(i)).name("row" + toText(i));
        row.add(label("名字", 24)).place(100, 20).name("name");
        row.add(label("0", 24)).place(500, 20).name("number");
    }
}

void openingADialog(benchmark::State& state) {
    const Process process({.files{{"res", "build/painted"}, {}}});
    const Session session;
    // Looked up before the measuring begins, so neither side pays for finding the layout.
    const Layout& layout = layoutOf("gallery.sixty");
    const auto open = [](const auto& fill) {
        const Node root = stage().root.add(group());
        fill(root);
        root.remove();
        ::process().loop.step();
    };
    ratio(
        state, 3, [&] { open([&](const Node& root) { build(root, layout); }); }, [&] { open(buildByHand); });
}
BENCHMARK(openingADialog)->Iterations(9);

}  // namespace
