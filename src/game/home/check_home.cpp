/*
 * Wires the plain buttons from one table, so that a new button needs only a new row in it. Each
 * tap goes through the same test of the feature's number before the row's function runs; then the
 * name and the gold are filled in.
 */
#include "game/home/check_home.h"
#include "game/book/book.h"
#include "game/boss/boss.h"
#include "game/city/city.h"
#include "game/fight/fight.h"
#include "game/huaan/huaan.h"
#include "game/mail/mail.h"
#include "game/player/player.h"
#include "game/set/set.h"
#include "game/shiye/shiye.h"
#include "game/universe/universe.h"

namespace game::home {

namespace {
struct Door {
    std::string_view event;
    Id needs;  // the number of the feature that has to be open, if any
    void (*enter)();
};
constexpr Door doors[] = {{"laifu", 0, [] { huaan::showHuaanView(); }},
                          {"shiye", 0, [] { shiye::shiyeView.show(); }},
                          {"book", 0, [] { player::enterFeature(book::bookView); }},
                          {"palace", 1, [] { city::enterPalace(); }},
                          {"boss", 6, [] { boss::inBossView(); }},
                          {"fight", 2, [] { fight::fightView.show(); }},
                          {"player", 0, [] { player::showPlayerView(); }},
                          {"mail", 0, [] { mail::mailView.show(); }},
                          {"set", 0, [] { set::setView.show(); }}};
}  // namespace

void initCheckHomeView(PanelUI& screen) {
    // The handlers keep a reference to their row. That holds because the table is static; a local
    // one would be gone by the first tap.
    for (const Door& door : doors)
        screen.on(door.event, [&door] {
            // Asked at the tap, so a feature that opens later needs no new wiring.
            if (door.needs == 0 || proxy<universe::UniverseProxy>().isOpen(door.needs)) door.enter();
        });
    const Node check = screen.at("check");
    check.at("playername").text(sc::user().user.name);
    player::followGold(screen, "check/goldBox/txtGold", toText);
}

}  // namespace game::home
