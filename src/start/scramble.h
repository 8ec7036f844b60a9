// How requests are hidden on their way to the game servers.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

std::string encryptTime(std::int64_t second);  // the time token of a request; below 100 the device's clock counts
std::string encryptData(const std::string& json, std::int64_t mode);  // the body; the mode is above 0

/// The device's name for itself: bytes, the same for ever. Only mode 2 asks for it, in all others it is empty.
std::string getOnlyKey();

/// The tables that the servers have, too, read from muta/scramble.
struct ScrambleTables {
    explicit ScrambleTables(const std::string& lines);
    bool complete() const;

    struct Body {
        std::string plain, hidden;
    };
    std::vector<std::string> time;  // the letters for 0 to 9
    std::vector<Body> body;
    std::string tables, heads;  // the marks of the body tables, and of the lengths of a head from 1
    std::string bodyKey, deviceKey;
    std::vector<std::string> devicePieces;  // by the last digit of the second in which the device gets its name
};

/// What mode 2 mixes into the body with `xorWith`.
std::string bodyMask(const ScrambleTables& tables, const std::string& marks, const std::string& token,
                     const std::string& uid);
std::string xorWith(std::string text, const std::string& mask);  // a second time undoes it
