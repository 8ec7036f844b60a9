// What src/wire/state.wire allows at a place of the state.
#pragma once
#include <functional>
#include "wire/json.h"
#include "wire/shape.h"

namespace server {

using Log = std::function<void(const std::string& line)>;

inline constexpr const char* notesSection = "notes";  // never travels, and may hold anything
inline constexpr const char* looseMark = "~";         // a member of records that may say more than fits

class Form {
public:
    Form() = default;  // of the whole state

    std::optional<Form> member(std::string_view name) const;
    std::optional<Form> row() const;
    static Form anything();

    bool isFree() const { return isFree_; }
    bool isRecord() const { return kind_ == Shape::record; }
    bool isList() const { return kind_ >= Shape::rows; }
    bool hasIds() const { return kind_ == Shape::rowsById; }
    bool isCountdown() const;
    bool holdsCountdowns() const;  // at any depth
    Json fresh() const;            // what the client has before any reply

    /// Takes out of the value what does not belong here, with a complaint. False if nothing of it does.
    bool fit(Json& value, const std::string& path, const Log& complain) const;

private:
    bool accepts(const Json& value) const;

    Shape::Kind kind_ = Shape::record;
    const Shape* shape_ = nullptr;  // of the record, or of the list's rows
    const std::byte* fresh_ = nullptr;
    bool isFree_ = false;
};

}  // namespace server
