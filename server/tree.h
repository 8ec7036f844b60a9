// JSON that can be changed and written.
#pragma once
#include "wire/json.h"

namespace server {

Json number(double value);
Json text(std::string value);

Json& member(Json& object, const std::string& name);  // made when there is none
void join(Json& tree, const Json& part);              // rows are found by their id, what is new is added
void remove(Json& object, std::string_view name);
std::size_t rowOf(const Json& list, const Json& id);        // its place; the size of the list if there is none
const Json* find(const Json& tree, std::string_view path);  // "user.user.level"; a row by its id: "mail.mailList.7"
double numberIn(const Json* value);                         // 0 if there is none

std::string write(const Json& value);

}  // namespace server
