// The game as other servers and devices have it: in each mode a player comes cold and goes through every door.
// `tools/pictures modes` shows what he sees.
#include <unistd.h>
#include "engine/log.h"
#include "game/baner/baner.h"
#include "game/pay/pay.h"
#include "game/player/player.h"
#include "gameui/alternate_layouts.h"
#include "gameui/switches.h"
#include "sornmvc/config.h"
#include "sornmvc/tall_screen.h"
#include "walk_runner.h"

namespace {

struct Mode {
    std::string name;
    std::string gateway{};                  // more of its settings
    std::optional<std::string> switches{};  // beside the usual ones; none: all are off
    bool visitsEvents = false;              // where their icons or screens differ
    bool isTall = false;
};
// The name also becomes part of the test's name through PrintToStringParamName, so it must be
// unique and consist of letters, digits and underscores.
std::ostream& operator<<(std::ostream& out, const Mode& mode) { return out << mode.name; }

const std::string reviewSwitches = "isProForCheck:1;isHideForCheck:1;isChangeTalk:1;isHideNotice:1;isHideNoDress:0";
// A gateway text is put right behind the opening brace of the answer, so it must end with a comma.
// Empty switches keep the usual ones on, as in review3 and tall; leaving them out, as in
// switchesOff, empties the server's list.
const Mode modes[] = {
    {.name = "switchesOff", .visitsEvents = true},
    {.name = "review1",
     .gateway = R"("appHide":"1","checkSkin":"1",)",
     .switches = reviewSwitches,
     .visitsEvents = true},
    {.name = "review2", .gateway = R"("appHide":"1","checkSkin":"2",)", .switches = reviewSwitches},
    {.name = "review3", .gateway = R"("checkSkin":3,)", .switches = ""},
    {.name = "overseas",
     .gateway = R"("haiWai":"1",)",
     .switches = "overseas:1;overseas_task:1;overseas_jingying:1;overseas_fight:1;overseas_servant:1;overseas_union:1"},
    {.name = "tall", .switches = "", .isTall = true},
};

// The sign is the node name, path or text to tap. An empty opens fits any view, and then it is
// enough that another one comes to the top. Empty needs means that the door hangs on no switch.
struct Door {
    std::string sign, opens;   // a part of the view's key
    std::string_view needs{};  // a switch
};
const Door ofBars[] = {
    {"imgHeadBg", ".player."}, {"buyGold", ".charge."},       {"gBtn1", ".servant."},
    {"gBtn2", ".BagView"},     {"gBtn3", ".task."},           {"gBtn4", ".achievement."},
    {"gBtn6", ".welfare."},    {"gBottom/chatImg", ".chat."}, {"friendBtn", ".friend.", "friendSys"}};
// Node names are unique only within a page: b3 and b5 stand here, among the inner court's doors
// and in the capital, and lead elsewhere each time. A table is therefore valid only while its own
// page is on top.
const Door ofResidence[] = {{"b1", ".huaan."},
                            {"b2", ".shiye."},
                            {"b5", ".book."},
                            {"b3", ".look."},
                            {"skinBtn", ".HomeChooseView", "openHomeSkin"}};
// These must be missing when appHide is "1", and the walk checks that as well.
const Door outsideReviews[] = {
    {"gBtn5", ".rank."}, {"mainTaskBg", ".mainTask."}, {"fprev", ".funcPreview.", "funcPreview"}};
// Found by the texts of their buttons, and offered only under the newer skins.
const Door ofNumberedSets[] = {{"check/经营", ".huaan."}, {"check/政务", ".shiye."},  {"check/读书", ".book."},
                               {"check/出游", ".look."},  {"check/皇宫", ".palace"},  {"check/战场", ".boss."},
                               {"check/出征", ".fight."}, {"check/官员", ".player."}, {"check/邮件", ".mail."},
                               {"check/设置", ".set."}};
const Door ofInnerCourt[] = {
    {"b4", ".wife."}, {"b3", ".child."}, {"b5", ".marry."}, {"btnCefeng", ".wife.", "wife_weifen"}};
const Door ofCapital[] = {{"gMail", ".mail."},
                          {"setBtn", ".set."},
                          {"gTop/chatImg", ".chat.", "crossChat"},
                          {"b26", ".nun.", "nun"},
                          {"b11", ".union."},
                          {"b8", ".cell."},
                          {"b2", ".fight."},
                          {"b21", ".exile.", "exile"},
                          {"b10", ".palace"},
                          {"b13", ".feast."},
                          {"b6", ".boss."},
                          {"b27", ".imperialTask.", "junJiChu"},
                          {"b22", ".government.", "hanlin"},
                          {"b28", ".imperialCollege.", "impCollege"},
                          {"b24", ".dress.", "dress"},
                          {"b14", ".taofa.", "taofa"},
                          {"b25", ".trade.", "silkroad"},
                          {"b5", ".yamen."}};

/// One player's game, from the gateway on.
class Round {
public:
    Round(const Mode& mode, Album& album) : mode_(mode), album_(album) {
        // The hook can change the body of each answer before the game reads it. It holds this
        // round's address, so a round must stay where it was built; it is set here because the
        // client is already complete by then.
        client_.console.overhear = [this](const auto& action, auto& answer) { turn(action, answer.body); };
    }

