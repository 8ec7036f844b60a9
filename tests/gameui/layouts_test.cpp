// All layouts that there are, held against what the screens need of them.
#include <algorithm>
#include <filesystem>
#include <fstream>
#include "client.h"
#include "gameui/build.h"
#include "sornmvc/stage.h"

namespace {

/// What a screen looks up: a node, and what stands in it.
struct Need {
    std::string name;
    bool isOptional = false;
    std::vector<Need> children{};
};
// One line of layouts.txt: the layout's path, the tree of nodes looked up in it, and the names of
// its events.
struct Needs {
    std::string path;
    std::vector<Need> nodes{};
    Texts events{};
};

/// Reads the lines of layouts.txt, which tells how they are written.
class NeedReader {
public:
    // Keeps a view, not a copy, so the text must outlive the reader.
    explicit NeedReader(std::string_view text) : rest_(text) {}

    // Reads siblings up to a closing bracket, an @ or the end of the text, and calls itself
    // through node() for what stands in brackets. The closing bracket is consumed here, so the
    // outer list goes on behind it. An @ is left standing for events(), which is why nodes() has
    // to run first.
    std::vector<Need> nodes() {
        std::vector<Need> list;
        while (!rest_.empty()) {
            const char sign = rest_[0];
            if (sign == ')' || sign == '@') break;
            if (sign == ' ') rest_.remove_prefix(1);
            else node(list);
        }
        if (rest_.starts_with(')')) rest_.remove_prefix(1);
        return list;
    }
    // Takes the word behind each @ up to the next space; the last one may run to the end of the
    // text. Whatever stands between the events is skipped.
    Texts events() {
        Texts list;
        for (std::size_t at; (at = rest_.find('@')) != rest_.npos;) {
            rest_.remove_prefix(at + 1);
            list.emplace_back(rest_.substr(0, rest_.find(' ')));
        }
        return list;
    }

private:
    // Reads one name with its optional ? and then its bracket, in that order, and adds it to the
    // list. A name with two dots is a family: seat1..3 adds seat1, seat2 and seat3, each with a
    // copy of the same children and the same isOptional.
    void node(std::vector<Need>& list) {
        // Without a sign behind the name the search gives npos, and min() turns that into the rest
        // of the text. An @ does not end a name, so events need a space or a bracket before them.
        const auto end = std::min(rest_.find_first_of(" ()?"), rest_.size());
        Need need{std::string(rest_.substr(0, end))};
        rest_.remove_prefix(end);
        if (rest_.starts_with('?')) need.isOptional = true, rest_.remove_prefix(1);
        if (rest_.starts_with('(')) rest_.remove_prefix(1), need.children = nodes();
        const auto dots = need.name.find("..");
        if (dots == need.name.npos) return list.push_back(need);
        // Finds where the number before the dots begins: in seat12..15 the dots are at 6, the last
        // character that is no digit is at 3, so the number starts at 4.
        const auto digits = need.name.find_last_not_of("0123456789", dots - 1) + 1;
        int first = 1, last = 1;
        fromText(need.name.substr(digits, dots - digits), first);
        if (!fromText(need.name.substr(dots + 2), last)) last = first;  // as many as there are
        const std::string name = need.name.substr(0, digits);
        for (int i = first; i <= last; ++i) {
            need.name = name + toText(i);
            list.push_back(need);
        }
    }

