// An open screen tells the same as one that is opened anew. In a copy of the game both stand above each other.
#include "walk_fresh.h"
#include <cxxabi.h>
#include <ranges>
#include <regex>
#include "engine/scroll.h"
#include "game/player/player.h"
#include "platform/payment.h"
#include "sornmvc/bindings.h"
#include "sornmvc/here.h"
#include "walk/line.h"
#include "walk_runner.h"
#include "wire/prices.h"

namespace {

/// What may differ, and why.
struct Exception {
    std::regex viewAndText;  // "game.mail.MailView title=信函"
    std::string_view why;
};
const Exception exceptions[] = {
    {std::regex("(CashCow|Lantern|MidAutumn|NewYear|Palace)View text="), "people speak now and then"},
    {std::regex(" =点击任意位置继续$"), "it is asked for once somebody has spoken"},
    {std::regex("Union(Elite|kill)Reward (line|name)="), "the log behind it runs on"},
    {std::regex("(CreateRole|ReName)View (input|nameField)?="), "a name is proposed by lot"},
    {std::regex("(\\.FightView|FightEnemyView|FightViewPopup) "), "a battle begins anew"},
    {std::regex("Government(Fight|Result)View "), "a debate begins anew, and one that is over is forgotten"},
    {std::regex("(BossFight|RebelFight|UnionEliteFight)View txt_fightNum="), "who stands ready stays there"},
    {std::regex("LookAimView cntText="), "the gain rises and fades"},
    {std::regex("ISubTaskView (name|vacant|award|total|rankText|)="), "the ranking stays when the next events come"},
    {std::regex("HomeChooseView =每周礼物$"), "the chest that he has emptied stays"},
    {std::regex("PopAwardView gains="), "what he has won is told once, also if its ranking is asked for again"},
    {std::regex("(yamen\\.Rank|CrossListRank)View (rank|score)="), "his own line is that of the opening"},
    {std::regex("Hunt(Shoot)?View =[^=]*猎得"), "one line of the log after the other passes by"},
};

/// What he has claimed there keeps its place until it opens again.
constexpr std::string_view viewsInOldOrder[] = {"game.task.TaskView", "game.welfare.WelfareView"};

struct Reading {  // at one moment
    Pieces open{}, anew{};
    Pieces ever{};  // anew, also before the last choice
};

}  // namespace

static void raiseAllPrices() {
    eachPrice([](const Shape::Field& field, std::int64_t& number) {
        if (field.name != "id" && field.name != "kind") ++number;  // of a thing the count is the price
    });
    proxy<Prices>().mayChange();
    proxy<Bindings>().noteChange();
}

static void buy(walk::Console& console) {
    for (const char* line : {R"(given user.user {"coin":87654321,"food":76543210,"army":65432109})",
                             R"(given notes.charge.bills [{"id":1,"bill":"a","price":30}])"})
        console.play(line);
    session().event([] { orderBack2({.id = "1"}); });
    console.hand.wait(0.1);  // what is asked again tells the old prices
    session().event(raiseAllPrices);
}

static void awaitMidnight(walk::Console& console) {
    const auto& clock = process().clock;
    const auto date = clock.dateOf(clock.second());
    console.play("skip " + toText(86400 - (date.hour * 60 + date.minute) * 60 - date.second) + "s");
}

// ---- what there is to read

static Node panelOf(const Mediator* view) {
    const auto* const panel = dynamic_cast<const PanelUI*>(view);
    return panel ? panel->at("").parent() : Node();
}

/// The bars of a main screen are layers, which stand on the open one only. In a race panel lines pass by.
static Pieces read(const Mediator* view, const walk::Sight& sight = {}) {
    const Node panel = panelOf(view);
    const Texts texts = sight.textsIn(panel);
    Pieces pieces(texts.begin(), texts.end());
    std::vector<Node> others{panel.find("racePanel")};
    if (dynamic_cast<const game::player::MainScreen*>(view)) others = {panel.find("gTop"), panel.find("gBottom")};
    for (const Node& other : others)
        if (other)
            for (const auto& text : sight.textsIn(other)) pieces.erase(pieces.find(text));
    return pieces;
}

static Pieces without(const Pieces& some, const Pieces& others) {
    Pieces left;
    std::ranges::set_difference(some, others, std::inserter(left, left.end()));
    return left;
}

static Pieces united(const Pieces& some, const Pieces& others) {
    Pieces all;
    std::ranges::set_union(some, others, std::inserter(all, all.end()));
    return all;
}

namespace {

/// The view in front once more, above the one that stands open. The player's choices are made there, too.
class Anew {
public:
    Anew(walk::Console console, const Texts& choices) {
        const auto& shown = session().shown();
        const Session::Made made = &view_;
        const void* const address = &made;
        session().event([&] {
            std::ranges::find(shown, walk::topView(), &Session::Shown::key)->make(&address);
            view_->enterStage();
        });
        console.hand.patience = 1;
        try {
            for (const std::string& line : choices) {
                passed_ = united(passed_, read(view_.get()));
                console.play(line);
            }
        } catch (const walk::Stuck&) {
            isLike_ = false;
        }
    }
    ~Anew() {
        session().event([this] {
            view_->end();
            view_->timers.clear();
            view_->leaveStage();
        });
    }
    const Mediator* operator*() const { return view_.get(); }
    const Pieces& passed() const { return passed_; }  // what it has said before the last choice
    bool isLike() const { return isLike_; }           // else what he has tapped is not there any more

private:
    std::unique_ptr<Mediator> view_{};
    Pieces passed_{};
    bool isLike_ = true;
};

}  // namespace

