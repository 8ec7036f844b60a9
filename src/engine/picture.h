// Pictures: files to textures, nine-slice, grey and blurred copies.
#pragma once
#include "engine/node.h"

namespace engine {

/// The borders of a picture that keep their width while its middle stretches.
struct Insets {
    float left = 0, bottom = 0, right = 0, top = 0;
    friend bool operator==(const Insets&, const Insets&) = default;
};

class Picture : public Node {
public:
    explicit Picture(const Node& node) : Node(node) {}
    static bool fits(const Node& node);

    Picture natural() const;  // as large as its file, also after a change of the picture
    Picture slices(const Insets& insets) const;
    Picture blurred(bool blurred) const;
    bool loaded() const;         // false: the file is missing or broken; it is hidden until one loads
    std::string missed() const;  // the path of a missing file, unless somebody has asked `loaded`
};
Make picture(std::string_view path);
Make panel(Size size, Colour colour);  // a plain rectangle

}  // namespace engine
