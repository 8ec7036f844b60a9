// JSON that can be changed and written.
#pragma once
#include "wire/json.h"

namespace server {

Json number(double value);
Json text(std::string value);

Json& member(Json& object, const std::string& name);  // made when there is none
void join(Json& tree, const Json& part);              // rows that have ids are found by them, other lists are replaced
void remove(Json& object, std::string_view name);
std::size_t rowOf(const Json& list, std::int64_t id);  // its place; the size of the list if there is none

// 0 or empty if there is none.
double numberIn(const Json* value);
std::int64_t wholeIn(const Json* value);
std::string textIn(const Json* value);

std::string write(const Json& value);

}  // namespace server
