/*
 * Makes the texts for dates, ages, durations and numbers, and cuts strings into characters. Times
 * are whole seconds: the device's clock formats them, and ages are measured against the server's
 * clock or the device's, depending on the function. Words and units come from a table by language
 * or from lang. The functions for characters work on the bytes of UTF-8, and their loops take at
 * least one byte each round, so broken text cannot hold them up.
 */
#include "sornmvc/format.h"
#include <algorithm>
#include <cmath>
#include <map>
#include "sornmvc/keys.h"
#include "sornmvc/numbers.h"
#include "sornmvc/process.h"

// ---- what differs between the languages

namespace {

struct Age {
    std::string_view justNow, minutes, hours, days, weeks, months, years;
};
struct Units {
    int digits;  // of a group: 万 is four digits
    std::vector<std::string_view> names;
};
struct Tongue {
    Age age;
    Units units;
};

// A language without a row reads as zh-cn, so that row has to stay. The table is static, which
// keeps the returned reference good.
const Tongue& tongue(std::string_view code) {
    static const std::map<std::string_view, Tongue> tongues{
        {"zh-cn", {{"刚刚", "分钟前", "小时前", "天前", "周前", "月前", "年前"}, {4, {"", "万", "亿", "兆", "京"}}}},
        {"zh-tw", {{"剛剛", "分鐘前", "小時前", "天前", "週前", "月前", "年前"}, {4, {"", "萬", "億", "兆", "京"}}}},
        {"zh-rb",
         {{"さきほど", "分", "時間前", "天前", "週間前", "ヵ月前", "年前"}, {4, {"", "萬", "億", "兆", "京"}}}},
        {"en-ww",
         {{"now", "min ago", "h ago", "d ago", "w ago", "mo ago", "y ago"}, {3, {"", "K", "M", "G", "T", "P"}}}},
    };
    const auto found = tongues.find(code);
    return found == tongues.end() ? tongues.at("zh-cn") : found->second;
}

// In seconds. A year is 360 days or 31,104,000 seconds: exactly that many still read as 12 months,
// one more as 1 year.
constexpr double minute = 60, hour = 60 * minute, day = 24 * hour, week = 7 * day, month = 30 * day, year = 12 * month;

/// A year begins once the twelve months are over, all other spans when they are full.
std::string ageText(double seconds, const Age& words) {
    const auto text = [seconds](double span, std::string_view word) {
        return toText(static_cast<std::int64_t>(seconds / span)) + std::string(word);
    };
    if (seconds > year) return text(year, words.years);
    if (seconds >= month) return text(month, words.months);
    if (seconds >= week) return text(week, words.weeks);
    if (seconds >= day) return text(day, words.days);
    if (seconds >= hour) return text(hour, words.hours);
    if (seconds >= minute) return text(minute, words.minutes);
    // A moment that is still ahead gives negative seconds, passes none of the tests and ends here,
    // too.
    return std::string(words.justNow);
}

std::string twoDigits(std::int64_t number) { return (number < 10 ? "0" : "") + toText(number); }

const engine::Clock& device() { return process().clock; }

}  // namespace

// ---- dates

std::string timeStamp(std::int64_t second) { return device().format("%Y-%m-%d %H:%M:%S", second); }

std::string timeYMD(std::int64_t second) { return device().format("%Y年%m月%d日", second); }

std::string timeFormatCN(std::int64_t second) {
    return device().format("%Y", second) + lang("mail.year") + timeFormatMD(second);
}

std::string timeFormatMD(std::int64_t second) {
    return device().format("%m", second) + lang("mail.month") + device().format("%d", second) + lang("mail.day");
}

std::string timeFormatMDH(std::int64_t second) {
    return timeFormatMD(second) + device().format("%H", second) + lang("mail.hour");
}

// Compares the finished texts for month, day and hour. If they read as they do now, the time of
// day says more than the hour.
std::string showDateAndTime(std::int64_t second) {
    const std::string hour = timeFormatMDH(second);
    return hour == timeFormatMDH(device().second()) ? device().format("%H:%M:%S", second) : hour;
}

