// The screens of the walks once more, empty or overfull.
#include <iostream>
#include <set>
#include "walk_runner.h"

namespace {

/// A moment of a road that is worth a picture. Lines count from 0.
struct Moment {
    std::string name, view;
    std::size_t opening, lastDeed, line;  // what has opened the view, the last thing done, and the moment itself
    std::string sight;
};

/// What a road shows when nothing is out of the ordinary.
struct Rehearsal {
    std::vector<Moment> moments;
    std::vector<std::int64_t> ends;  // of each line, in steps of the clock
};

bool isDeed(const std::string& line) {
    return !line.starts_with("sees ") && !line.starts_with("wait ") && !line.starts_with("shot ");
}

/// What he taps, or taps near to, may have become longer.
void playLoosely(Client& client, const std::string& line) {
    try {
        client.console.play(line);
    } catch (const walk::Stuck&) {
        if (!line.starts_with("tap ")) throw;
        client.console.play(line + "*");
    }
}

/// The names of the nodes that only one of two sights has, or that say something else.
Texts differenceOf(const std::string& one, const std::string& other) {
    const auto piecesOf = [](const std::string& sight) {
        std::set<std::string> pieces;
        for (std::size_t start = 0, end = 0; end != sight.npos; start = end + 1)
            pieces.insert(sight.substr(start, (end = sight.find_first_of("|\n", start)) - start));
        return pieces;
    };
    Texts pieces;
    std::ranges::set_symmetric_difference(piecesOf(one), piecesOf(other), std::back_inserter(pieces));
    for (std::string& piece : pieces) piece = piece.substr(0, piece.find_first_of("= ", 1));
    return pieces;
}

class Photographer {
public:
    Photographer(const std::filesystem::path& folder, Extreme extreme)
        : album_(folder, {480, 855}), extreme_(extreme) {}
    void play(const Road& road);
    const Album& album() const { return album_; }

private:
    Rehearsal rehearse(const Road& road);
    bool tryFrom(std::size_t line, Client& client, const Road& road, const Rehearsal& known, const Moment& moment,
                 bool isTurnedFirst);

    Album album_;
    const Extreme extreme_;
    std::set<std::string> names_;
    std::map<std::string, std::string> differences_;  // that the pictures of each view show so far
};

Rehearsal Photographer::rehearse(const Road& road) {
    Rehearsal known;
    Client client(road.start);
    std::string shot;
    client.console.shoot = [&](const std::string& name) { shot = name; };
    std::map<std::string_view, std::size_t> openings;
    for (std::size_t line = 0, lastDeed = 0; line < road.steps.size(); ++line) {
        client.play(road.steps[line].line);
        known.ends.push_back(process().clock.step());
        if (isDeed(road.steps[line].line)) lastDeed = line;
        std::erase_if(openings, [](const auto& view) { return !session().isShown(Key(view.first)); });
        const std::string_view view = walk::topView();
        const std::size_t opening = openings.try_emplace(view, lastDeed).first->second;
        const bool isAsked = !shot.empty();
        const std::string name = isAsked ? std::exchange(shot, "") : lastNameOf(view);
        if (name.empty() || (!isAsked && isOnTheWay(view)) || (!names_.insert(name).second && !isAsked)) continue;
        std::erase_if(known.moments, [&](const Moment& earlier) { return earlier.name == name; });
        known.moments.push_back({name, std::string(view), opening, lastDeed, line, walk::Sight().tell()});
    }
    return known;
}

/// A copy of the game goes from this line to the moment. It takes the picture if that has something new.
bool Photographer::tryFrom(std::size_t line, Client& client, const Road& road, const Rehearsal& known,
                           const Moment& moment, bool isTurnedFirst) {
    turnedState(extreme_);  // here, so that later copies remember it
    const auto turnState = [&] { session().event([&] { newCS().moni(turnedState(extreme_)); }); };
    const Copy copy;
    if (copy.isThis()) {
        client.console.overhear = [&](auto&, auto& answer) { answer.body = turnedReply(answer.body, extreme_); };
        try {
            if (isTurnedFirst) turnState();
            for (; line <= moment.line; ++line) {
                const std::string& words = road.steps[line].line;
                if (isDeed(words)) playLoosely(client, words);
                if (words.starts_with("reply ")) turnState();
                if (const auto left = known.ends[line] - process().clock.step(); left > 0)
                    client.console.hand.pass(static_cast<int>(left));
            }
            if (!isTurnedFirst) turnState();
        } catch (const walk::Stuck&) {
            copy.end("");
        }
        if (walk::topView() != moment.view) copy.end("");
        std::string news;
        for (const std::string& node : differenceOf(moment.sight, walk::Sight().tell()))
            if (differences_[moment.view].find(node + "|") == std::string::npos) news += node + "|";
        if (news.empty()) copy.end("=");
        album_.take(moment.name);
        for (const auto& fault : walk::Sight().faults()) std::cout << moment.name << ": " << fault << std::endl;
        copy.end("+" + news);
    }
    const auto report = copy.report();
    if (!report) ADD_FAILURE() << road.steps[line].place << ": the game crashes on its way to " << moment.name;
    if (report && report->starts_with('+')) {
        differences_[moment.view] += report->substr(1);
        album_.list(moment.name);
    }
    return report && !report->empty();
}

/// Best he opens the view when all is extreme already. Where he then misses his way, it turns so after his last tap.
void Photographer::play(const Road& road) {
    const Rehearsal known = rehearse(road);
    Client client(road.start);
    client.console.shoot = [](const auto&) {};
    std::set<std::string> reached;
    for (std::size_t line = 0; line < road.steps.size(); ++line) {
        for (const Moment& moment : known.moments)
            for (const bool isTurnedFirst : {true, false}) {
                if (line != (isTurnedFirst ? moment.opening : moment.lastDeed) || reached.contains(moment.name))
                    continue;
                if (tryFrom(line, client, road, known, moment, isTurnedFirst)) reached.insert(moment.name);
            }
        client.play(road.steps[line].line);
    }
    for (const Moment& moment : known.moments)
        if (!reached.contains(moment.name)) std::cout << "no way to " << moment.name << std::endl;
}

}  // namespace

void takeExtremePictures(const std::vector<Road>& roads, const std::filesystem::path& folder, Extreme extreme) {
    Photographer photographer(folder, extreme);
    for (const Road& road : roads) photographer.play(road);
    photographer.album().drawSheets(6);
}
