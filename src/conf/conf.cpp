/*
 * Derives the small fights of the campaign from other tables, gives access to the tables by name,
 * and swaps in other texts where switches ask for it. Readers go through conf() or getConf().
 * useReviewTexts() overwrites columns in the tables themselves, so whoever reads afterwards sees
 * the new texts without knowing of the switches.
 */
#include "conf/conf.h"
#include <algorithm>
#include <cmath>
#include "conf/achievement.h"
#include "conf/dailyTask.h"
#include "conf/guidesay.h"
#include "conf/help.h"
#include "conf/item.h"
#include "conf/mainTask.h"
#include "conf/pve.h"
#include "conf/story.h"

/// The fights of the campaign follow from its strongholds, eight from each.
std::vector<row::SmallPve> makeSmallPve(const Conf& tables) {
    constexpr int fightsHere = 8;
    constexpr Id soldiers = 15;                // kinds of them, npc1 to npc15
    constexpr int toldAfter = fightsHere - 1;  // the last fight leads to the map at once, and no story follows it
    std::vector<row::SmallPve> fights;
    fights.reserve(tables.midPve.size() * fightsHere);
    for (const auto& place : tables.midPve.rows())
        for (int i = 0; i < fightsHere; ++i) {
            // A stronghold may name fewer than eight enemies, or one that the table lacks. Such a
            // fight still exists, with an empty name and portrait 1.
            const auto* enemy = i < std::ssize(place.enemies) ? tables.enemy.find(place.enemies[i]) : nullptr;
            const Id portrait = enemy ? enemy->index : 1;
            // Ids run on from 1 through all strongholds, so the second fight of the third has 2 *
            // 8 + 2 = 18. Portraits beyond 15 start over: 16 becomes npc1. Army and force are
            // rounded after the multiplication, so errors do not add up: a step of 2.5 adds 3, 5
            // and 8 in the second to fourth fights.
            fights.push_back({.id = std::ssize(fights) + 1,
                              .bmap = place.bmap,
                              .mmap = place.id,
                              .sindex = i + 1,
                              .name = enemy ? enemy->name : "",
                              .index = portrait,
                              .action = "npc" + toText((portrait - 1) % soldiers + 1),
                              .army = place.army + std::llround(place.armyStep * i),
                              .ep1 = place.force + std::llround(place.forceStep * i),
                              .guan = place.guan,
                              .endStoryId = i + 1 == toldAfter ? place.endStoryId : 0});
        }
    return fights;
}

const Conf& conf() { return lasting<Conf>(); }

// Searches by the name a table carries; null if none has it, so the caller has to check.
const AnyTable* getConf(std::string_view table) {
    const auto found = std::ranges::find(conf().all, table, &AnyTable::name);
    return found == conf().all.end() ? nullptr : *found;
}

/// Puts one column in the place of another, row by row, where the row has it.
template <class Row, class Cell> static void replace(Table<Row>& table, Cell Row::*normal, Cell Row::*review) {
    // An empty text or a 0 means that the row has no other form, and the normal one stays. The
    // second column is left as it is, so a repeated run changes nothing more.
    table.change([=](Row& row) {
        if (row.*review != Cell()) row.*normal = row.*review;
    });
}

/// A help page is shown in another form, if it has that.
static void replacePage(Conf& tables, Id id, Id form) {
    // Without an entry for this form the page would have nothing to show in it, so it keeps its
    // old one.
    if (std::ranges::count(tables.helpEntry.all(id), form, &row::HelpEntry::form) == 0) return;
    tables.help.change([=](row::Help& page) {
        if (page.id == id) page.form = form;
    });
}

// The normal texts are overwritten and not kept, so a later call with the switches off does not
// bring them back. The two groups of columns do not overlap, and either switch works without the
// other.
void useReviewTexts(Conf& tables, const ReviewSwitches& on) {
    if (on.isProForCheck) {
        replace(tables.item, &row::Item::name, &row::Item::checkName);
        replace(tables.item, &row::Item::explain, &row::Item::explain2);
        replace(tables.item, &row::Item::icon, &row::Item::icon2);
        replace(tables.item, &row::Item::source, &row::Item::source2);
    }
    if (on.isHideForCheck) {
        replace(tables.mainTask, &row::MainTask::name, &row::MainTask::name2);
        replace(tables.mainTask, &row::MainTask::msg, &row::MainTask::msg2);
        replace(tables.dailyTask, &row::DailyTask::title, &row::DailyTask::title2);
        replace(tables.achieveName, &row::AchieveName::title, &row::AchieveName::title2);
        replace(tables.bigPve, &row::BigPve::msg, &row::BigPve::msg2);
        replace(tables.story, &row::Story::txt, &row::Story::test2);
        replace(tables.guidesay, &row::Guidesay::txt, &row::Guidesay::txt2);
    }
    constexpr Id academyRooms = 10, relatives = 14;  // pages
    // The switch counts from 1 and the other forms from 2, so a value of 1 chooses form 2; 0
    // leaves the page alone.
    if (on.hanlin_pk > 0) replacePage(tables, academyRooms, on.hanlin_pk + 1);
    if (on.isXingQin) replacePage(tables, relatives, 2);
}

// Works on what lasting<Conf>() gives, the same source that conf() reads from.
void useReviewTexts(const ReviewSwitches& on) { useReviewTexts(lasting<Conf>(), on); }