    std::string_view rest_;
};

// The path is relative, so the tests must run in the project's root directory. Empty lines and
// lines that begin with # are skipped.
std::vector<Needs> readNeeds() {
    std::vector<Needs> all;
    std::ifstream file("tests/gameui/layouts.txt");
    for (std::string line; std::getline(file, line);) {
        if (line.empty() || line[0] == '#') continue;
        Needs needs{line.substr(0, line.find(' '))};
        const auto same = line.find(" = ");
        if (same != line.npos) {
            // A line "a = b" takes over the nodes and events of b. The search covers the lines
            // read so far, so b has to stand above a.
            const auto other = std::ranges::find(all, line.substr(same + 3), &Needs::path);
            if (other != all.end()) needs = {needs.path, other->nodes, other->events};
        } else {
            // The view points into line, which stays unchanged until this round is over.
            NeedReader reader(std::string_view(line).substr(needs.path.size()));
            needs.nodes = reader.nodes();
            needs.events = reader.events();
        }
        all.push_back(std::move(needs));
    }
    return all;
}

// Looks up each need below place and then its children below the node that was found. Where a node
// is missing, its children are not tried, so one gap gives one failure. An optional node may be
// missing, but if it is there its children are checked like the others.
void expectNodes(const Node& place, const std::vector<Need>& needs, const std::string& path) {
    for (const Need& need : needs) {
        int tag = 0;
        const bool byTag = need.name[0] == '#' && fromText(std::string_view(need.name).substr(1), tag);
        // A name such as #45 is looked up by its tag, and row stands for the node named box.
        const Node node = byTag ? place.tagged(tag) : need.name == "row" ? place.find("box") : place.find(need.name);
        EXPECT_TRUE(node || need.isOptional) << path << " has no " << need.name;
        if (node) expectNodes(node, need.children, path + "/" + need.name);
    }
}

// The name and edges of a button in stage coordinates, so buttons from different parents can be
// compared.
struct Control {
    std::string name;
    float left, bottom, right, top;
};

// Collects the buttons below node, a parent before its children. Hidden nodes and scrolls are left
// out with everything inside them, since what a scroll holds may lie outside the screen until it
// is moved.
void findControls(const Node& node, std::vector<Control>& to) {
    for (const Node& child : node.children()) {
        if (!child.visible() || child.as<Scroll>()) continue;
        if (child.as<engine::Button>()) {
            const Size size = child.size();
            const Point low = child.toStage({}), high = child.toStage({size.w, size.h});
            to.push_back({child.name(), low.x, low.y, high.x, high.y});
        }
        findControls(child, to);
    }
}

// Asks whether the middle of each button lies on the screen and is free of the buttons behind it
// in the list. A button from 0 to 100 is judged at 50, so one that overlaps it from 60 on does no
// harm.
void expectReachable(const Node& node, const std::string& path) {
    std::vector<Control> controls;
    findControls(node, controls);
    for (const Control& one : controls) {
        const float x = (one.left + one.right) / 2, y = (one.bottom + one.top) / 2;
        EXPECT_TRUE(Rect(0, 0, screenSize.w, screenSize.h).holds({x, y}))
            << path << ": " << one.name << " lies outside";
        for (const Control& other : controls) {
            // Both are elements of one vector, so comparing addresses compares their order. The
            // one found later counts as lying on top.
            const bool covers = &other > &one && other.left < x && x < other.right && other.bottom < y && y < other.top;
            EXPECT_FALSE(covers) << path << ": " << other.name << " lies over " << one.name;
        }
    }
}

// Goes through the whole tree. A part may leave its pictures empty, and the paths of an animation
// are not looked up as pictures.
void expectFiles(const std::vector<Part>& parts, const std::string& path) {
    const auto& files = process().files;
    for (const Part& part : parts) {
        const bool isAnimation = part.kind == Part::Kind::animation;
        for (const Art* art : {&part.picture, &part.pressed, &part.disabled})
            EXPECT_TRUE(art->path.empty() || isAnimation || files.exists(art->path))
                << path << ": there is no picture " << art->path;
        expectFiles(part.children, path);
    }
}

}  // namespace

TEST(Layouts, HoldWhatTheScreensNeed) {
    namespace fs = std::filesystem;
    Client client;
    auto needs = readNeeds();
    for (const auto& entry : fs::recursive_directory_iterator("res/stu")) {
        if (entry.path().extension() != ".stu") continue;
        const std::string path = entry.path().lexically_relative("res/stu").replace_extension().string();
        const auto found = std::ranges::find(needs, path, &Needs::path);
        // A piece that has its own line in layouts.txt is still checked by itself.
        if (path.starts_with("common/") && found == needs.end()) continue;  // pieces are seen in what uses them
        const Layout& layout = layoutOf(path);
        expectFiles(layout.parts, path);

        // Each layout is really built on the stage, and root.remove() below clears it away before
        // the next one comes.
        const Node root = rootOf(stage().root, layout);
        build(root, layout, [](const ControlEvent&) {});
        // Layouts with another origin are not measured against the screen, as their place depends
        // on what holds them.
        const bool isScreen = layout.origin == Layout::Origin::centre || layout.origin == Layout::Origin::topleft;
        if (isScreen) expectReachable(root, path);
        if (found != needs.end()) {
            // A leading row is a mark, not a node to find: it says that the other needs are looked
            // up inside box. It is taken out of the list before the check.
            const bool isRow = !found->nodes.empty() && found->nodes[0].name == "row";
            if (isRow) found->nodes.erase(found->nodes.begin());
            expectNodes(isRow ? root.find("box") : root, found->nodes, path);
            for (const auto& event : found->events) checkEvent({&layout}, event);
        }
        root.remove();
    }
    // The other direction: a line whose layout file is gone must fail too.
    for (const Needs& line : needs)
        EXPECT_TRUE(fs::exists("res/stu/" + line.path + ".stu")) << "layouts.txt: there is no layout " << line.path;
}