/// Without what only time changes, and what may differ.
static Pieces cleaned(const Pieces& pieces) {
    static const std::regex times(R"(\d+(:\d\d)+|\d+秒|刚刚|\d+(分钟|小时|天)前)");
    Pieces left;
    for (const std::string& text : pieces) {
        const std::string piece = std::regex_replace(text, times, "");
        const bool isExcused = std::ranges::any_of(exceptions, [&](const Exception& one) {
            return std::regex_search(std::string(walk::topView()) + " " + piece, one.viewAndText);
        });
        if (!isExcused) left.insert(piece);
    }
    return left;
}

static void addAreas(const Node& place, std::vector<engine::Scroll>& areas) {
    if (engine::Scroll::fits(place)) areas.emplace_back(place);
    for (const Node& child : place.children()) addAreas(child, areas);
}

/// Only the rows in view exist.
static void scrollAlike(const Mediator* open, const Mediator* anew) {
    std::vector<engine::Scroll> left, right;
    addAreas(panelOf(open), left);
    addAreas(panelOf(anew), right);
    for (std::size_t i = 0; i < std::min(left.size(), right.size()); ++i) right[i].to(left[i].offset());
}

/// All rows of its lists, in any order. Each text counts once.
static Pieces readThrough(const Mediator* view, const walk::Hand& hand) {
    constexpr float step = 200;
    std::set<std::string> said;
    std::vector<engine::Scroll> areas;
    addAreas(panelOf(view), areas);
    for (const auto& area : areas)
        for (float offset = 0; offset < area.range() + step; offset += step) {
            area.to(offset);
            hand.wait(0.05);
            const Pieces rows = read(view);
            said.insert(rows.begin(), rows.end());
        }
    return {said.begin(), said.end()};
}

/// What differs for good. None if something else has come up, or a movement comes first.
static std::optional<Reading> readBoth(const Mediator* view, const walk::Console& console, const Texts& choices) {
    const auto* const open = frontView() == view ? dynamic_cast<const PanelUI*>(view) : nullptr;  // it may have gone
    const auto isAtRest = [&] {
        constexpr int known = 2;  // to the view, and here
        return frontView() == open && open->moves().use_count() <= known && !walk::Sight().isOverlaid();
    };
    walk::Hand hand = console.hand;
    hand.patience = 1.4;
    if (!open || !hand.await(isAtRest)) return std::nullopt;
    const Anew anew(console, choices);
    if (!anew.isLike()) return std::nullopt;
    Reading reading;
    const bool areSame = hand.await([&] {
        if (frontView() != open) return true;  // it closes by itself
        scrollAlike(open, *anew);
        const walk::Sight sight;
        reading = {read(open, sight), read(*anew, sight), {}};
        return cleaned(without(reading.open, reading.anew)) == cleaned(without(reading.anew, reading.open));
    });
    if (!areSame && std::ranges::count(viewsInOldOrder, open->key) > 0)
        reading = {readThrough(open, hand), readThrough(*anew, hand), {}};
    if (areSame || !isAtRest()) return std::nullopt;
    const Pieces ever = united(reading.anew, anew.passed());
    return Reading{cleaned(reading.open), cleaned(reading.anew), cleaned(ever)};
}

// ---- what is old

static std::string difference(const Reading& reading) {
    std::string told;
    const auto tell = [&](const Pieces& some, const Pieces& others, const char* title) {
        constexpr std::size_t most = 4;
        for (const auto& piece : without(some, others) | std::views::take(most))
            told += std::string("\n    ") + title + piece;
    };
    tell(reading.open, reading.ever, "it says ");
    tell(reading.anew, reading.open, "anew it says ");
    return told;
}

/// What a fresh view no longer says, and the open one still does.
static std::string oldWords(const Pieces& before, const Reading& reading) {
    std::string told;
    const auto& open = reading.open;
    for (auto piece = open.begin(); piece != open.end(); piece = open.upper_bound(*piece)) {
        const auto now = reading.ever.count(*piece);
        if (open.count(*piece) > now && before.count(*piece) > now) told += "\n    it still says " + *piece;
    }
    return told;
}

static std::string inCopy(Client& client, const std::function<std::string()>& look) {
    const Copy copy;
    if (!copy.isThis()) return copy.report().value_or("\n    the game crashes or hangs, see above");
    client.console.overhear = [](auto&, auto&) {};
    copy.end(look());
}

static std::size_t nodesIn(const Node& place) {
    std::size_t count = 1;
    for (const Node& child : place.children()) count += nodesIn(child);
    return count;
}

