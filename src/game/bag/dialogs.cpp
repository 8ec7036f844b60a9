/*
 * Builds the windows in which an item is used on a servant or a wife, the union is renamed, or a
 * title just put on is shown. For the first two, the item's row in the table decides who is
 * listed, in which order and with which values; the button of a row then sends a Gift of item and
 * person through useForHero or useForWife. The rows and the header are worked out from the proxies
 * by functions, since the stock changes while the window stays open.
 */
#include "game/bag/dialogs.h"
#include "conf/item.h"
#include "engine/action.h"
#include "game/bag/bag.h"
#include "game/servant/servant.h"
#include "game/union/union.h"
#include "game/wife/wife.h"
#include "gameui/colours.h"
#include "gameui/new_look.h"
#include "gameui/parts/countdown.h"

namespace game::bag {

// ---- for whom?

TargetPicker::TargetPicker(Id item, PersonPickerSpec spec) : PersonPicker(std::move(spec)) {
    // Set at every draw, because the number owned falls with each use.
    draws([this, item] {
        const auto& row = conf().item[item];
        find("header").text(lang("bag.useName", row.name, owned(item)) + "\n" + row.explain);
    });
}

static PersonRow rowOf(Command<Gift> give, const Gift& gift, Face face, const std::string& name, const Texts& lines) {
    PersonRow row{.id = gift.to, .face = std::move(face), .name = name};
    for (const auto& line : lines) row.lines.emplace_back(line, "");
    // The button is off once none of the item is left. That is settled when the row is built, so
    // it takes new rows to change it.
    row.buttons.push_back(
        {.text = lang("bag.use"), .run = [give, gift](const Call&) { give(gift); }, .on = owned(gift.item) > 0});
    return row;
}

/// What the item raises, as the servant has it now.
static std::string standing(const servant::ServantRecord& servant, const row::Item& item) {
    constexpr Id allFour = 5;
    if (item.form == "zzexp") return lang("bag.bookexp", servant.zzexp);
    if (item.form == "pkexp") return lang("bag.skillexp", servant.pkexp);
    // Items of any other form leave this line empty. Otherwise the attribute picks both the text
    // and the value: 2 gives "bag.ep2" and the servant's second attribute, while 5 gives the
    // total.
    if (item.form != "ep") return "";
    if (item.attr == allFour) return lang("bag.ep", servant.totalEp);
    return lang("bag.ep" + toText(item.attr), servant::epOf(servant.aep, item.attr));
}

static std::vector<PersonRow> servantsFor(const row::Item& item) {
    auto servants = proxy<servant::ServantProxy>().getUnexileServantList();
    // Negating the total puts the strongest first while equal ones stay in ascending order of id.
    // Totals of 900 for id 7, 900 for id 3 and 1200 for id 9 give 9, 3, 7.
    std::ranges::sort(servants, {}, [](const auto& one) { return std::pair(-one.totalEp, one.id); });
    std::vector<PersonRow> rows;
    for (const auto& one : servants) {
        // Whoever has no room for this kind of experience is left out; items of other forms list
        // every servant.
        if ((item.form == "zzexp" && one.getEpSkillIsFull()) || (item.form == "pkexp" && one.getPkSkillIsFull()))
            continue;
        const Texts lines{lang("bag.lv", one.level), standing(one, item)};
        rows.push_back(rowOf(useForHero, {.item = item.id, .to = one.id}, servantFace(one.id), one.name, lines));
    }
    return rows;
}

static std::vector<PersonRow> wivesFor(const row::Item& item) {
    auto wives = proxy<wife::WifeProxy>().getUnBanishList();
    // The highest value of what the item raises comes first. Equal wives keep the proxy's order,
    // and so does the whole list for an item of another form.
    if (item.form == "love") std::ranges::stable_sort(wives, std::greater(), &wire::WifeInfo::love);
    if (item.form == "flower") std::ranges::stable_sort(wives, std::greater(), &wire::WifeInfo::flower);
    std::vector<PersonRow> rows;
    for (const auto& wife : wives) {
        const Texts lines{lang("wife.love", wife.love), lang("wife.charm", wife.flower)};
        const Gift gift{.item = item.id, .to = wife.id};
        rows.push_back(rowOf(useForWife, gift, wifeFace(wife.id), wife.wname, lines));
    }
    return rows;
}

// The function keeps the id and looks up the table and the servants at each call, so rows built
// after a use show the new values.
UseForHeroView::UseForHeroView(Id item)
    : TargetPicker(item, {.layout = "bag.useForHero", .rows = [item] { return servantsFor(conf().item[item]); }}) {}

UseForWifeView::UseForWifeView(Id item)
    : TargetPicker(item, {.layout = "bag.useForWife", .rows = [item] { return wivesFor(conf().item[item]); }}) {}

// ---- a new name, a new title

static constexpr Id withCard = 1;

UnionRenameView::UnionRenameView()
    : TextPrompt({.layout = "bag.unionRename",
                  .emptyTip = lang("union.length"),
                  .done = [](const std::string& name, const auto&) { union_::modifyUnionName(name, withCard); }}) {}

// The title is looked up at each call, as a pointer to it would not outlast the next reply. An
// unknown one yields 0, a time long past, and not "none".
static std::optional<std::int64_t> endOf(Id id) {
    const Title* title = proxy<BagProxy>().getFashionById(id);
    return title ? title->endTime : 0;
}

ReloadView::ReloadView(Id title) : PanelUI("bag.titleEffect", dimmed) {
    using namespace engine;
    // The name starts at no size, so nothing of it shows during the wait; it is full at 0.3 + 0.5
    // = 0.8. The time left begins to appear at 0.6, shortly before that, and is clear at 1.4.
    showNewLook(*this, conf().fashion[title].name).scale(0).run(inTurn({engine::wait(0.3), scaleTo(0.5, 1)}));
    at("time").opacity(0).run(inTurn({engine::wait(0.6), fadeIn(0.8)}));
    countDown(at("time/left"), {.end = [title] { return endOf(title); }, .key = "recruit.time", .over = ""});
}

}  // namespace game::bag
