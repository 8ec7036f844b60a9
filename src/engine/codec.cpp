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
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // the library ends it with a zero
    text.resize(
        EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), bytesOf(bytes), static_cast<int>(bytes.size())));
    return text;
}

std::optional<std::string> fromBase64(std::string_view text) {
    const std::size_t filling = text.size() - std::min(text.find('='), text.size());
    if (text.size() % 4 != 0 || filling > 2) return std::nullopt;
    std::string bytes(text.size() / 4 * 3, '\0');
    const int size =
        EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), bytesOf(text), static_cast<int>(text.size()));
    if (size < 0) return std::nullopt;
    bytes.resize(size - filling);
    return bytes;
}

std::string percentEncode(std::string_view text) {
    constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.~";
    std::string encoded;
    for (const char c : text) {
        if (plain.find(c) != plain.npos) encoded += c;
        else encoded += "%" + hex(static_cast<unsigned char>(c), "0123456789ABCDEF");
    }
    return encoded;
}

}  // namespace engine
