// An open screen tells the same as one that is opened anew. In a copy of the game both stand above each other.
#include "walk_fresh.h"
#include <ranges>
#include <regex>
#include "engine/scroll.h"
#include "game/player/player.h"
#include "platform/payment.h"
#include "sornmvc/bindings.h"
#include "sornmvc/here.h"
#include "walk_runner.h"

namespace {

/// What may differ, and why.
struct Exception {
    std::regex viewAndText;  // "game.mail.MailView title=信函"
    std::string_view why;
};
const Exception exceptions[] = {
    {std::regex(" txt[12]="), "one line after the other passes by"},
    {std::regex("(CashCow|Lantern|NewYear|Palace)View text="), "people speak now and then"},
    {std::regex(" =点击任意位置继续$"), "it is asked for once somebody has spoken"},
    {std::regex("Union(Elite|kill)Reward (line|name)="), "the log behind it runs on"},
    {std::regex("task.TaskView "), "claimed tasks keep their places until it opens again"},
    {std::regex("(CreateRole|ReName)View (input|nameField)?="), "a name is proposed by lot"},
    {std::regex("(\\.FightView|FightEnemyView|FightViewPopup) "), "a battle begins anew"},
    {std::regex("GovernmentFightView "), "a debate begins anew"},
    {std::regex("BossFightView txt_fightNum="), "who stands ready stays there"},
    {std::regex("LookAimView cntText="), "the gain rises and fades"},
    {std::regex("welfare.WelfareView name="), "entries keep their places until it opens again"},
    {std::regex("HomeChooseView =每周礼物$"), "the chest that he has emptied stays"},
    {std::regex("Hunt(Shoot)?View =[^=]*猎得"), "one line of the log after the other passes by"},
    {std::regex("ISubTaskView "), "it stays with the seats or with the ranking, whatever phase comes"},
};

/// At one moment. A fresh one may show another tab, and lacks what the player has typed.
struct Reading {
    Pieces open{}, anew{};
};

/// The view in front once more, above the one that stands open.
class Anew {
public:
    Anew() {
        const auto& shown = session().shown();
        const Session::Made made = &view_;
        const void* const address = &made;
        session().event([&] {
            std::ranges::find(shown, walk::topView(), &Session::Shown::key)->make(&address);
            view_->enterStage();
        });
    }
    ~Anew() {
        session().event([this] {
            view_->end();
            view_->timers.clear();
            view_->leaveStage();
        });
    }
    const Mediator* operator*() const { return view_.get(); }

private:
    std::unique_ptr<Mediator> view_{};
};

}  // namespace

/// Other silver, grain and soldiers, a purchase, and midnight.
static void changeAll(Client& client) {
    const auto& clock = process().clock;
    const auto date = clock.dateOf(clock.second());
    const int left = 86400 - (date.hour * 60 + date.minute) * 60 - date.second;
    for (const char* line : {R"(given user.user {"coin":87654321,"food":76543210,"army":65432109})",
                             R"(given notes.charge.bills [{"id":1,"bill":"a","price":30}])"})
        client.console.play(line);
    session().event([] { orderBack2({.id = "1"}); });
    client.console.play("skip " + toText(left) + "s");
}

// ---- what there is to read

static Node panelOf(const Mediator* view) {
    const auto* const panel = dynamic_cast<const PanelUI*>(view);
    return panel ? panel->at("").parent() : Node();
}

/// The bars of a main screen are layers, which stand on the open one only.
static Texts textsIn(const Mediator* view, const walk::Sight& sight) {
    Texts texts = sight.textsIn(panelOf(view));
    if (!dynamic_cast<const game::player::MainScreen*>(view)) return texts;
    for (const char* bar : {"gTop", "gBottom"})
        for (const auto& text : sight.textsIn(panelOf(view).find(bar))) texts.erase(std::ranges::find(texts, text));
    return texts;
}

static Pieces read(const Mediator* view, const walk::Sight& sight = {}) {
    const Texts texts = textsIn(view, sight);
    return {texts.begin(), texts.end()};
}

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

