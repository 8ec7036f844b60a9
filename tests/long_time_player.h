// What the server sends a long-time player when he enters: about 1 MB, 300 servants, wives, items and mails.
#pragma once
#include <string>
#include "sornmvc/text.h"

/// A list of rows with a few more in each. In a row @ stands for its id and # for some number.
inline std::string listOf(int count, const std::string& row) {
    std::string list;
    for (int id = 1; id <= count; ++id) {
        list += id == 1 ? '[' : ',';
        for (const char c : row)
            if (c == '@') list += toText(id);
            else if (c == '#') list += toText(id * 7919 % 100003);
            else list += c;
    }
    return list + ']';
}

/// Members come in the order of the alphabet, not in the declared one.
inline std::string makeReply() {
    const std::string four = R"({"e1":#,"e2":#,"e3":#,"e4":#})", skills = listOf(20, R"({"id":@,"level":#})");
    const std::string hero = R"({"aep":)" + four + R"(,"epskill":)" +
                             listOf(16, R"({"hlv":#,"id":@,"level":#,"slv":0})") + R"(,"exp":#,"gep":)" + four +
                             R"(,"ghskill":)" + skills + R"(,"hep":)" + four +
                             R"(,"id":@,"level":#,"pkexp":#,"pkskill":)" + skills + R"(,"senior":5,"wep":)" + four +
                             R"(,"zep":)" + four + R"(,"zz":)" + four + R"(,"zzexp":#})";
    const std::string wife = R"({"exp":#,"flower":#,"id":@,"love":#,"num":3,"skill":)" + skills + R"(,"state":1})";
    const std::string mail = R"({"fts":1600000000,"id":@,"items":)" + listOf(16, R"({"count":#,"id":#,"kind":1})") +
                             R"(,"mcontent":"大人在本次活动中名列第#名,特奉上薄礼一份,以资鼓励,还望笑纳。",)"
                             R"("mtitle":"活动奖励","mtype":1,"rts":0})";
    return R"({"a":{"hero":{"heroList":)" + listOf(300, hero) + R"(},"item":{"itemList":)" +
           listOf(300, R"({"count":#,"id":@,"kind":1})") + R"(},"mail":{"mailList":)" + listOf(300, mail) +
           R"(},"wife":{"wifeList":)" + listOf(300, wife) + "}}}";
}

inline const std::string& longTimePlayer() {
    static const std::string reply = makeReply();
    return reply;
}
