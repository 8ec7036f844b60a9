// The screen parts for words: chats, inputs, lines that pass by.
#include "gameui/parts/chat_panel.h"
#include "gameui/parts/find_by_id.h"
#include "gameui/parts/marquee.h"
#include "gameui/parts/pull_pager.h"
#include "gameui/parts/rules.h"
#include "shown.h"
#include "wire/keep_latest.h"

namespace {

// The sender matters where a channel blocks by uid; an id of 0 is that of a line made on the spot,
// as the echoes are.
ChatLine said(const std::string& words, Id id = 0, Id uid = 0) {
    ChatLine line;
    line.msg = words, line.id = id, line.user.uid = uid;
    return line;
}

/// Each says its number, and the number is its sender, too.
std::vector<ChatLine> lines(Id first, Id last) {
    // Newest first, the order in which a channel takes its load; it shows them the other way
    // round, so lines(10, 11) reads "10 11".
    std::vector<ChatLine> list;
    for (Id id = last; id >= first; --id) list.push_back(said(toText(id), id, id));
    return list;
}

std::string read(const ChatChannel& channel) {
    std::string all;
    for (const ChatLine& line : channel.shown()) all += line.msg + " ";
    return all;
}

using TalkParts = Shown;

}  // namespace

TEST(ChatChannel, EchoesStayBehindTheLinesThatTheyFollowed) {
    ChatChannel channel;
    channel.echo(said("a"));
    channel.load(lines(10, 11));
    channel.echo(said("b"));
    channel.echo(said("c"));
    channel.load(lines(10, 12));
    EXPECT_EQ(read(channel), "a 10 11 b c 12 ");
    EXPECT_EQ(channel.oldest(), 10) << "also where an echo comes first";
    channel.load(lines(12, 13));
    EXPECT_EQ(read(channel), "a 12 13 ");
    channel.load(lines(11, 12));
    EXPECT_EQ(read(channel), "a 11 b c 12 ");

    ChatChannel talkative;
    talkative.load(lines(1, 1));
    for (int i = 0; i < 30; ++i) talkative.echo(said("x"));
    talkative.load(lines(1, 2));
    EXPECT_EQ(talkative.shown().front().msg + talkative.newest()->msg, "12") << "also after many";

    ChatChannel emptied;
    emptied.load(lines(1, 1));
    emptied.echo(said("a"));
    emptied.load({});
    emptied.load(lines(1, 2));
    EXPECT_EQ(read(emptied), "1 2 ") << "a load into an empty list shows no echo";

    // A channel made with false takes no echoes, so it is still empty here, and newest() answers
    // an empty channel with null.
    ChatChannel ofUnion(false);
    ofUnion.echo(said("a"));
    EXPECT_EQ(ofUnion.newest(), nullptr);
}

// Blocking hides lines but keeps them: oldest() still gives 5, so a request for older lines would
// start from the right place. A new block list replaces the former one, which brings 5 back.
// keepLast(2) counts hidden lines too and keeps 6 and 7, of which 7 is blocked.
TEST(ChatChannel, BlockedSendersGoAndComeBack) {
    ChatChannel channel;
    channel.block({5});
    channel.load(lines(5, 7));
    EXPECT_EQ(read(channel), "6 7 ");
    EXPECT_EQ(channel.oldest(), 5);
    channel.block({7});
    EXPECT_EQ(read(channel), "5 6 ");
    channel.keepLast(2);
    EXPECT_EQ(read(channel), "6 ") << "the blocked one counts";
}

