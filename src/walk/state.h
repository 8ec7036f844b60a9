// What the client knows, as JSON.
#pragma once
#include "wire/json.h"
#include "wire/shape.h"

namespace walk {

enum class Numbers { with, without };  // lists of them

Json fieldAt(std::byte* at, const Shape::Field& field, Numbers numbers = Numbers::with);

/// A place as `given` names it, "hero.heroList.1.level", for people: a value a line, and no secrets. Throws Stuck.
std::string tellState(std::string_view path);

}  // namespace walk
