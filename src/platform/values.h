// Single values as a channel's native side gives them: a text, a number, a flag, a whole record, or nothing.
#pragma once
#include "sornmvc/text.h"
#include "wire/json.h"
#include "wire/request.h"

Json textValue(std::string text);
Json numberValue(double number);
Json flagValue(bool flag);
Json recordValue(const std::vector<std::pair<std::string, Json>>& members);  // without those that are unset

inline bool isSet(const Json& value) { return value.kind != Json::Kind::null; }
bool isZero(const Json* value);         // the number, not the text
std::string textOf(const Json& value);  // empty when it is unset
std::string textIn(const Json& record, std::string_view member);
cs::Value asItCame(const Json& value);  // for a request; an unset one does not go out

Texts cutAt(std::string_view text, std::string_view sign);  // an empty text is one empty piece
