#include "walk/console.h"
#include <poll.h>
#include <unistd.h>
#include <algorithm>
#include <fstream>
#include <iostream>
#include "game/baner/baner.h"
#include "game/guide/guide.h"
#include "game/login/login.h"
#include "game/set/set.h"
#include "platform/platform.h"
#include "platform/server_info.h"
#include "sc/player.h"
#include "sornmvc/process.h"
#include "walk/line.h"
#include "walk/state.h"
#include "wire/request.h"

namespace walk {

// A row of the command table; play points to the member that takes the rest of the line.
struct Console::Word {
    std::string_view name, help;
    void (Console::*play)(Line&);
};

std::span<const Console::Word> Console::words() {
    // Static, so the span stays valid after the return.
    static constexpr Word words[] = {
        {"start", "veteran|newcomer|beginner|cold  in the residence of that player, or at the gateway",
         &Console::start},
        {"tap", "[once] WHAT  a name, a text or a path, then perhaps: #2, in WHAT, near WHAT", &Console::tap},
        {"hold", "WHAT SECONDS", &Console::hold},
        {"type", "WHAT TEXT  behind what stands there", &Console::type},
        {"clear", "WHAT  empties an input", &Console::clear},
        {"drag", "WHAT RIGHT UP", &Console::drag},
        {"press", "KEY  Back is the phone's; Escape, Return, F7", &Console::press},
        {"home", " taps the way back to a main screen", &Console::home},
        {"sees", "[not] WHAT", &Console::sees},
        {"wait", "SECONDS  the game runs", &Console::wait},
        {"skip", "TIME  the player is away so long: 90, 15m, 3h, 2d", &Console::skip},
        {"given", "PATH JSON | switch NAME VALUE  changes the player, at the stand-in and here", &Console::given},
        {"answer", "ACTION JSON  what the next such request gets in place of the stand-in's answer", &Console::answer},
        {"reply", "JSON | FILE  as if the game server had sent it", &Console::reply},
        {"show", "VIEW ARGUMENTS  its key, or the end of it", &Console::show},
        {"do", "COMMAND ARGUMENTS  the same", &Console::run},
        {"shot", "NAME  a picture of the screen, build/NAME.png", &Console::shot},
        {"look", "[PATH]  prints what there is to tap and to read, or a place of the state: mail.mailList",
         &Console::look},
        {"quit", "", &Console::quit},
    };
    return words;
}

Console::Console()
    : shoot([](const std::string& name) {
          // "title" becomes build/title.png; a name that ends in .png is taken as a path as it
          // stands.
          process().shot(name.ends_with(".png") ? name : "build/" + name + ".png", 750, 1336);
      }) {}

server::InProcess& Console::connect(server::StandIn& game) {
    constexpr std::int64_t dawn = 1800000000000;  // any moment would do, as long as it is always the same
    process().clock.pretend(dawn);
    game_ = &game;
    game.now = [&clock = process().clock] { return clock.second(); };
    game.dateOf = [&clock = process().clock](std::int64_t second) { return clock.dateOf(second); };
    auto line = std::make_unique<server::InProcess>(process().loop, game);
    // An answer laid by with the word `answer` is taken out and used once, but stays in given_:
    // the same address and body asked again get the same answer, unless the action starts with a
    // slash. Only the latest one is remembered.
    line->spoil = [this](const engine::HttpRequest& request, engine::HttpAnswer& answer) {
        const std::string action = game_->actionOf(server::questionOf(request));
        const std::string words = request.address + request.body;
        if (const auto own = answers_.lower_bound(action); own != answers_.end() && own->first == action) {
            answer.body = answers_.extract(own).mapped();
            given_ = {words, answer.body};
        } else if (words == given_.question && !action.starts_with("/")) answer.body = given_.answer;  // asked again
        overhear(action, answer);
    };
    process().http = std::move(line);
    // The process owns the line now; the reference lasts only until http is replaced.
    return static_cast<server::InProcess&>(*process().http);
}

server::StandIn& Console::standIn() const {
    if (!game_) throw Stuck("this needs the stand-in in the same process: velk --player veteran");
    return *game_;
}

void Console::play(const std::string& text) {
    Line line(text);
    if (line.isOver()) return;
    const std::string name = line.word();
    const auto word = std::ranges::find(words(), name, &Word::name);
    if (word != words().end()) {
        (this->*word->play)(line);
        return line.end();
    }
    std::string help = "there is no " + name + ", but";
    for (const Word& known : words()) help += "\n  " + std::string(known.name) + " " + std::string(known.help);
    throw Stuck(help);
}

// ---- into the game

/// He comes as from a channel's own login, past the title screen. A beginner is a newcomer with the tutorial before
/// him.
void Console::start(Line& line) {
    constexpr Id ofVeterans = 2, ofNewcomers = 3;  // servers of the stand-in
    const std::string player = line.word();
    if (player != "veteran" && player != "newcomer" && player != "beginner" && player != "cold")
        throw Stuck("nobody knows a player called " + player);
    if (sc::user().user.uid != 0) {  // another one has entered before
        session().restart();
        hand.wait(1);
    }
    if (player == "cold") return;
    // Runs the game one step at a time until the condition holds. When the hand's patience is used
    // up it throws, and the message tells what the screen shows.
    const auto until = [&](const std::function<bool()>& isSo) {
        for (int steps = 0; !isSo(); ++steps, hand.pass(1))
            if (steps > engine::stepsOf(hand.patience)) throw Stuck("the " + player + " can't enter" + Sight().tell());
    };
    session().event([] {
        game::set::setMusic(game::set::storedChoice("soundType"));  // as the title screen does, which he never sees
        game::baner::requestSer();
    });
    until([] { return proxy<game::baner::BanerProxy>().isListed; });
    channel().takeOwnAccount(player, player, "");
    session().event([&] {
        game::login::loginView.hide();
        game::baner::pickByID(player == "veteran" ? ofVeterans : ofNewcomers);
        game::baner::initGame();
    });
    until([] { return sc::user().user.uid != 0 && !topView().empty(); });
    hand.pass(2);
    // One past totalStep, so that the guide counts as finished; a beginner doesn't get this line
    // and keeps the tutorial.
    if (player == "newcomer") play("given user.guide.gnew " + toText(game::guide::totalStep + 1));
    if (game::guide::createRoleView.isShown()) {
        hand.wait(0.5);  // until the game has proposed a name
        hand.tap({"踏入仕途"});
    } else hand.goHome();  // past the notices
}

// ---- the hand

void Console::tap(Line& line) {
    line.take("once");  // a word to the runner: after a refusal the same tap need not ask again
    const Sign sign = line.sign();
    line.end();
    hand.tap(sign);
}

void Console::hold(Line& line) {
    // Read into a variable first: the order in which a call evaluates its arguments is not fixed,
    // and WHAT stands before SECONDS.
    const Sign sign = line.sign();
    hand.tap(sign, line.seconds());
}

void Console::type(Line& line) {
    const Sign input = line.sign();
    const std::string text = line.rest();
    // A text that begins with a quote is read by a Line of its own, as one word; any other goes in
    // as it stands.
    hand.type(input, text.starts_with('"') ? Line(text).word() : text);
}

void Console::clear(Line& line) { hand.clear(line.sign()); }

void Console::drag(Line& line) {
    const Sign sign = line.sign();
    // Braces evaluate from left to right, so the first number is RIGHT and the second UP.
    hand.drag(sign, {static_cast<float>(line.number()), static_cast<float>(line.number())});
}

void Console::press(Line& line) {
    process().system.press(line.word());
    hand.wait(0.5);
}

void Console::home(Line&) { hand.goHome(); }

void Console::sees(Line& line) {
    const bool isDenied = line.take("not");
    const Sign sign = line.sign();
    line.end();
    if (isDenied) hand.seeNo(sign);
    else hand.see(sign);
}

// ---- time

void Console::wait(Line& line) { hand.wait(line.seconds()); }

void Console::skip(Line& line) {
    const auto milliseconds = static_cast<std::int64_t>(line.seconds() * 1000);
    standIn();  // whose clock is the device's
    // The clock jumps while the game is out of focus, so the game meets the gap as an absence: 15m
    // adds 900 * 1000 milliseconds.
    process().system.focus(false);
    process().clock.pretend(process().clock.milliseconds() + milliseconds);
    process().system.focus(true);
    hand.wait(1.5);  // what has ended is noticed at the next beat
}

// ---- the server

static void receive(const std::string& reply) {
    session().event([&] { newCS().moni(reply); });
}

// Hands back its own argument, so the result for a temporary must be used within the same
// expression, as the callers do.
static const std::string& checked(const std::string& json) {
    if (!Json::parse(json)) throw Stuck(json + " is no JSON");
    return json;
}

void Console::given(Line& line) {
    const std::string path = line.take("switch") ? "switch." + line.word() : line.word();
    const std::string value = line.rest();
    // 5 parses and stays a number; Li does not and becomes a text. What begins with a bracket, a
    // brace or a quote is held to be JSON, so a slip in it throws instead of passing for a text.
    const bool isBare = value.find_first_of("[{\"") != 0 && !Json::parse(value);  // a text needs no quotes
    receive(standIn().given(serverinfo().uid, path, *Json::parse(isBare ? cs::Value(value).json : checked(value))));
    hand.pass(2);
}

void Console::answer(Line& line) {
    // Called only for its throw: the prepared answers are handed out by the line that connect sets
    // up.
    standIn();
    const std::string action = line.word();
    answers_.emplace(action, checked(line.rest()));
}

void Console::reply(Line& line) {
    std::string text = line.rest();
    // Only an object counts as JSON here; anything else, a list too, is taken for a file name.
    if (!text.starts_with('{')) {
        std::ifstream file(text);
        if (!file) throw Stuck(text + " cannot be read");
        text.assign(std::istreambuf_iterator(file), {});
    }
    receive(checked(text));
    hand.wait(0.5);
}

// ---- keys

/// "MailView" and "mail.MailView" are "game.mail.MailView".
static std::string wholeKey(const Handlers& handlers, const std::string& end) {
    // A whole key wins at once, even when others end in it.
    if (handlers.knows(end)) return end;
    Texts keys = handlers.keys();
    // The dot in front keeps "View" from finding "game.mail.MailView".
    std::erase_if(keys, [&](const std::string& key) { return !key.ends_with("." + end); });
    if (keys.empty()) throw Stuck("nobody has registered " + end);
    if (keys.size() > 1) throw Stuck(end + " may be " + keys[0] + " or " + keys[1]);
    return keys[0];
}

void Console::show(Line& line) {
    const std::string key = wholeKey(session().views, line.word());
    const Texts arguments = line.words();
    // The key is settled before the event, so a wrong name throws outside of it. The :: is needed,
    // since a bare show would find this method.
    session().event([&] { ::show(key, arguments); });
    hand.wait(0.5);
}

void Console::run(Line& line) {
    const std::string key = wholeKey(session().commands, line.word());
    const Texts arguments = line.words();
    session().event([&] { command(key, arguments); });
    hand.wait(0.5);
}

// ---- for whoever sits at it

void Console::shot(Line& line) { shoot(line.word()); }

void Console::look(Line& line) {
    if (!line.isOver()) return void(std::cout << tellState(line.word()) << std::endl);
    const Sight sight;
    std::cout << sight.tell();
    for (const Texts& complaints : {sight.missingPictures(), sight.faults()})
        for (const std::string& complaint : complaints) std::cout << "\n  " << complaint;
    // endl also flushes, so a program that reads through a pipe gets the text at once.
    std::cout << std::endl;
}

void Console::quit(Line&) { process().system.quit(); }

// poll has a timeout of 0, so without a whole line the answer is false at once and the game can go
// on. At the end of the input a last line without a newline still counts; once that is taken the
// answer stays false.
bool Typed::hasLine() {
    pollfd input{STDIN_FILENO, POLLIN, 0};
    char piece[4096];
    while (!isOver_ && text_.find('\n') == text_.npos) {
        if (poll(&input, 1, 0) <= 0) return false;
        const auto size = read(STDIN_FILENO, piece, sizeof piece);
        isOver_ = size <= 0;
        if (!isOver_) text_.append(piece, static_cast<std::size_t>(size));
    }
    return !text_.empty();
}

// Call it only after hasLine has said true, or half a line may be taken. From "tap A\nloo" it
// returns "tap A" and leaves "loo".
std::string Typed::take() {
    std::string line = text_.substr(0, text_.find('\n'));
    text_.erase(0, line.size() + 1);  // the last line may lack its end
    return line;
}

}  // namespace walk