/// What differs for good. None if something else has come up, or a movement comes first.
static std::optional<Reading> readBoth(const Mediator* view, walk::Hand hand) {
    const auto* const open = frontView() == view ? dynamic_cast<const PanelUI*>(view) : nullptr;  // it may have gone
    const auto isAtRest = [&] {
        constexpr int known = 2;  // to the view, and here
        return frontView() == open && open->moves().use_count() <= known && !walk::Sight().isOverlaid();
    };
    hand.patience = 1.4;
    if (!open || !hand.await(isAtRest)) return std::nullopt;
    const Anew anew;
    Reading reading;
    const bool areSame = hand.await([&] {
        scrollAlike(open, *anew);
        const walk::Sight sight;
        reading = {read(open, sight), read(*anew, sight)};
        if (reading.open == reading.anew) return true;
        reading = {cleaned(reading.open), cleaned(reading.anew)};
        return reading.open == reading.anew;
    });
    return areSame || !isAtRest() ? std::nullopt : std::optional(reading);
}

// ---- what is old

static std::string difference(const Reading& reading) {
    std::string told;
    const auto tell = [&](const Pieces& some, const Pieces& others, const char* title) {
        constexpr std::size_t most = 4;
        Texts own;
        std::ranges::set_difference(some, others, std::back_inserter(own));
        for (const auto& piece : own | std::views::take(most)) told += std::string("\n    ") + title + piece;
    };
    tell(reading.open, reading.anew, "it says ");
    tell(reading.anew, reading.open, "anew it says ");
    return told;
}

/// What a fresh view no longer says, and the open one still does. The player's own choices don't count.
static std::string oldWords(const Pieces& before, const Reading& reading) {
    std::string told;
    const auto& [open, anew] = reading;
    for (auto piece = open.begin(); piece != open.end(); piece = open.upper_bound(*piece)) {
        const auto now = anew.count(*piece);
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

/// One that tells the same as a fresh one has to do so afterwards, too.
static std::string oldAfterChanges(Client& client) {
    const auto look = [&, view = frontView()](bool asItWas) -> std::string {
        const auto first = asItWas ? readBoth(view, client.console.hand) : std::nullopt;
        changeAll(client);
        const auto now = readBoth(view, client.console.hand);
        return !now ? "" : first ? oldWords(first->anew, *now) : difference(*now);
    };
    std::string found = inCopy(client, [&] { return look(false); });
    if (!found.empty()) found = inCopy(client, [&] { return look(true); });
    return found.empty() ? "" : "\n  after a purchase, other silver, grain and soldiers, and midnight:" + found;
}

// ---- when to look

/// Other walks only pass through the views of a feature that has its own.
static bool isAtHome(std::string_view view, const std::string& place) {
    static const auto featureOf = [](const std::filesystem::path& walk) {
        const std::string name = walk.stem();
        return name.substr(0, name.find('_'));
    };
    static const std::set<std::string> features = [] {
        std::set<std::string> names;
        for (const auto& entry : std::filesystem::directory_iterator("tests/walks")) names.insert(featureOf(entry));
        return names;
    }();
    const std::string key(view);  // "game.mail.MailView"
    const auto start = key.find('.') + 1;
    const std::string feature = key.substr(start, key.find('.', start) - start);
    return !features.contains(feature) || feature == featureOf(place);
}

void Freshness::beginLine() {
    asked_.clear();
    hasChanged_ = false;
    proxy<Bindings>().onChange(ear_.emplace(), [this] { hasChanged_ = true; });
}

std::string Freshness::endLine(Client& client, const std::string& place, const std::string& line) {
    static std::set<std::string> known;  // views, and what has happened beneath them
    if (hasChanged_)
        for (auto& [life, view] : seen_) view.news += asked_.empty() ? line : asked_;
    const Mediator* const front = frontView();
    if (!front || !isAtHome(front->key, place) || walk::Sight().isOverlaid()) return "";
    const auto [found, isOpened] = seen_.try_emplace(front->life());
    auto& [said, news] = found->second;
    Pieces now = read(front), both;
    std::ranges::set_intersection(said, now, std::inserter(both, both.end()));
    said = isOpened ? std::move(now) : std::move(both);

    const std::string view(front->key), cause = std::exchange(news, "");
    std::string old;
    if (known.insert(view).second) old = oldAfterChanges(client);
    else if (!cause.empty() && known.insert(view + cause).second)
        old = inCopy(client, [&]() -> std::string {
            const auto reading = readBoth(front, client.console.hand);
            return reading ? oldWords(cleaned(said), *reading) : "";
        });
    return old.empty() ? "" : "\n  " + view + " is old:" + old;
}
