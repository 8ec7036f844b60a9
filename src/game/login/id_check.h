// Legal names and the numbers of identity cards, as the national standard has them.
#pragma once
#include <string_view>

namespace game::login {

enum class IdFault { none, length, province, birthDate, checkSign, signs };
IdFault verifyIDCard(std::string_view number);  // of 18 signs, or an old one of 15

bool isLegalName(std::string_view name);  // Chinese characters alone

}  // namespace game::login