    void asNewPlayer() {
        // On this server he has no role yet, so the game opens with making one and with the
        // tutorial, which must be over once the main page is reached.
        enter("青云县");
        client_.play("sees 踏入仕途");
        album_.take("newRole");
        client_.play("tap 踏入仕途\nhome");
        album_.take("newcomer");
        EXPECT_FALSE(proxy<game::player::PlayerProxy>().isGuided());
    }

    void asVeteran() {
        enter("杏花坞");
        client_.play("home");
        // The usual list switches "exile" on, so this shows that the rewriting of the answers took
        // effect. It stops the round if not, because the doors below are judged by the switches.
        ASSERT_EQ(isSwitchedOn("exile"), mode_.switches.has_value());
        album_.take("residence");
        visit(ofBars);
        changePortrait();
        seeWaysToPay();
        visit(ofResidence);
        // With false the same table is walked the other way round: each of its doors has to be
        // absent.
        visit(outsideReviews, config().appHide != "1");
        visit(ofNumberedSets, isNewerSkin());
        if (mode_.visitsEvents) visitEvents();
        // The pages follow each other by taps, so this order is fixed: b4 leads from the residence
        // to the inner court, and two taps on outImg lead from there to the capital.
        client_.play("tap b4");
        album_.take("innerCourt");
        visit(ofInnerCourt);
        client_.play("tap outImg\ntap outImg");
        album_.take("capital");
        visit(ofCapital);
        // Comes last, because it takes his vip away and ends inside a battle without going home.
        seeBattle();
    }

private:
    void enter(const std::string& server) {
        // Each round has a client of its own and so registers anew. The bars of a tall screen are
        // added after the first screen is there and before the next taps.
        client_.play("sees 快速注册");
        if (mode_.isTall) proxy<TallScreen>().addUpAndDown(config().fitIpxScale);  // no window tells its size
        client_.play("tap 快速注册\ntap 注册并登录\ntap 确定\ntap 换区\ntap " + server);
        album_.take("title");
        client_.play("tap 进入游戏");
    }

    /// A door that is not offered must not be there.
    void visit(std::span<const Door> doors, bool areOffered = true) {
        for (const Door& door : doors)
            if (areOffered && (door.needs.empty() || isSwitchedOn(door.needs))) visit(door);
            else EXPECT_FALSE(client_.sees(door.sign)) << door.sign;
    }

    void visit(const Door& door) {
        SCOPED_TRACE(door.sign);
        // Copied into a string, since the top view changes while the door is open and the old key
        // is still needed for both comparisons.
        const std::string place(walk::topView());
        client_.play("tap " + door.sign);
        // Both parts are needed: the top view must have changed, and its key must contain what the
        // door promises. Without the first, a page whose own key contains that text would pass
        // before anything had opened.
        const auto isThere = [&] { return walk::topView() != place && walk::topView().find(door.opens) != place.npos; };
        EXPECT_TRUE(client_.console.hand.await(isThere)) << walk::Sight().tell();
        album_.takeSettled(client_);
        client_.play("home");
        // If going home ended elsewhere, the doors that follow would be looked for on the wrong
        // page.
        EXPECT_EQ(walk::topView(), place);
    }

    /// The review sets have a bag and a choice of faces of their own.
    void changePortrait() {
        // The item is given to him first, so that the bag has something whose use opens the choice
        // of faces.
        client_.play(R"(given item.itemList.116.count 1
            tap gBtn2
            tap item116
            tap btnUse
            sees Button_7)");
        album_.takeSettled(client_);
        client_.play("tap Button_7\nsees not Button_7\nhome");
    }

