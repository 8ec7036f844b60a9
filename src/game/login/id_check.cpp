#include "game/login/id_check.h"
#include <algorithm>
#include <chrono>
#include <string>
#include "sornmvc/text.h"

namespace game::login {

static int numberAt(std::string_view digits, std::size_t start, std::size_t count) {
    int number = 0;
    fromText(digits.substr(start, count), number);
    return number;
}

/// Eight digits: a day that the calendar has, between 1900 and 2100.
static bool isBirthDate(std::string_view digits) {
    const int year = numberAt(digits, 0, 4);
    const auto month = static_cast<unsigned>(numberAt(digits, 4, 2)),
               day = static_cast<unsigned>(numberAt(digits, 6, 2));
    const std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
    return year >= 1900 && year <= 2100 && date.ok();
}

/// ISO 7064, MOD 11-2, of the first 17 digits.
static char checkSignOf(std::string_view digits) {
    constexpr int weights[] = {7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2};
    int sum = 0;
    for (std::size_t i = 0; i < std::size(weights); ++i) sum += (digits[i] - '0') * weights[i];
    return "10X98765432"[sum % 11];
}

IdFault verifyIDCard(std::string_view number) {
    const bool isOld = number.size() == 15;
    if (!isOld && number.size() != 18) return IdFault::length;
    const auto isDigit = [](char sign) { return sign >= '0' && sign <= '9'; };
    const auto digits = number.substr(0, isOld || number.back() != 'X' ? number.size() : 17);
    if (!std::ranges::all_of(digits, isDigit)) return IdFault::signs;

    std::string full(number);
    if (isOld) full.insert(6, "19");
    const int province = numberAt(full, 0, 2);
    if (province < 11 || province > 65) return IdFault::province;
    if (!isBirthDate(std::string_view(full).substr(6, 8))) return IdFault::birthDate;
    return isOld || full.back() == checkSignOf(full) ? IdFault::none : IdFault::checkSign;
}

bool isLegalName(std::string_view name) {
    for (std::size_t i = 0; i < name.size(); i += 3) {
        const std::string_view sign = name.substr(i, 3);  // U+4E00 to U+9FFF
        if (sign.size() < 3 || sign < "\xE4\xB8\x80" || sign > "\xE9\xBF\xBF") return false;
        const auto follows = [](char byte) { return (byte & 0xC0) == 0x80; };
        if (!follows(sign[1]) || !follows(sign[2])) return false;
    }
    return !name.empty();
}

}  // namespace game::login
