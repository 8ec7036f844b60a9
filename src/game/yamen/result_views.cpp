// After a fight: how it went, the cards, and the sum of a sortie with one key.
#include "conf/conf.h"
#include "conf/item.h"
#include "conf/reward_kinds.h"
#include "engine/action.h"
#include "game/servant/servant.h"
#include "game/yamen/hall_views.h"
#include "gameui/colours.h"
#include "gameui/effects.h"
#include "gameui/icons.h"
#include "gameui/parts/outcome.h"
#include "gameui/parts/steps.h"

namespace game::yamen {

using engine::inTurn, engine::scaleTo, engine::wait;

/// What a fight brings, in the server's order.
enum class Gain : std::size_t { score, bookExperience, energy };

// The gain is an index into the items of the fight. A shorter list gives an empty text, not a
// zero, so the label stays blank.
static std::string gained(const wire::YamenFightWin& fight, Gain gain, const std::string& sign = "+") {
    const auto place = static_cast<std::size_t>(gain);
    return place < fight.items.size() ? sign + toText(fight.items[place].count) : "";
}

/// Of several the last counts. An id of 0 stands for any.
static std::int64_t countOf(const std::vector<wire::ItemInfo>& items, Id kind, Id id = 0) {
    // Later entries replace earlier ones and are not added up: counts of 5 and 8 give 8. Nothing
    // found gives 0, which addGain takes as no line.
    std::int64_t count = 0;
    for (const auto& item : items)
        if (item.kind == kind && (id == 0 || item.id == id)) count = item.count;
    return count;
}

// The lines of the dialog in the order they are shown: the deed first, then score, books, skill,
// energy and tokens, each only if it isn't 0. That makes at most six, the number OneKeyResult
// reckons with.
static Texts oneKeyLines(const HallProxy& hall, bool isWin) {
    constexpr Id energy = 6;
    const auto& [ftype, kill, win, items] = hall.state.onekey;
    const Id servant = hall.over.hid;
    const std::string deed = deedOf(ftype, win, servant);
    // A kind or end that deedOf doesn't know would leave the sentence without a beginning, so the
    // words for 0 and 0 stand in.
    Texts lines{lang("yamen.Tip1", deed.empty() ? deedOf(0, 0, servant) : deed, kill)};
    const auto addGain = [&](std::int64_t count, const std::string& line) {
        if (count != 0) lines.push_back(line);
    };
    const auto score = countOf(items, reward::resource, hall.scoreItem);
    addGain(score, lang(isWin ? "yamen.Tip2" : "yamen.Tip5", score));
    const auto books = countOf(items, reward::bookExperience), skill = countOf(items, reward::skillExperience);
    addGain(books, lang("yamen.Tip3", books));
    addGain(skill, lang("yamen.Tip4", skill));
    const auto strength = countOf(items, reward::resource, energy);
    // A negative count already has its minus and only changes the colour code; a positive one gets
    // a plus.
    addGain(strength, conf().enumItem[energy].name + (strength < 0 ? " #H" : " #F+") + toText(strength));
    const auto tokens = isWin ? countOf(items, reward::item, envoyToken) : 0;
    addGain(tokens, conf().item[envoyToken].name + " #F+" + toText(tokens));
    return lines;
}

/// The player's servant behind the title: he has just fought.
static void showFighter(const Node& who, const HallProxy& hall, bool hasWon) {
    const auto& fighters = hall.state.win.fight.base;
    // Without a fighter in the answer the title stays alone, and the first entry is not read.
    if (!fighters.empty()) servantOutcome(fighters[0].hid, fighters[0].skin, hasWon)(who);
}

namespace {

/// A tap anywhere leads on, and closes it.
struct Outcome : PanelUI {
    Outcome(std::string_view layout, Command<> sound, Command<> next) : PanelUI(layout, dimmed) {
        sound();
        on("HIT", [this, next] {
            next();
            close();
        });
    }
};

struct WinView : Outcome {
    explicit WinView(HallProxy* hall) : Outcome(hall->layout("winView"), fightS, hall->checkPopup) {
        constexpr Id cardIsDue = 3;
        const auto& fight = hall->state.win.fight;
        showFighter(at("who"), *hall, true);
        at("scoreText").text(gained(fight, Gain::score));
        at("bookText").text(gained(fight, Gain::bookExperience));
        at("energy").visible(!hall->isCross).at("txtValue").text(gained(fight, Gain::energy));
        at("winText").text(toText(fight.winnum));
        // nrwd picks one of two pictures: at 3 the one for a due card, at any other value the one
        // that shows the number itself.
        at("Img1").visible(fight.nrwd == cardIsDue);
        at("Img2").visible(fight.nrwd != cardIsDue).at("value").text(toText(fight.nrwd));
    }
};

struct FailedView : Outcome {
    explicit FailedView(HallProxy* hall) : Outcome(hall->layout("failedView"), fightF, hall->checkPopup) {
        showFighter(at("who"), *hall, false);
        // No plus here: the count is written with whatever sign it has.
        at("scoreText").text(gained(hall->state.win.fight, Gain::score, ""));
    }
};

// One dialog for both ends of a sortie with one key; IsWin picks layout, sound and words at
// compile time. Both halls use the same two layouts, and a tap leads to oneKeyOver, which hides
// the choice of enemies, not to checkPopup.
template <bool IsWin> struct OneKeyResult : Outcome {
    explicit OneKeyResult(HallProxy* hall)
        : Outcome(IsWin ? "yamen.oneKeyWin" : "yamen.oneKeyFailed", IsWin ? fightS : fightF, hall->oneKeyOver) {
        constexpr float lineHeight = 50, mostLines = 6;
        const Texts lines = oneKeyLines(*hall, IsWin);
        const Node box = at("box");
        const Id servant = hall->over.hid;
        servantOutcome(servant, servant::getCurrentDressedSkin(servant), IsWin)(box.at("who"));
        // The layout has room for six lines, and the box shrinks by the unused ones: with four
        // lines, 50 * (6 - 4) = 100 comes off its height.
        const float spare = lineHeight * (mostLines - static_cast<float>(lines.size()));
        box.size({box.size().w, box.size().h - spare});
        for (const char* part : {"ground", "sum"}) popIn(box.at(part), 0, 1.1f);
        popIn(box.at("banner"), 0.03, 1.2f);
        // Lines go into the holders n1, n2 and so on. The number is raised only while the anchor
        // is set, after the holder was found, so the first line is centred and the others start at
        // the left.
        for (int number = 1; const std::string& line : lines) {
            const Node holder = box.at("sum/n" + toText(number));
            holder.add(engine::richText(formatRichText(line, 24, {255, 255, 255})))
                .anchor(number++ == 1 ? 0.5f : 0, 0.5f);
        }
    }
};

// Six cards face down. A tap sends getrwd, whose answer comes back as upAwardView; that turns all
// cards, and reveal then names what was won and lets the dialog close.
class AwardView : public Dialog {
public:
    explicit AwardView(HallProxy* hall) : Dialog(hall->layout("awardView")), hall_(*hall) {
        constexpr Id cards = 6;
        // Counts from 1 because getrwd, seletid and the node names all do.
        for (Id number = 1; number <= cards; ++number) {
            const Node card = table_.add(loadBox(hall->layout("awardItem"))).name("card" + toText(number));
            card.at("back").onTap([this, hall, number] {
                hold(*this, 1);
                hall->getrwd(number);
            });
        }
        layoutBox(table_, {189, 202});
        listen(hall->upAwardView, [this] { upAwardView(); });
        on("HIT", [this] {
            // Before the pick it closes only if no card is due. After it the state alone won't do,
            // since the card may no longer be due while the faces are still turning, so the reveal
            // has to come first.
            const bool mayClose = isPicked_ ? isRevealed_ : !hall_.isCardDue();
            if (!mayClose) return;
            close();
            hall_.checkPopup();
        });
    }

private:
    static constexpr double quarterTurn = 0.25;  // seconds