    /// Only a few channels offer the choice.
    void seeWaysToPay() {
        // Opened by its key and not through a door, with an amount, a text and two callbacks that
        // do nothing.
        client_.show(game::pay::payView, {"30", "300元宝", [] {}, [] {}});
        album_.takeSettled(client_);
        client_.play("tap closeBtn\nsees not Image_alipay");
    }

    /// Overseas, he who may not skip a battle reads from when on he may.
    void seeBattle() {
        client_.play("given user.user.vip 0\ntap b2\ntap btnEnter\nsees btnStart");
        album_.takeSettled(client_);
        // With vip 0 he may not skip, so overseas the hint must be there; in the other modes it
        // must not.
        EXPECT_EQ(client_.sees("skipTip"), mode_.name == "overseas");
    }

    void visitEvents() {
        // The names are gathered before the first visit, because the doors open and close views
        // while the list is being walked. An empty list is an error, otherwise the loop would pass
        // without having visited anything.
        Texts icons;
        for (const Node& icon : walk::Sight().find({"scrollView/act*"})) icons.push_back(icon.name());
        EXPECT_FALSE(icons.empty());
        for (const std::string& icon : icons) visit({icon + "/btn", ""});
    }

    void turn(const std::string& action, std::string& answer) const {
        // Position 1 is just behind the opening brace, so the mode's settings come before the
        // server's own.
        if (action == "/gateway") answer.insert(1, mode_.gateway);
        constexpr std::string_view key = R"("switch":")";
        // An answer may hold several lists, and each is changed. With "switch":"a:1" and a mode
        // that adds overseas:1, the value becomes a:1;overseas:1. Without switches, everything
        // between the two quotation marks is erased and the empty value stays, so the JSON remains
        // valid.
        for (auto at = answer.find(key); at != answer.npos; at = answer.find(key, at + 1)) {
            const auto first = at + key.size(), end = answer.find('"', first);
            if (mode_.switches) answer.insert(end, ";" + *mode_.switches);
            else answer.erase(first, end - first);
        }
    }

    // Both are references, so the mode and the album must outlive the round.
    const Mode& mode_;
    Album& album_;
    Client client_{Client::standIn};
};

using Modes = testing::TestWithParam<Mode>;

TEST_P(Modes, TheTutorialEndsAndEveryDoorLeadsInAndOut) {
    const Mode& mode = GetParam();
    const char* pictures = std::getenv("VELK_PICTURES");
    // Without VELK_PICTURES the album gets an empty path. The tall size has the shape of the 1125
    // by 2436 window tested below: both sides divided by 1.5 give 750 by 1624.
    Album album(pictures ? std::filesystem::path(pictures) / "modes" / mode.name : "",
                mode.isTall ? Size{750, 1624} : screenSize);
    // Each round is a temporary that is gone at the end of its statement, so the veteran starts
    // with a new client and nothing left from the newcomer. The album is shared, so its sheets are
    // drawn after both.
    Round(mode, album).asNewPlayer();
    Round(mode, album).asVeteran();
    album.drawSheets();
}

INSTANTIATE_TEST_SUITE_P(All, Modes, testing::ValuesIn(modes), testing::PrintToStringParamName());

TEST(TallScreen, OnlyOneSizeOfWindowGetsTheBars) {
    // SDL's dummy drivers let the game start where there is neither a screen nor a sound device.
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    engine::sendLogTo([](const std::string&) {});  // a machine without sound or secrets may say so
    const std::string notes = testing::TempDir() + "tall" + toText(getpid());
    // Both windows are 1125 wide. At 2001 the height is about 1.78 times the width and the scale
    // stays 1; at 2436 it is about 2.17 times and the stage shrinks to 0.85. Process and core are
    // built anew for each, so no scale is carried over.
    for (const int height : {2001, 2436}) {
        Process process(gameSettings("tall", notes));
        GameCore core(allPackages());
        core.init();
        process.system.resize(1125, height);
        // One step of the loop runs after the resizing, before the banner is shown and the scale
        // is read.
        process.loop.step();
        session().event([] { game::baner::showBaner(); });
        EXPECT_EQ(process.scene.stage().scale().y, height == 2436 ? 0.85f : 1);
    }
    std::filesystem::remove_all(notes);
    // Back to the strict way, in which a logged complaint fails the test that is running.
    engine::sendLogTo([](const std::string& complaint) { ADD_FAILURE() << complaint; });
}

}  // namespace
