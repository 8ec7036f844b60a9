// No purchase is lost between the store and the server.
#include "platform/receipts.h"
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>
#include <csignal>
#include <fstream>
#include <regex>
#include "engine/codec.h"
#include "engine/log.h"
#include "platform/payment.h"
#include "platform/phone.h"
#include "platform/values.h"
#include "sc/player.h"

namespace {

// Replaces the whole file of waiting receipts, past the queue, so a test can set up any content,
// even a broken one.
void store(const std::string& text) { process().files.save(ReceiptQueue::file, text); }
// Reads the file itself and not the queue's memory; "none" tells a file that is not there from an
// empty list.
std::string stored() { return process().files.load(ReceiptQueue::file).value_or("none"); }
// It has no uid, so the queue sends it for the player who is in, here 7001.
Json receipt(const std::string& text) { return recordValue({{"recp", textValue(text)}}); }

/// The receipts that have gone to the server, in their order.
std::string claimed(const Phone& phone) {
    // Takes what follows the last "=" of each request, so purchase must be the last field and a
    // receipt in these tests must hold no "=". One-letter receipts make the result read as an
    // order: "AB" is A, then B.
    std::string all;
    for (const auto& request : phone.sent("&purchase=")) all += request.substr(request.rfind('=') + 1);
    return all;
}

// Leaves only the values that matter. All up to " type=" goes, cs3 goes together with its number,
// and the other fields lose just their names: "&cs4=x" becomes "&x".
Texts purchaseLog(const Phone& phone) {
    Texts entries;
    for (const auto& request : phone.sent("/api/appstore_log.php?"))
        entries.push_back(
            std::regex_replace(request, std::regex(R"(.* type=|&cs1=logAppstoreReceipt|&cs3=\d+|cs\d=)"), ""));
    return entries;
}

// Follows one purchase from the store's answer to the server and the log, then two late answers
// that come through gameLogin.
TEST(Receipts, APurchaseIsStoredFirstAndLogged) {
    Phone phone("appstore");
    phone.play();
    // The ampersand has to arrive as %26, or it would end the openid field in the middle of the
    // id.
    channel().fields["id"] = textValue("a&b c");
    phone.pay();
    // The last but one call, as another native call follows pay. Its second argument is a callback
    // for progress, and 3 with "Buying" becomes the log entry "3&Buying".
    const NativeCall pay = phone.native->calls.end()[-2];
    std::get<NativeCallback>(pay.arguments->at(1).value)({numberValue(3), textValue("Buying")});
    // The same call is answered twice. The refusal leaves only the entry PayBackNo; the success
    // after it still counts.
    phone.answer("pay", {flagValue(false)});
    std::string atTheTip;
    // Reads the file at the very moment the player is told. If the receipt were stored after the
    // tip, a crash in between would lose a paid purchase.
    Package().command(tip, [&](const std::string&) { atTheTip = stored(); });
    phone.answer("pay", {flagValue(true), textValue("r+/"), textValue("store")});
    EXPECT_EQ(atTheTip, R"({"recps":[{"uid":7001,"orderId":"store","money":6,"recp":"r+/",)"
                        R"("order":{"id":"order","money":6,"diamond":60,"product":"product","chargeIndex":3}}]})");
    // The servers answer in the next step, so the receipt leaves the file only now, after it has
    // been accepted.
    phone.wait(0.1);
    EXPECT_EQ(phone.sent("&purchase="), Texts{"http://back openid=a%26b c&serverid=7&purchase=r+/"});
    EXPECT_EQ(stored(), R"({"recps":[]})");

    // Without an order number the receipt gets "order" and the price "-1". The failure after it is
    // only logged, and there the middle of "1-22-3" stands as the player: 22.
    phone.answer("gameLogin", {flagValue(true), textValue("late")});
    phone.answer("gameLogin", {flagValue(false), textValue("no"), textValue("1-22-3")});
    EXPECT_EQ(stored(), R"({"recps":[{"uid":7001,"orderId":"order","money":"-1","recp":"late"}]})");
    // Another login reports the receipt that still waits, which gives the last entry,
    // HasPayReceipt.
    phone.act([] { channel().gameLogin(); });
    EXPECT_EQ(purchaseLog(phone), (Texts{"1&StartPay&7001&order&6&无参&无参", "3&Buying&7001&order&6&无参&无参",
                                         "10&PayBackNo&7001&无参&6&0&noOk", "9&PayBackOk&7001&store&6&r+/&ok",
                                         "12&PayBack2&7001&order&-1&late&true", "12&PayBack2&22&1-22-3&-1&no&无参",
                                         "11&HasPayReceipt&7001&order&-1&late&无参"}));
}

// The store answers with one text whose parts are divided by "|". "paid" must not be heard until
// the server has answered, hence the check before the wait and the one after it.
TEST(Receipts, ThePlayStoreReportsWhatTheServerHasAccepted) {
    Phone phone("googlevb");
    phone.play();
    phone.pay();
    phone.heard();
    phone.answer("pay", {textValue("success|json|signature|payload|sku")});
    EXPECT_EQ(phone.heard(), Texts());
    phone.wait(0.1);
    EXPECT_EQ(phone.heard(), Texts{"paid"});
    // The cstoken is the md5 of payload, sku and "key" joined without a divider.
    EXPECT_EQ(phone.sent("cstoken"), Texts{"http://back openid=id&serverid=7&mOriginalJson=json&mSignature=signature"
                                           "&mDeveloperPayload=payload&mSku=sku&cstoken=" +
                                           engine::md5("payloadskukey")});
}

// Each of these answers counts as a refusal: a status that is text, a status other than 0, an HTTP
// error with a good body, a blank body, and an answer with nothing set.
TEST(Receipts, GoOneAfterTheOtherAsLongAsTheyAreHisAndAccepted) {
    const engine::HttpAnswer refusals[] = {
        {200, R"({"status":"0"})"}, {200, R"({"status":1})"}, {500, R"({"status":0})"}, {200, " "}, {}};
    for (const auto& refusal : refusals) {
        Phone phone("appstorerovguz");
        // X belongs to player 5 and stays. The uid 7001 is his as number or text, and a missing or
        // unreadable uid counts as his, too. A stands there twice but is sent once, so the server
        // gets ABCD, and only X and the refused C remain.
        store(R"({"recps":[{"uid":5,"recp":"X"},{"uid":7001,"recp":"A"},{"recp":"A"},{"uid":"x","recp":"B"},)"
              R"({"uid":"7001","recp":"C"},{"recp":"D"}]})");
        phone.servers->answers["&purchase=C"] = refusal;
        phone.play();
        phone.wait(0.2);
        EXPECT_EQ(claimed(phone), "ABCD") << "a refusal holds nothing back";
        EXPECT_EQ(stored(), R"({"recps":[{"uid":5,"recp":"X"},{"uid":"7001","recp":"C"}]})");
        // The server takes C from now on. The new purchase sets the queue going again: E goes
        // first, then C.
        phone.servers->answers["&purchase=C"] = {200, R"({"status":0})"};
        phone.pay();
        phone.answerLast(true, {"E"});
        phone.wait(0.1);
        EXPECT_EQ(claimed(phone), "ABCDEC") << "and has its turn again";
    }
}

// The sendings fall at 0, 60, 660 and so on up to 6660 seconds, 13 within the two hours. The one
// at 7260 lies in the last 600 seconds and is accepted, which makes 14.
TEST(Receipts, OneThatFindsNoLineIsSentAgainAndAgain) {
    Phone phone("appstore");
    phone.play();
    auto& answers = phone.servers->answers;
    answers[R"("orderBack")"] = {200, R"({"s":2})"};
    answers["&purchase="] = {};
    phone.pay();
    phone.answerLast(true, {"A"});
    phone.wait(7200);
    // The order stays open as long as its receipt has not been accepted, even after two hours.
    EXPECT_TRUE(channel().isBeingPaid(3));
    answers["&purchase="] = {200, R"({"status":0})"};
    phone.wait(600);
    EXPECT_EQ(claimed(phone), std::string(14, 'A')) << "at once, after a minute, then each ten minutes";
}

// The answer belongs to a call made before the restart. Nobody is in the game when it comes, so
// the receipt must wait until a player has entered.
TEST(Receipts, OneThatComesAfterARestartWaitsForItsBuyer) {
    Phone phone("appstore");
    phone.play();
    phone.pay();
    phone.act([] { session().restart(); });
    phone.answer("pay", {flagValue(true), textValue("A")});
    phone.wait(0.1);
    EXPECT_EQ(claimed(phone), "");
    phone.enter();
    EXPECT_EQ(claimed(phone), "A");
}

// Makes the servers know another player: "uid":7001 becomes "uid":7002 in every scripted answer.
// This must come before the restart, as the new login reads those answers. Events up to the login
// are dropped, so a test hears only what the entry brings.
void enterAs(Phone& phone, const std::string& player) {
    for (auto& [piece, answer] : phone.servers->answers)
        answer.body = std::regex_replace(answer.body, std::regex("\"uid\":700."), "\"uid\":" + player);
    phone.act([] { session().restart(); });
    phone.wait(0.1);
    phone.logIn(), phone.heard();
    phone.enter();
}

// Pays past the buttons, so a test can choose order number and tier. The buyer is whoever is in at
// that moment; call it after the entry.
void buy(Phone& phone, const std::string& order, std::int64_t tier) {
    phone.act([=] { platform().pay({order, 6, 60, "product", tier, sc::user().user.uid}); });
}

/// The store hands it out at a login: with the number of our order, with one of its own, or with none.
TEST(Receipts, ALatePurchaseIsNotCreditedToWhoeverEntersNext) {
    // Both players have bought the same tier, so the tier can't tell whose receipt it is. It also
    // comes twice and must be claimed once.
    for (const Json& number : {Json(), textValue("mine"), textValue("1000000123")}) {
        Phone phone("appstore");
        phone.play();
        buy(phone, "mine", 3);
        enterAs(phone, "7002");
        buy(phone, "his", 3);
        for (int time = 0; time < 2; ++time) phone.answer("gameLogin", {flagValue(true), textValue("late"), number});
        phone.wait(0.1);
        EXPECT_EQ(claimed(phone), "");
        enterAs(phone, "7001");
        phone.wait(0.1);
        EXPECT_EQ(claimed(phone), "late");
        EXPECT_EQ(phone.heard(), Texts(2, "paid")) << "at his entry, and when the server has the receipt";
    }
}

TEST(Receipts, TheProductTellsWhoseALatePurchaseIs) {
    // Base64 within base64: the product stands in the inner text, which is itself a value of the
    // outer one.
    const auto oldForm = [](const std::string& product) {
        const std::string purchase = engine::toBase64(R"({"product-id" = ")" + product + R"(";})");
        return engine::toBase64(R"({"purchase-info" = ")" + purchase + R"(";})");
    };
    // The product follows a byte with its length, 3 for "sku", among bytes that are not text.
    const auto signedForm = [](const std::string& product) {
        return engine::toBase64("0\x82\x0c" + std::string(1, static_cast<char>(product.size())) + product + "0");
    };
    for (const auto& form : {std::function<std::string(std::string)>(oldForm), {signedForm}}) {
        Phone phone("appstore");
        phone.play();
        buy(phone, "mine", 3);
        // Player 7001 has bought tier 3 and 7002 tier 1; both receipts arrive while 7002 is in.
        // One goes out for him, the other stays stored under 7001.
        enterAs(phone, "7002");
        buy(phone, "his", 1);
        enterAs(phone, "7002");
        for (const char* product : {"sku", "a"})
            phone.answer("gameLogin", {flagValue(true), textValue(form(product)), textValue("1000000123")});
        phone.wait(0.1);
        Texts buyers;
        for (const Json& receipt : receipts().receiptRead()) buyers.push_back(textIn(receipt, "uid"));
        EXPECT_EQ(buyers, Texts{"7001"});
        EXPECT_EQ(phone.sent("&purchase=").size(), 1U) << "his own";
    }
}

TEST(Receipts, TwoPurchasesAreReportedWithTheirOwnPrices) {
    Phone phone("googlevb");
    phone.play();
    Texts paid;
    Package().command(orderBack, [&](const ChannelAdapter::Order& order) {
        paid.push_back(order.id + " " + toText(order.money) + " " + toText(order.buyer));
    });
    // Both purchases are open at once before either is answered. Were the price kept in one place
    // for all, "for6" would be reported with 30.
    for (const double money : {6, 30})
        phone.act([=] { platform().pay({"for" + toText(money), money, 60, "product", 3, 7001}); });
    const auto& calls = phone.native->calls;
    for (const auto place : {2, 1}) callbackIn(calls.end()[-place])({textValue("success|json" + toText(place))});
    phone.wait(0.2);
    EXPECT_EQ(paid, (Texts{"for6 6 7001", "for30 30 7001"}));
}

// Cut off, with a space in front, or no JSON at all: each text is put aside unchanged under the
// next number, so none overwrites an earlier one, and the new receipt starts a fresh list.
TEST(Receipts, AFileThatCannotBeReadIsKept) {
    Phone phone("appstore");
    for (int number = 0; const char* text : {R"({"recps":[{"recp":"cut)", R"( {"recps":[]})", "{no}"}) {
        store(text);
        receipts().receiptAdd(receipt("A"));
        EXPECT_EQ(stored(), R"({"recps":[{"recp":"A"}]})");
        EXPECT_EQ(process().files.load("appstoreReceipts.unreadable" + toText(++number)), text);
    }
    EXPECT_EQ(phone.complaints().size(), 3U);
}

TEST(Receipts, WhatAFullDiskDoesNotTakeIsWrittenLater) {
    Phone phone("appstorerovguz");
    store(R"({"recps":[{"recp":"A"}]})");
    // A folder with this name keeps the queue from saving while reading still works.
    const auto obstacle = Phone::folder() / "appstoreReceipts.new";
    create_directory(obstacle);
    receipts().receiptAdd(receipt("B"));
    phone.servers->answers["&purchase=B"] = {500, ""};
    phone.play();
    phone.wait(0.2);
    EXPECT_EQ(claimed(phone), "AB");
    EXPECT_EQ(stored(), R"({"recps":[{"recp":"A"}]})");
    // With the way free, both changes from memory reach the file: A is gone as accepted, B is
    // there as refused. Several failed writes have made one complaint.
    remove(obstacle);
    phone.wait(5);
    EXPECT_EQ(stored(), R"({"recps":[{"recp":"B"}]})");
    EXPECT_EQ(phone.complaints(), Texts{"appstoreReceipts can't be written now, what it lacks waits in memory"});
}

TEST(Receipts, TwoWindowsThatWriteAtOnceLoseNone) {
    Phone phone("appstore");
    constexpr int each = 30;
    const auto add = [](const std::string& window) {
        for (int number = 0; number < each; ++number) receipts().receiptAdd(receipt(window + toText(number)));
    };
    // Two processes now add to the same file. The names differ, "other0" and "this0", so 60
    // receipts must be left; a write based on an old reading would drop some.
    const pid_t other = fork();
    add(other == 0 ? "other" : "this");
    // Ends the copy without destructors, or it would finish the phone and the test a second time.
    if (other == 0) _exit(0);
    waitpid(other, nullptr, 0);
    EXPECT_EQ(receipts().receiptRead().size(), 2U * each);
}

TEST(Receipts, AFileThatStaysHiddenIsPutAside) {
    Phone phone("appstore");
    const auto path = Phone::folder() / ReceiptQueue::file;
    create_directories(Phone::folder());
    // A link to itself: the name exists, but opening it fails. The queue must not take that for an
    // empty list at once; it gives up somewhere between 20 and 35 seconds.
    create_symlink(path, path);
    receipts().receiptAdd(receipt("A"));
    phone.wait(20);
    EXPECT_FALSE(process().files.hasNote("appstoreReceipts.unreadable1")) << "it may be back in a moment";
    phone.wait(15);
    EXPECT_EQ(stored(), R"({"recps":[{"recp":"A"}]})");
    EXPECT_FALSE(phone.complaints().empty());
}

// There is no step of the loop between the removal of the obstacle and the end of the process, so
// only the destructor can write the receipt.
TEST(Receipts, WhatWaitsIsWrittenAtTheEnd) {
    const auto folder = std::filesystem::temp_directory_path() / ("velk_receipts_" + toText(getpid()));
    const engine::Files files({}, folder);
    create_directories(folder / "appstoreReceipts.new");
    {
        const Process process(engine::Settings{.files = files});
        engine::sendLogTo([](const auto&) {});
        receipts().receiptAdd(receipt("A"));
        remove(folder / "appstoreReceipts.new");
    }
    EXPECT_EQ(files.load(ReceiptQueue::file), R"({"recps":[{"recp":"A"}]})");
    remove_all(folder);
}

TEST(Receipts, OneInAnotherEncodingLeavesTheOthersReadable) {
    Phone phone("appstorerovguz");
    // The middle one is not valid UTF-8. Its neighbours show that it spoils neither the list nor
    // the order.
    for (const char* text : {"A", "\xB5\xC0", "Z"}) receipts().receiptAdd(receipt(text));
    phone.play();
    phone.wait(0.2);
    EXPECT_EQ(claimed(phone), "A\xB5\xC0Z") << "and it stays as it came";
    EXPECT_EQ(stored(), R"({"recps":[]})");
}

/// A copy of this process does it, and dies when a file would grow beyond so many bytes. False: it came to its end.
bool diesAt(rlim_t bytes, const std::function<void()>& change) {
    // The limit holds for the copy alone, so the test itself can go on writing. A write is cut at
    // the limit and the next one raises the signal, which leaves a half-written file as a crash
    // would.
    const pid_t child = fork();
    if (child == 0) {
        const rlimit limit{bytes, bytes};
        std::signal(SIGXFSZ, [](int) { _exit(1); });
        setrlimit(RLIMIT_FSIZE, &limit);
        change();
        _exit(0);
    }
    int status = 0;
    waitpid(child, &status, 0);
    return status != 0;
}

TEST(Receipts, SurviveACrashInTheMiddleOfAWrite) {
    const struct {
        void (*change)();
        const char* afterwards;
    } cases[] = {{[] { receipts().receiptAdd(receipt("C")); }, "ABC"},
                 {[] { receipts().receiptDel(receipt("A")); }, "B"}};
    for (const auto& [change, afterwards] : cases) {
        int crashes = 0;
        // The limit grows by 11 bytes a round, 0, 11, 22, until the change gets through. After
        // each death the old list AB must be whole; after the last round the new one counts.
        for (bool hasDied = true; hasDied; crashes += hasDied) {
            Phone phone("appstorerovguz");
            store(R"({"recps":[{"recp":"A"},{"recp":"B"}]})");
            hasDied = diesAt(crashes * 11, change);
            phone.play();
            phone.wait(0.1);
            ASSERT_EQ(claimed(phone), hasDied ? "AB" : afterwards) << "at byte " << crashes * 11;
        }
        // Shows that the limit really struck during the write, at 0 and at 11 bytes at least.
        EXPECT_GT(crashes, 1);
    }
}

}  // namespace
