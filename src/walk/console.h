// The console: its lines play the game. They come from a walk, from standard input or from --do. See docs/features.md.
#pragma once
#include "server/in_process.h"
#include "walk/hand.h"

namespace walk {

class Line;

class Console {
public:
    Console();
    /// From now on the stand-in plays all servers inside this process, and the device's clock goes with the steps.
    server::InProcess& connect(server::StandIn& game);

    void play(const std::string& line);  // throws Stuck

    Hand hand;
    std::function<void(const std::string& name)> shoot;  // unless somebody knows better, into a file of that name
    /// Hears of each question to the stand-in by its action, "mail.redMails", and may change the answer.
    std::function<void(const std::string& action, engine::HttpAnswer& answer)> overhear = [](auto&, auto&) {};

private:
    struct Word;
    static std::span<const Word> words();
    server::StandIn& standIn() const;

    void start(Line& line);
    void tap(Line& line);
    void hold(Line& line);
    void type(Line& line);
    void clear(Line& line);
    void drag(Line& line);
    void press(Line& line);
    void home(Line& line);
    void sees(Line& line);
    void wait(Line& line);
    void skip(Line& line);
    void given(Line& line);
    void answer(Line& line);
    void reply(Line& line);
    void show(Line& line);
    void run(Line& line);
    void shot(Line& line);
    void look(Line& line);
    void quit(Line& line);

    server::StandIn* game_ = nullptr;
    std::multimap<std::string, std::string> answers_;  // by action, each for one question
    struct {
        std::string question, answer;
    } given_;  // the last of them
};

/// Standard input, line by line.
class Typed {
public:
    bool hasLine();  // never waits
    std::string take();
    bool isOver() const { return isOver_; }  // nothing more will come

private:
    std::string text_;
    bool isOver_ = false;
};

}  // namespace walk
