// What the device remembers between two starts: settings, marks, the last server.
#pragma once
#include <concepts>
#include <map>
#include "engine/notes.h"

namespace engine {

/// Texts, whole numbers and flags under text keys. One kind is read as another where that makes sense.
class Store {
public:
    /// Kept in a note of the game's, written at most once a second and at the end. Without files: only in memory.
    /// The first window that has the folder writes there; another one begins with the same values and keeps its own to
    /// itself.
    explicit Store(Clock& clock, const Files* files = nullptr);

    std::string text(std::string_view key) const;     // empty if there is none
    std::int64_t number(std::string_view key) const;  // 0
    bool flag(std::string_view key) const;            // false

    void set(std::string_view key, std::string_view value);
    void set(std::string_view key, std::integral auto value) { set(key, std::string_view(std::to_string(value))); }
    void writeNow() { writer_.dontWait(); }  // the system may end the game without a word
    bool isStuck() const { return writer_.isStuck(); }

private:
    bool read();  // false: not now
    bool write();

    const Files* const files_;
    const Lock folder_;
    std::map<std::string, std::string, std::less<>> values_;
    bool isRead_;
    Writer writer_;
};

}  // namespace engine
