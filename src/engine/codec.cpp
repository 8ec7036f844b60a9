/*
 * Turns byte strings into the forms in which they are sent, stored or shown, by free functions
 * that keep no state. The digest and Base64 come from OpenSSL; the rest goes through the bytes by
 * hand. hex() writes bytes for md5(), percentEncode() and printable(), and firstCharacter()
 * measures characters for toUtf8() and printable(). printable() sends its text through toUtf8()
 * first, so its own loop meets whole characters only and moves on each time.
 */
#include "engine/codec.h"
#include <openssl/evp.h>
#include <algorithm>

namespace engine {

static const unsigned char* bytesOf(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

static std::string hex(unsigned char byte, std::string_view digits) { return {digits[byte >> 4], digits[byte & 15]}; }

std::string md5(std::string_view bytes) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(bytes.data(), bytes.size(), digest, &size, EVP_md5(), nullptr);
    std::string text;
    for (unsigned i = 0; i < size; ++i) text += hex(digest[i], "0123456789abcdef");
    return text;
}

std::string toBase64(std::string_view bytes) {
    // Four characters for each three bytes begun, and one for the zero: 4 bytes give (4 + 2) / 3 *
    // 4 + 1 = 9, cut to 8 afterwards.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // the library ends it with a zero
    text.resize(
        EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), bytesOf(bytes), static_cast<int>(bytes.size())));
    return text;
}

std::optional<std::string> fromBase64(std::string_view text) {
    // Counts from the first "=" to the end: 2 for "TQ==". Without one, find() gives npos, and
    // min() makes the count 0.
    const std::size_t filling = text.size() - std::min(text.find('='), text.size());
    if (text.size() % 4 != 0 || filling > 2) return std::nullopt;
    std::string bytes(text.size() / 4 * 3, '\0');
    const int size =
        EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), bytesOf(text), static_cast<int>(text.size()));
    if (size < 0) return std::nullopt;
    // The library counts three bytes for every four characters, the filling included: "TQ==" gives
    // 3, and 3 - 2 leaves the one real byte.
    bytes.resize(size - filling);
    return bytes;
}

std::string percentEncode(std::string_view text) {
    constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.~";
    std::string encoded;
    // Goes by bytes, not characters: "é" is C3 A9 in UTF-8 and becomes "%C3%A9".
    for (const char c : text) {
        if (plain.find(c) != plain.npos) encoded += c;
        else encoded += "%" + hex(static_cast<unsigned char>(c), "0123456789ABCDEF");
    }
    return encoded;
}

/// The size of the UTF-8 character that the bytes begin with; 0 if they begin with none.
static std::size_t firstCharacter(std::string_view bytes) {
    // Past the end this gives 0, which continues no character, so one that is cut off fails the
    // loop below.
    const auto at = [&](std::size_t place) { return place < bytes.size() ? bytes[place] & 0xFF : 0; };
    const int lead = at(0), second = at(1);
    const std::size_t size = lead < 0x80 ? 1 : lead < 0xE0 ? 2 : lead < 0xF0 ? 3 : 4;
    if (size > 1 && (lead < 0xC2 || lead > 0xF4)) return 0;
    for (std::size_t i = 1; i < size; ++i)
        if ((at(i) & 0xC0) != 0x80) return 0;
    const bool hasShorter = (lead == 0xE0 && second < 0xA0) || (lead == 0xF0 && second < 0x90);
    const bool isNone = (lead == 0xED && second > 0x9F) || (lead == 0xF4 && second > 0x8F);  // half a pair, too large
    return hasShorter || isNone ? 0 : size;
}

std::string toUtf8(std::string_view bytes) {
    std::string text;
    while (!bytes.empty()) {
        const std::size_t size = firstCharacter(bytes);
        text += size > 0 ? bytes.substr(0, size) : "\xEF\xBF\xBD";
        // Only one byte goes when none fits, so a good character right after a bad byte is kept.
        bytes.remove_prefix(std::max<std::size_t>(size, 1));
    }
    return text;
}

std::string plainLines(std::string text) {
    constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
    if (text.starts_with(byteOrderMark)) text.erase(0, byteOrderMark.size());
    std::erase(text, '\r');
    return text;
}

std::string printable(std::string_view text) {
    std::string line;
    const std::string whole = toUtf8(text);
    for (std::string_view rest = whole; !rest.empty();) {
        const std::string character(rest.substr(0, firstCharacter(rest)));
        // U+0080 to U+009F are C2 80 to C2 9F in UTF-8. The last byte equals the code, so back()
        // can be written as it is.
        const bool isHighCode = character.starts_with('\xC2') && (character[1] & 0xFF) < 0xA0;
        // Where char is signed, the bytes of longer characters are negative; without the test for
        // >= 0 they would count as codes.
        const bool isCode = character[0] == 0x7F || (character[0] >= 0 && character[0] < ' ') || isHighCode;
        line += isCode ? "\\x" + hex(static_cast<unsigned char>(character.back()), "0123456789abcdef") : character;
        rest.remove_prefix(character.size());
    }
    return line;
}

}  // namespace engine
