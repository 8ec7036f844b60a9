// Which place has which music, and which event sounds like what. Files are named without ".mp3".
#pragma once
#include <string_view>

namespace game::sound {

// Pairs a key with a sound for places, soundingCommands and speakingViews. The last two are wired
// up once, when the sounds are initialised, so their order does not matter as long as no key
// repeats. places is searched from the top whenever a view is shown or hidden, and the first shown
// view wins. If FeastView and HomeView are both shown, "jiul" plays, because FeastView stands
// first; with the rows swapped, "fud" would play. A view that can be open together with HomeView
// or CityView must stand above it for its music to be heard.
struct Sounding {
    // The key has to equal the full name of the view or command; a misspelt one matches nothing
    // and simply stays silent. The file lacks its ending and the folder music/, and in places also
    // bmusic/: "jiaz" there becomes "music/bmusic/jiaz.mp3", while "general/up1" becomes
    // "music/general/up1.mp3". If a key stood twice in soundingCommands, the later file would
    // replace the earlier one, but in places the later row would never be reached. Both members
    // are views that own no text, so they need strings that last as long as the program, such as
    // literals.
    std::string_view key, file;
};

/// The first of these views that is shown says what is played from bmusic/.
inline constexpr Sounding places[] = {
    {"game.baner.BanerView", "jiaz"},
    {"game.palace.PalaceView", "huangg"},
    {"game.book.BookView", "shuy"},
    {"game.yamen.YamenView", "yam"},
    {"game.unionWar.UnionWarMainView", "yamFight"},
    {"game.union.UnionMenuView", "bangh"},
    {"game.union.AddUnionView", "bangh"},
    {"game.feast.FeastView", "jiul"},
    {"game.look.LookView", "xunf"},
    {"game.cell.CellView", "laoy"},
    {"game.boss.DBossReadyView", "boss"},
    {"game.boss.LBossReadyView", "boss"},
    {"game.boss.DBossFightView", "bossfight"},
    {"game.boss.LBossFightView", "bossfight"},
    {"game.fight.FightBossView", "bossfight"},
    {"game.fight.FightView", "guank"},
    {"game.taofa.TaoFaView", "guank"},
    {"game.imperialTask.ImperialTaskMainView", "huangg"},
    {"game.palaceA.PalaceLocationView", "huangg"},
    {"game.activity.NewYearView", "nybg"},
    {"game.activity.FoolsdayView", "xunf"},
    {"game.rebel.RebelFightView", "fight"},
    {"game.rebel.RebelView", "waiting"},
    {"game.robbery.RobberyView", "guank"},
    {"game.manDuel.ManDuelView", "boss"},
    {"game.manDuel.WomanDuelView", "jiaren"},
    {"game.dress.DressView", "huangg"},
    {"game.gravekeeper.GravefightView", "tombfight"},
    {"game.gravekeeper.GravekeeperWaitView", "tombwait"},
    {"game.anniversary.AnniversaryView", "jiul"},
    {"game.midAutumn.MidAutumnView", "midAutumn"},
    {"game.home.HomeView", "fud"},
    {"game.hunt.HuntView", "shoul"},
    {"game.government.GovernmentView", "yanwu"},
    {"game.city.CityView", "dit"},
    {"game.activity.ActPopView7", "yam"},
    {"game.activity.NewActPopView7", "jiul"},
    {"game.trade.TradeView", "tongs"},
    {"game.qingMing.QingMingView", "xunf"},
    {"game.activity.qiXiView", "qixiBg"},
    {"game.nationalDay.NationalDayView", "jiaz"},
    {"game.nationalDay.FeteView", "huangg"},
    {"game.nationalDay.AskSignView", "huangg"},
    {"game.nationalDay.ParadeArmyView", "huangg"},
};

/// Commands that sound, whatever else they do. Several do nothing else.
inline constexpr Sounding soundingCommands[] = {
    {"game.all.getsomething", "general/piaoz"},
    {"game.all.sealsomething", "general/peng"},
    {"game.servant.servantLvUp", "general/up1"},
    {"game.servant.bookSuccess", "general/bookup"},
    {"game.servant.bookFail", "general/failUp"},
    {"game.servant.servantStaUp", "general/bgmUp"},
    {"game.city.yamenEnter", "general/yam"},
    {"game.yamen.hitNormal", "general/kan"},
    {"game.yamen.hitCrit", "general/kan1"},
    {"game.yamen.fightS", "general/success"},
    {"game.yamen.fightF", "general/fail"},
    {"game.feast.join", "general/ma"},
    {"game.look.findHouse", "general/kouk"},
    {"game.look.findBeauty", "general/nice"},
    {"game.look.lostSomething", "general/feiup"},
    {"game.fight.start", "general/bajian"},
    {"game.fight.win", "general/success"},
    {"game.fight.fail", "general/fail"},
    {"game.player.chat", "general/dianj"},
    {"game.child.childUp", "general/up1"},
    {"game.cell.punish", "general/pap"},
    {"game.player.statusUp", "general/bgmUp"},
    {"game.rank.mobai", "general/bgmUp"},
    {"game.popup.AwardCommand.addMiracles", "general/shenji"},
    {"game.wife.birth", "son/k0"},
    {"game.boss.hitNormal", "general/raidHit"},
    {"game.activity.woman1", "punish/1"},
    {"game.activity.woman2", "punish/2"},
    {"game.activity.woman3", "punish/3"},
    {"game.activity.woman4", "punish/4"},
    {"game.activity.arm1", "punish/arm1"},
    {"game.activity.arm2", "punish/arm3"},
    {"game.activity.arm3", "punish/arm4"},
    {"game.activity.man1", "punish/man1"},
    {"game.activity.yanhua", "punish/yanhua"},
    {"game.activity.baozu", "punish/baoz"},
    {"game.hunt.HuntCommand.shootSound", "general/xiu"},
    {"game.unionWar.UnionWarComand.playLqSound", "general/unionWarLingqi"},
    {"game.unionWar.UnionWarComand.playAttackSound", "general/unionWarAttack"},
    {"game.home.skinSuccess", "general/bgmUp"},
    {"game.union.UnionCommand.playMake", "general/beat"},
    {"game.activity.ActivityCommand.openJuanZhi", "general/qixiQuanZhi"},
};

/// Views that come with a click, beside that of the button.
inline constexpr std::string_view clickingViews[] = {
    "game.shiye.ShiyeView", "game.child.ChildView",   "game.marry.MarryView",
    "game.book.BookView",   "game.palace.PalaceView", "game.boss.LBossReadyView",
    "game.look.LookView",   "game.wife.WifeListView", "game.huaan.HuaanView"};

/// Views in which somebody speaks at once, and those whose voices end with them.
inline constexpr Sounding speakingViews[] = {{"game.wife.WifeListView", "general/jiar"},
                                             {"game.huaan.HuaanView", "disciple/1"}};
// Hiding one of these stops whichever voice speaks at that moment, not just one that the view
// began. The first two also stand in speakingViews; the others get no voice from that list, but
// one may be started by a command such as servant::showServantDetail. A view whose voice should
// end with it needs an entry here, or the voice runs on until it ends or something else stops it.
inline constexpr std::string_view voicedViews[] = {"game.wife.WifeListView", "game.huaan.HuaanView",
                                                   "game.servant.ServantDetailView", "game.wife.WifeView"};

}  // namespace game::sound
