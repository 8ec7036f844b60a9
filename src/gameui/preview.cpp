/*
 * Builds a layout on the stage over a plain ground and then walks through its nodes to draw their
 * frames and names. The marks go on a sheet of their own above the body, so the tree that is
 * walked does not grow meanwhile. The stage must exist before.
 */
#include "gameui/preview.h"
#include "gameui/build.h"
#include "sornmvc/stage.h"

/// A thin frame around a node, and its name in the upper left corner.
static void mark(const Node& sheet, const Node& node, std::size_t depth) {
    constexpr Colour colours[] = {{220, 40, 40}, {30, 90, 220}, {20, 140, 60}, {200, 110, 0}, {140, 40, 180}};
    // Siblings share a colour; after five levels the colours start again.
    const Colour colour = colours[depth % std::size(colours)];
    const Size size = node.size();
    // Both corners go through the stage, so the scales and places of all parents are already in
    // the box.
    const Point low = sheet.fromStage(node.toStage({})), high = sheet.fromStage(node.toStage({size.w, size.h}));
    const Size box{high.x - low.x, high.y - low.y};
    // The four lines are anchored so that their thickness lies inside the box.
    sheet.add(panel({box.w, 1}, colour)).anchor(0, 0).place(low.x, low.y);
    sheet.add(panel({box.w, 1}, colour)).anchor(0, 1).place(low.x, high.y);
    sheet.add(panel({1, box.h}, colour)).anchor(0, 0).place(low.x, low.y);
    sheet.add(panel({1, box.h}, colour)).anchor(1, 0).place(high.x, low.y);
    const Node name = sheet.add(label(node.name(), 13, colour)).anchor(0, 1).place(low.x + 2, high.y);
    name.as<Label>().outline({{255, 255, 255}, 1});
}

static void markAll(const Node& sheet, const Node& parent, std::size_t depth) {
    for (const Node& node : parent.children()) {
        // A node without a name gets no frame, but its children are visited and its level still
        // counts for their colour.
        if (!node.name().empty()) mark(sheet, node, depth);
        markAll(sheet, node, depth + 1);
    }
}

void previewLayout(std::string_view path) {
    const Node root = stage().root;
    root.add(panel(screenSize, {0xB8, 0xAE, 0x9C})).place(screenSize.w / 2, screenSize.h / 2);
    const Layout& layout = layoutOf(path);
    const Node body = rootOf(root, layout);
    build(body, layout);
    markAll(root.add(group()).place(0, 0), body, 0);
}