// The date is eight digits, year first: 20240131 is 31 January 2024. Another length, or a part
// that cannot be read as a number, gives 0.
std::int64_t reallyTime(std::string_view date, int hour, int minute, int second) {
    engine::Date parts{.hour = hour, .minute = minute, .second = second};
    if (date.size() != 8 || !fromText(date.substr(0, 4), parts.year) || !fromText(date.substr(4, 2), parts.month) ||
        !fromText(date.substr(6), parts.day))
        return 0;
    return device().secondOf(parts);
}

// ---- ages

std::string dateDiff(std::int64_t second) {
    return ageText(static_cast<double>(proxy<ServerClock>().second - second), tongue(process().language).age);
}

// Unlike dateDiff it goes by the device's clock and speaks zh-cn whatever the player's language.
std::string getDateDiff(std::int64_t second) {
    return ageText(static_cast<double>(device().second() - second), tongue("zh-cn").age);
}

std::string speTimeDiff(std::int64_t second) {
    if (device().dateOf(second).day == device().dateOf(device().second()).day) return device().format("%H:%M", second);
    return ageText(static_cast<double>(proxy<ServerClock>().second - second), tongue("zh-cn").age);
}

// ---- durations

std::string timeFormatNumber(double seconds) {
    // The sign is put in front separately, so the parts are never negative: -65 becomes -00:01:05.
    const auto whole = wholeOf(std::abs(seconds));
    return (seconds < 0 ? "-" : "") + twoDigits(whole / 3600) + ":" + twoDigits(whole / 60 % 60) + ":" +
           twoDigits(whole % 60);
}

// Minutes do not roll over into hours: 3725 seconds are 62:05.
std::string timeFormatNumberMin(double seconds) {
    const auto whole = wholeOf(std::abs(seconds));
    return (seconds < 0 ? "-" : "") + twoDigits(whole / 60) + ":" + twoDigits(whole % 60);
}

// Rounds up, so a countdown shows 0 only when nothing is left. Only the two largest units appear:
// 90061 seconds are one day and one hour, without the minute and the second.
std::string showTime(double seconds) {
    const auto whole = wholeOf(std::ceil(seconds));
    const auto text = [](std::int64_t number, std::string_view unit) { return toText(number) + lang(unit); };
    const std::int64_t days = whole / 86400, hours = whole / 3600 % 24, minutes = whole / 60 % 60;
    if (days > 0) return text(days, "time.tian") + text(hours, "time.xiaoshi");
    if (hours > 0) return text(hours, "time.xiaoshi") + text(minutes, "time.fen");
    if (minutes > 0) return text(minutes, "time.fen") + text(whole % 60, "time.miao");
    return text(whole, "time.miao");
}

// ---- numbers

std::string parseNum(double number) { return parseNumIn(process().language, number); }

std::string parseNumIn(std::string_view language, double number) {
    // Put this way round, the test also lets go what is no number. Anything up to 10000, negative
    // numbers included, is written in full.
    if (!(number > 10000) || std::isinf(number)) return toText(number);
    const auto& [digits, names] = tongue(language).units;
    const int exponent = static_cast<int>(std::floor(std::log10(number)));
    // Beyond the last name the unit stays the largest one, and the number before it grows longer
    // instead.
    const int unit = std::min(exponent / digits, static_cast<int>(names.size()) - 1);
    // Keeps as many digits in all as a group has. In zh-cn 123456 has exponent 5 and unit 1, which
    // leaves two decimals: 12.34万. In en-ww none are left: 123K. The maximum matters for numbers
    // beyond the last unit, where the count would fall below 0.
    const double fraction = std::pow(10, std::max(0, digits - 1 - (exponent - unit * digits)));
    // Cuts off and never rounds up, so nobody reads more than there is.
    const double shortened = std::floor(number / std::pow(10, digits * unit) * fraction) / fraction;
    return toText(shortened) + std::string(names[unit]);
}

std::string outOf(std::int64_t part, std::int64_t whole) { return toText(part) + "/" + toText(whole); }

// More than is needed shows as just enough: 7 of 5 reads 5/5.
std::string doneOf(std::int64_t done, std::int64_t need) { return outOf(std::min(done, need), need); }

std::string getChineseNum(std::int64_t number) {
    constexpr const char* numerals[] = {"一", "二", "三", "四", "五", "六", "七", "八", "九", "十"};
    return number >= 1 && number <= 10 ? numerals[number - 1] : "";
}

