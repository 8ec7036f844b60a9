// One line of a record, from its text.
#pragma once
#include "platform/record.h"

namespace channels {

/// At every sign that stands outside of quotation marks and brackets. Empty pieces are left out.
std::vector<std::string_view> piecesOf(std::string_view text, char sign);

Line readLine(std::string_view text);  // throws std::invalid_argument with what is wrong

}  // namespace channels