    void upAwardView() {
        isPicked_ = true;
        // One card is all the player gets, so no other back may be tapped once the answer is here.
        for (const Node& card : table_.children()) card.at("back").touchable(false);
        for (Id number = 1; const auto& face : hall_.cards()) {
            turn(table_.find("card" + toText(number)), face, number == hall_.seletid);
            ++number;
        }
        timers.after(quarterTurn, [this] { reveal(); });
    }

    // The back narrows to nothing, then the front widens in its place. For the picked card that
    // takes 0 to 0.25 and 0.25 to 0.5 seconds, after which it starts to pulse. The others wait
    // half a second and are done at 1.0.
    static void turn(const Node& card, const wire::ItemInfo& face, bool isPicked) {
        const Thing thing = getSomeByKindAndId(face.kind, face.id);
        const Node front = card.find("front");
        front.find("icon").image(thing.icon);
        front.find("caption").text(thing.name + toText(face.count));
        front.find("light").visible(isPicked);
        const double delay = isPicked ? 0 : 0.5;
        card.find("back").run(inTurn({wait(delay), scaleTo(quarterTurn, 0, 1), engine::hide()}));
        front.run(inTurn({wait(delay + quarterTurn), engine::show(), scaleTo(quarterTurn, 1, 1)}));
        if (isPicked) front.after(2 * quarterTurn, [front] { repeatScale(front); });
    }

    void reveal() {
        // Set before the check for an empty win, or the dialog could never be closed after one.
        isRevealed_ = true;
        at("hint").text(lang("yamen.goOn"));
        const auto& won = hall_.state.win.rwd.items;
        if (won.empty()) return;
        const std::string name = getSomeByKindAndId(won[0].kind, won[0].id).name;
        at("result").visible(true).at("text").text(name + " +" + toText(won[0].count));
    }

    HallProxy& hall_;
    const Node table_ = at("cards");
    bool isPicked_ = false, isRevealed_ = false;
};

}  // namespace

// The two results with one key are the same template, so a change to OneKeyResult touches victory
// and defeat alike.
void addResultViews(HallProxy& hall) {
    addTwinView<WinView>(hall.winView, hall);
    addTwinView<FailedView>(hall.failedView, hall);
    addTwinView<OneKeyResult<true>>(hall.oneKeyWin, hall);
    addTwinView<OneKeyResult<false>>(hall.oneKeyFailed, hall);
    addTwinView<AwardView>(hall.awardView, hall);
}

}  // namespace game::yamen