/// It may draw at any time, and what each drawing adds stays there.
static std::string growthOf(const Mediator* view) {
    std::size_t nodes[3];
    for (std::size_t& count : nodes) {
        session().event([] { proxy<Bindings>().noteChange(); });
        count = nodesIn(panelOf(view));
    }
    return nodes[0] < nodes[1] && nodes[1] < nodes[2] ? "\n    each drawing adds nodes to it" : "";
}

/// One that tells the same as a fresh one has to do so afterwards, too.
static std::string oldAfterChanges(Client& client, const Texts& choices) {
    constexpr std::pair<const char*, void (*)(walk::Console&)> changes[] = {
        {"a purchase, and other silver, grain, soldiers and prices", buy}, {"midnight", awaitMidnight}};
    const auto look = [&, view = frontView()](bool asItWas) -> std::string {
        if (const std::string growth = growthOf(view); !growth.empty()) return growth;
        const auto first = asItWas ? readBoth(view, client.console, choices) : std::nullopt;
        for (const auto& [cause, change] : changes) {
            change(client.console);
            const auto now = readBoth(view, client.console, choices);
            const std::string old = !now ? "" : first ? oldWords(first->ever, *now) : difference(*now);
            if (!old.empty()) return "\n  after " + std::string(cause) + ":" + old;
        }
        return "";
    };
    const std::string found = inCopy(client, [&] { return look(false); });
    return found.empty() ? "" : inCopy(client, [&] { return look(true); });
}

// ---- when to look

/// "draws" for game::draws::WheelView; the key may name another one. Empty for what all features share.
static std::string featureOf(const Mediator& view) {
    const std::unique_ptr<char, decltype(&std::free)> type(
        abi::__cxa_demangle(typeid(view).name(), nullptr, nullptr, nullptr), &std::free);
    std::smatch parts;
    const std::string name = type.get();
    return std::regex_search(name, parts, std::regex("^game::(\\w+)::")) ? parts[1].str() : "";
}

/// Other walks only pass through the views of a feature that has its own.
static bool isAtHome(const Mediator& view, const std::string& place) {
    const auto walkOf = [](const std::filesystem::path& walk) {
        const std::string name = walk.stem();
        return name.substr(0, name.find('_'));
    };
    static const std::set<std::string> features = [&] {
        std::set<std::string> names;
        for (const auto& entry : std::filesystem::directory_iterator("tests/walks")) names.insert(walkOf(entry));
        return names;
    }();
    const std::string feature = featureOf(view);
    return !features.contains(feature) || feature == walkOf(place);
}

void Freshness::beginLine() {
    asked_.clear();
    hasChanged_ = hasActed_ = false;
    const Mediator* const front = frontView();
    front_ = front && !walk::Sight().isOverlaid() ? front->life() : std::weak_ptr<void>();
    proxy<Bindings>().onChange(ear_.emplace(), [this] { hasChanged_ = true; });
}

void Freshness::overhear(const std::string& action) {
    asked_.insert(action);
    if (!cs::isQuestion(action) && action != "user.adok") hasActed_ = true;  // which the clock sends
}

/// He has only looked at another page.
bool Freshness::isChoice(const Mediator& front, const std::string& line) const {
    const auto life = front.life();
    const bool isSameView = !front_.owner_before(life) && !life.owner_before(front_);
    const auto isHis = [&](const char* word) { return walk::Line(line).take(word); };
    return isSameView && !hasActed_ && (isHis("tap") || isHis("drag") || isHis("hold"));
}

/// Of the names of its texts some are new.
static bool hasNews(const std::string& view, const Pieces& texts) {
    static std::set<std::string> known;
    const auto size = known.size();
    for (const std::string& text : texts) known.insert(view + " " + text.substr(0, text.find('=')));
    return known.size() > size;
}

std::string Freshness::endLine(Client& client, const std::string& place, const std::string& line) {
    static std::set<std::string> known;  // views, and what has happened beneath them
    if (asked_.empty()) asked_ = {line};
    if (hasChanged_)
        for (auto& [life, view] : seen_) view.news.insert(asked_.begin(), asked_.end());
    const Mediator* const front = frontView();
    if (!front || !isAtHome(*front, place) || walk::Sight().isOverlaid()) return "";
    const auto [found, isOpened] = seen_.try_emplace(front->life());
    auto& [said, news, choices] = found->second;
    const bool isOther = isOpened || isChoice(*front, line);
    if (isOther && !isOpened) choices.push_back(line);
    Pieces now = read(front), both;
    std::ranges::set_intersection(said, now, std::inserter(both, both.end()));
    said = isOther ? now : std::move(both);

    const std::string view(front->key);
    const auto size = known.size();
    for (const std::string& cause : std::exchange(news, {})) known.insert(view + " " + cause);
    std::string old;
    if (isOther && hasNews(view, now)) old = oldAfterChanges(client, choices);
    else if (known.size() > size)
        old = inCopy(client, [&, &choices = choices, &said = said]() -> std::string {
            const auto reading = readBoth(front, client.console, choices);
            return reading ? oldWords(cleaned(said), *reading) : "";
        });
    return old.empty() ? "" : "\n  " + view + " is old:" + old;
}
