// Texts in the forms in which they travel.
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::string md5(std::string_view bytes);  // 32 hexadecimal digits in lower case

std::string toBase64(std::string_view bytes);  // the standard alphabet, in one line, filled up with "="
std::optional<std::string> fromBase64(std::string_view text);

/// For a value in the query of an address: letters, digits, "-", "_", "." and "~" stay as they are.
std::string percentEncode(std::string_view text);

/// What is no UTF-8 becomes "\uFFFD", so a text that stays as it is was well-formed.
std::string toUtf8(std::string_view bytes);

/// A text file as we write it. Other editors put a mark before the first line, and end each with "\r\n".
std::string plainLines(std::string text);

/// For a terminal: in one line, and without codes that it would obey.
std::string printable(std::string_view text);

}  // namespace engine