TEST(ChatChannel, ForgetsWhatNobodyHasPulledFor) {
    ChatChannel channel;
    // The channel holds 300 lines unless more were pulled for: 901 to 1250 are 350, so the oldest
    // 50 go and 951 is left. A load that reaches back to 851 changes nothing about that.
    for (const auto& [first, last, oldest] : {std::tuple(901, 1000, 901), {901, 1250, 951}, {851, 1250, 951}}) {
        channel.load(lines(first, last));
        EXPECT_EQ(channel.oldest(), oldest);
    }
    // This makes room for one more page. The load after it brings nothing older and must not use
    // up the permission; the next one does, and all 400 lines from 851 stay.
    channel.expectOlder();
    channel.load(lines(951, 1250));  // other news come first
    channel.load(lines(851, 1250));
    EXPECT_EQ(channel.oldest(), 851);
    auto state = lines(1, 1251);
    // The state is trimmed to the same number as the channel, or the two would disagree on the
    // oldest line: 1251 - 400 + 1 = 852.
    keepLatest(state, channel.most());
    channel.load(state);
    EXPECT_EQ(channel.oldest(), 852) << "a new one takes the place of the oldest";
    EXPECT_EQ(state.size(), 400u);

    // Each character takes three bytes, and 3999 bytes are 1333 of them, so the cut doesn't fall
    // inside a character.
    std::string endless;
    while (endless.size() < 400'000) endless += "啊";
    channel.load({said(endless)});
    EXPECT_EQ(channel.newest()->msg.size(), 3999u) << "whole characters";
}

TEST_F(TalkParts, WhatIsSentIsCleanedAndMayBeHeldBack) {
    ChatChannel channel;
    bool hasHorn = false;
    Screen& screen = showLayout("gallery.chat");
    ChatPanel chat(screen, {.tabs = {{.channel = &channel,
                                      .maySend = [&] { return hasHorn; },
                                      .send = [&](const std::string& text) { note("send", text); }}},
                            .emptyTip = "空",
                            .poll = [&] { note("poll"); }});
    // With nothing typed the tap brings the tip and no send.
    client.tap("sendBtn");
    client.tap("input");
    // Slash, backslash and emoji are dropped, and the counter counts characters, not bytes: a, b
    // and two Chinese ones make 4.
    process().keyboard.type("a/b\\大人😀");
    EXPECT_EQ(client.read("cntText"), "4/40");
    // maySend says no here, so nothing is sent and the text stays in the input for the tap after
    // the next line.
    client.tap("sendBtn");
    hasHorn = true;
    client.tap("sendBtn");
    EXPECT_EQ(notes(), "tip 空, send ab大人");
    EXPECT_EQ(client.read("input") + client.read("cntText"), "0/40");
    // A refused text goes back into the input if that is empty; the second refusal finds it filled
    // and changes nothing.
    channel.refused("ab大人");
    EXPECT_EQ(client.read("input") + client.read("cntText"), "ab大人4/40");
    channel.refused("later");
    EXPECT_EQ(client.read("input"), "ab大人") << "what he types is his";

    client.wait(14);
    EXPECT_EQ(notes(), "poll, poll, poll");
    // The polling belongs to the view and must end with it, although the panel object itself lives
    // until the end of the test.
    session().hide(key);
    client.wait(10);
    EXPECT_EQ(notes(), "");
}

TEST_F(TalkParts, AChatFollowsNewLinesFromItsEndAndIsPulledForOlderOnes) {
    for (const bool isEager : {false, true}) {
        ChatChannel channel;
        channel.load(lines(21, 40));
        Screen& screen = showLayout("gallery.chat");
        ChatPanel chat(screen, {.tabs = {{.channel = &channel,
                                          .older = [&](Id oldest) { note("older", oldest); },
                                          .noOlder = [&] { note("none"); },
                                          .always = isEager}}});
        const auto area = screen.at("listView").as<Scroll>();
        const auto load = [&](Id first, Id last) { channel.load(lines(first, last)), client.wait(1); };
        load(21, 50);
        EXPECT_TRUE(client.sees("50"));
        // Away from the end, a new line must not pull the reader along, except where the tab is
        // set to always follow.
        area.to(0);
        load(21, 51);
        EXPECT_EQ(client.sees("51"), isEager);

        // The eager round has just jumped to the end, so both rounds go back to the start before
        // they pull.
        area.to(0);
        // A pull of 60 is too short to ask, one of 400 is enough, so a single request with the
        // oldest id is noted.
        for (const float way : {60.0f, 400.0f}) client.drag("listView", {0, -way}), client.wait(1);
        EXPECT_EQ(notes(), "older 21");
        load(1, 51);
        // The older lines are put in above, and the line that was at the top stays in sight.
        EXPECT_TRUE(client.sees("21"));
        chat.toTop();
        client.wait(1);
        EXPECT_TRUE(client.sees("1"));
        client.drag("listView", {0, -400});
        EXPECT_EQ(notes(), "none");
        // The callbacks point to this round's channel and flags, so the view goes before they do.
        session().hide(key);
    }
}

TEST_F(TalkParts, ASenderHasOneBadgeAtMost) {
    const Node row = showLayout("gallery.chat").at("listView").add(loadBox("chat/chatItem_1"));
    const std::tuple<Id, Id, Id, bool, std::string> cases[] = {{12, 9, 0, false, "chImg bg2 "},
                                                               {0, 13, 0, false, "vipImg bg1 "},
                                                               {0, 0, 0, false, "bg1 "},
                                                               {22, 9, 1, false, "gmImg bg3 "},
                                                               {22, 9, 1, true, "chImg bg3 "}};
    // One row serves all cases, so a fill must also hide what the fill before it showed. A title
    // beats VIP and staff beats a title; staffBadges gives the title its place back, but the staff
    // background stays.
    for (const auto& [title, vip, isStaff, staffBadges, expected] : cases) {
        ChatLine line;
        line.user.chenghao = title, line.user.vip = vip, line.isGM = isStaff;
        fillChatRow(row, line, staffBadges);
        std::string seen;
        for (const std::string name : {"chImg", "vipImg", "gmImg", "bg1", "bg2", "bg3"})
            if (row.at(name).visible()) seen += name + " ";
        EXPECT_EQ(seen, expected);
    }
}

TEST_F(TalkParts, GoingLeadsToWhatIsOnShowUnlessTheInputCounts) {
    for (const bool goesByInput : {false, true}) {
        bool isFound = true;
        FindById search(showLayout("gallery.find"), "find",
                        {.hides = !goesByInput,
                         .goesByInput = goesByInput,
                         .find = [&](const std::string& id) { note("find", id); },
                         .go = [&](const std::string& id) { note("go", id); },
                         .found = [&](const Node&) { return isFound; }});
        EXPECT_EQ(client.sees("goBtn"), goesByInput);
        client.tap("input");
        process().keyboard.type("0123");
        client.tap("findBtn");
        // Stands for the reply to the search; with "hides" set, the go button and the result
        // aren't shown before it.
        search.refill();
        client.tap("input");
        // The input still holds 0123, and the letters don't get in, so it now reads 0123456789.
        // Going uses this text if goesByInput is set, otherwise the id that was found, 0123.
        process().keyboard.type("456789xyz");
        client.tap("goBtn");
        client.tap("findBtn");
        EXPECT_EQ(notes(), std::string("find 0123, go 0123") + (goesByInput ? "456789" : "") + ", find 0123456789");
        // The last search has no result yet; where hides is set, that new search has taken the old
        // result away.
        EXPECT_EQ(client.sees("result"), goesByInput);
        isFound = false;
        search.refill();
        EXPECT_FALSE(client.sees("result"));
        session().hide(key);
    }
}

TEST_F(TalkParts, LinesGoRoundOrPassOnceOneAfterTheOther) {
    // Positions count from 1, and the call moves the position on, so four calls give 1, 2, 3 and
    // again 1. A position past the end, such as 7 of 1, wraps round, and an empty list gives an
    // empty text.
    std::size_t position = 1;
    std::string round;
    for (int i = 0; i < 4; ++i) round += cycle({"1", "2", "3"}, position);
    EXPECT_EQ(round, "1231");
    EXPECT_EQ(cycle({"1"}, position = 7) + cycle({}, position), "1");

    Texts log{"one"};
    const std::vector label{showLayout("gallery.toolBoss").at("racePanel/txt1")};
    runLines(label, {.lines = [&] { return log; }, .speed = 800});
    // The lines are asked for anew as they run, so one that is added after the start takes its
    // turn.
    log.push_back("two");
    for (const auto* line : {"one", "two", "one"}) {
        client.wait(0.5);
        EXPECT_EQ(client.read("txt1"), line);
        client.wait(0.5);
    }
}

TEST_F(TalkParts, TabsShareOneInputAndShowOneList) {
    ChatChannel first, second;
    first.load({said("甲", 1)});
    ChatPanel chat(showLayout("gallery.chatTabs"),
                   {.tabs = {{.channel = &first, .send = [&](const auto& text) { note("first", text); }},
                             {.channel = &second,
                              .list = "second",
                              .send = [&](const auto& text) { note("second", text); },
                              .tap = [&](const ChatLine& line) { note("card", line.user.uid); }}}});
    second.load({said("乙", 1, 7)});
    EXPECT_EQ(client.read("mesText"), "甲");
    client.tap("input");
    process().keyboard.type("好");
    // Tabs count from 1. The text typed in the first tab stays in the shared input and is sent by
    // the callback of the tab now open.
    chat.cut(2);
    EXPECT_EQ(client.read("mesText"), "乙");
    client.tap("sendBtn");
    client.tap("乙");
    EXPECT_EQ(notes(), "second 好, card 7");
}

TEST_F(TalkParts, APagerAtTheBottomAsksOnceForEachPull) {
    const auto area = showLayout("gallery.chat").at("listView").as<engine::List>();
    // A content of 1000 gives the list something to scroll, so its bottom differs from its top.
    area.append(engine::create(group({600, 1000})));
    askWhenPulled(area, PullEnd::bottom, [&] { note("older"); });
    area.toEnd();
    // The 60 is too short, both pulls of 400 ask once each, and the one the other way asks for
    // nothing: two notes.
    for (const float way : {60.0f, 400.0f, 400.0f, -600.0f}) client.drag("listView", {0, way}), client.wait(1);
    EXPECT_EQ(notes(), "older, older");
}
