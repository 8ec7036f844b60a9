// The view that draws now. It only shows: what it changed or asked would have it drawn again, and so for ever.
#pragma once
#include <optional>
#include <string_view>
#include "sornmvc/session.h"

class Drawn : public Proxy {
public:
    void draw(std::string_view view, Signal<>& drawing);
    /// Complains if one does, and nothing may come of the deed: "notes a change".
    bool forbids(const std::string& deed) const;

private:
    std::optional<std::string_view> view_{};  // its key, empty if the view was made by hand
};