// Goes round instead of stopping at the edge: between 1 and 5, a 0 becomes 5 and a 6 becomes 1,
// however far out the value was.
std::int64_t numberRound(std::int64_t value, std::int64_t min, std::int64_t max) {
    return value < min ? max : value > max ? min : value;
}

// ---- characters

static unsigned byteAt(std::string_view text, std::size_t at) {
    return at < text.size() ? static_cast<unsigned char>(text[at]) : 0;
}

// An ASCII character counts 1 and a longer one 2, whether it has two, three or four bytes: a万 is
// 3.
int displayLength(std::string_view text) {
    int length = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const auto isTail = [&](std::size_t at) { return (byteAt(text, at) & 0xC0) == 0x80; };
        length += !isTail(i) || i == 0 || !isTail(i - 1);  // the first tail byte of a character counts, too
    }
    return length;
}

// The width counts bytes, and a Chinese character takes three. With a width of 6, 一二三 breaks after
// 二.
std::string setLinefeed(std::string_view text, int width) {
    std::string lines;
    for (int room = width; !text.empty();) {
        const int size = byteAt(text, 0) <= 128 ? 1 : 3;
        if (size > room) {
            lines += '\n';
            room = width;
        }
        room -= size;
        lines += text.substr(0, size);
        // A character cut off at the end has fewer bytes than its size says, and removing more
        // than there are is undefined.
        text.remove_prefix(std::min<std::size_t>(size, text.size()));
    }
    return lines;
}

std::string joined(const Texts& parts, std::string_view between) {
    std::string whole;
    for (const std::string& part : parts) {
        // Compares addresses, not contents, so a later part equal to the first still gets its
        // separator.
        if (&part != &parts.front()) whole += between;
        whole += part;
    }
    return whole;
}

Texts stringToChar(std::string_view text) {
    Texts characters;
    while (!text.empty()) {
        const unsigned first = byteAt(text, 0);
        // The first byte tells the length. A stray tail byte, or one that can begin no character,
        // stands alone.
        const std::size_t size = first < 192 || first >= 248 ? 1 : first < 224 ? 2 : first < 240 ? 3 : 4;
        characters.emplace_back(text.substr(0, size));
        text.remove_prefix(std::min(size, text.size()));
    }
    return characters;
}

/// The length of an allowed character at the start of the text, else 0.
static std::size_t allowedLength(std::string_view text) {
    const unsigned first = byteAt(text, 0), second = byteAt(text, 1), third = byteAt(text, 2);
    if (first < 127) return first != '\n' && first != '/' && first != '\\';
    if (first < 224 || first > 239) return 0;
    // 一 is 228 184 128 and 龥 is 233 190 165. So the second byte has a tighter lower bound under
    // 228 and a tighter upper one under 233, and the third is limited further only after 233 190.
    // Missing bytes read as 0 and fail.
    const unsigned least = first == 228 ? 184 : 128, most = first == 233 ? 190 : 191;  // from 一 to 龥
    const unsigned last = first == 233 && second == 190 ? 165 : 191;
    return second >= least && second <= most && third >= 128 && third <= last ? 3 : 0;
}

// The limit counts kept characters, not bytes, and what is dropped uses up none of it. A refused
// longer character goes byte by byte, since its tail bytes are refused as beginnings, too.
std::string filterSpecChars(std::string_view text, std::size_t most) {
    std::string kept;
    for (std::size_t count = 0; !text.empty() && count < most;) {
        const std::size_t length = allowedLength(text);
        kept += text.substr(0, length);
        text.remove_prefix(std::max<std::size_t>(length, 1));
        count += length > 0;
    }
    return kept;
}

std::string getCharNum(int digits, int length) {
    std::string word;
    for (int i = 0; i < length; ++i) {
        const auto sign = i < digits ? '0' + engine::secureBetween(0, 9) : 'a' + engine::secureBetween(0, 25);
        // The word has i characters here, so place i is its end and still valid. Without this all
        // digits would stand before the letters.
        const auto place = static_cast<std::size_t>(engine::secureBetween(0, i));  // anywhere among the others
        word.insert(place, 1, static_cast<char>(sign));
    }
    return word;
}
