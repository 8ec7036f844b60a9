/*
 * Hides data as the client does and reads it back as the server would, then checks the time token
 * and the device's key. The tests set token and uid in serverinfo() themselves, because the
 * scrambling depends on them.
 */
#include "start/scramble.h"
#include "client.h"
#include "platform/server_info.h"
#include "server/unscramble.h"

namespace {

const ScrambleTables& packaged() {
    // Read once, at the first call, which therefore needs a running process; later tests share the
    // tables.
    static const ScrambleTables tables(process().files.read("muta/scramble").value());
    return tables;
}

/// What the server makes of a time token: the time without its first two digits.
std::int64_t timeOf(const std::string& token) {
    // The first character picks the alphabet, and a letter's place in it is its digit. The first
    // digit tells how far the rest was shifted: "2" and "200" give 200 >> 2 = 50.
    const std::string& letters = packaged().time.at(token[0] - '1');
    std::string digits;
    for (const char letter : token.substr(1)) digits += static_cast<char>('0' + letters.find(letter));
    std::int64_t shifted = 0;
    fromText(digits.substr(1), shifted);
    return shifted >> (digits[0] - '0');
}

TEST(Scramble, TheServerReadsWhatWasHidden) {
    const Client client;
    const std::string json = R"({"chat":{"sev":{"msg":"大人好"}},"rsn":"3abc"})";
    for (const std::string token : {"", "12345678", "123456789"})
        for (const Id mode : {1, 2, 3})
            for (int times = 0; times < 20; ++times) {  // head, table and characters are drawn by chance
                serverinfo().token = token;
                serverinfo().uid = token.empty() ? "" : "1000001";
                const std::string body = encryptData(json, mode);
                EXPECT_EQ(server::unscramble(packaged(), body, token, serverinfo().uid), json);
            }
}

TEST(Scramble, TheTokenTellsTheTime) {
    const Client client;
    for (int times = 0; times < 20; ++times) {
        EXPECT_EQ(timeOf(encryptTime(1493209047)), 93209047);
        EXPECT_EQ(timeOf(encryptTime(50)), process().clock.second() % 100000000);  // the server's is not known yet
        // One character each for the alphabet, the shift and the 0 that is left of 100.
        EXPECT_EQ(encryptTime(100).size(), 3U);
    }
}

TEST(Scramble, TheDeviceKeepsItsName) {
    Client client;
    EXPECT_EQ(getOnlyKey() + process().store.text("onlyKey3"), "");
    client.reply(R"({"a":{"system":{"mse":{"s":2}}}})");
    const std::string key = getOnlyKey();
    client.wait(5);
    serverinfo().ip = "10.0.0.1";
    EXPECT_GT(key.size(), 25U);
    // The key stays the same although time and address have changed.
    EXPECT_EQ(getOnlyKey(), key);
    process().store.set("onlyKey3", "no list");
    EXPECT_NE(getOnlyKey(), key);
}

}  // namespace
