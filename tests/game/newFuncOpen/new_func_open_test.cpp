/*
 * Checks when newly opened features are announced and when the first wife's tutorial starts. Both
 * wait for a free moment: the tests show and hide a view, let half a second pass and look at what
 * has come up. The tutorial stage, the pointing hand and other views hold them back, and what was
 * held back can come later. The handlers registered here record the ids of the guides and stop the
 * command, so that no guide takes over the screen.
 */
#include "client.h"
#include "game/book/book.h"
#include "game/guide/guide.h"
#include "game/mail/mail.h"
#include "game/newFuncOpen/newFuncOpen.h"
#include "game/player/player.h"
#include "game/popups/popups.h"
#include "gameui/switches.h"

using namespace game;
using namespace game::newFuncOpen;

static void open(Id feature) { proxy<NewFuncOpenProxy>().pushNewFuncId({conf().iconOpen[feature]}); }

/// A view comes and goes.
static bool isAnnounced(Client& client) {
    // Asking is not without effect: closing the view is what gives a waiting announcement its
    // chance to appear.
    client.show(mail::mailView);
    EXPECT_FALSE(newFuncOpenView.isShown()) << "over another view";
    mail::mailView.hide();
    client.wait(0.5);
    return newFuncOpenView.isShown();
}

TEST(Announcements, WaitUntilThePlayerIsFree) {
    constexpr Id prison = 4, tavern = 6, unions = 7, academy = 16;
    Client client;
    auto& pointer = proxy<guide::GuideProxy>().newFuncGuidId;
    client.package.command(
        guide::showNewFuncGuide, [&](Id id) { return pointer = id, Flow::stop; }, -1);
    proxy<GobalSwitchProxy>().setSettings("newFuncGuide:1;jiulou:1");
    client.reply(R"({"a":{"user":{"guide":{"gnew":7}}}})");
    player::showHomePage(player::capital);
    for (const Id feature : {prison, tavern, unions}) open(feature);
    EXPECT_FALSE(isAnnounced(client)) << "during the tutorial";

    client.reply(R"({"a":{"user":{"guide":{"gnew":8}}}})");
    ASSERT_TRUE(isAnnounced(client));
    client.tap("goBtn");
    // The pointer is 10000 plus the feature, here 4 for the prison, the first one pushed.
    EXPECT_EQ(pointer, 10004);
    EXPECT_FALSE(isAnnounced(client)) << "while the hand points";

    pointer.reset();
    ASSERT_TRUE(isAnnounced(client));
    EXPECT_TRUE(client.sees(conf().iconOpen[unions].errmsg2)) << "the tavern is left out";
    client.tap("laterBtn");
    EXPECT_FALSE(isAnnounced(client));

    open(academy);
    client.show(book::bookView);
    book::bookView.hide();
    EXPECT_FALSE(isAnnounced(client)) << "he has been there already";
}

TEST(Announcements, TheFirstWifesTutorialWaitsForHerVigour) {
    Client client;
    std::vector<Id> guides;
    client.package.command(
        guide::showGuide, [&](Id id) { return guides.push_back(id), Flow::stop; }, -1);
    client.reply(R"({"a":{"user":{"guide":{"gnew":8}},"wife":{"jingLi":{"num":0}}}})");
    proxy<popups::AwardProxy>().isFirstWifeGuide = true;
    player::showHomePage(player::residence);
    client.wait(0.5);
    EXPECT_TRUE(guides.empty());

    client.reply(R"({"a":{"wife":{"jingLi":{"num":1}}}})");
    auto& pointer = proxy<guide::GuideProxy>().newFuncGuidId;
    pointer = 10011;
    isAnnounced(client);
    EXPECT_TRUE(guides.empty()) << "he is on his way to somewhere else";
    pointer.reset();
    // The second round proves that the guide is started once and not at each closing view.
    for (int i = 0; i < 2; ++i) isAnnounced(client);
    EXPECT_EQ(guides, std::vector<Id>{101});
}
