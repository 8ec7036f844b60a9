/*
 * Ties the Mid-Autumn event to the parts that it shares with other seasons, and sends its
 * requests. Small functions turn the server's state in sc::zqhuodong() into the ranking, the
 * exchange and the list of guests, and thin view classes hand these to ready-made bases. For a
 * drink or a search the reply is first stored in win, and then a signal of MidAutumnProxy starts
 * the animation on the screen that listens; most other requests just float what was won. init()
 * registers views and commands and has the event open its main view.
 */
#include "game/midAutumn/midAutumn.h"
#include "cs/huodong.h"
#include "game/activity/activity.h"
#include "game/player/player.h"
#include "game/seasons/seasons.h"
#include "game/time/time.h"
#include "game/wife/wife.h"
#include "gameui/keys.h"
#include "gameui/parts/person_picker.h"
#include "gameui/parts/reward_dialog.h"

namespace game::midAutumn {

static MidAutumnProxy& state() { return proxy<MidAutumnProxy>(); }

std::optional<std::int64_t> MidAutumnProxy::minScore() const {
    const auto& rows = sc::zqhuodong().cfg.exchange;
    if (rows.empty()) return {};
    // Pairs compare by their first part, and false sorts before true, so an offer that is used up
    // loses to one that is not, whatever it costs. Needs of 10 (used up), 30 and 20 give (true,
    // 10), (false, 30), (false, 20), and 20 wins. An offer without a record counts as not yet
    // taken.
    const auto order = [](const wire::ExchangeList& row) {
        const auto* taken = findById(sc::zqhuodong().user.exchange, row.id);
        return std::pair(taken && taken->num >= row.limit, row.need);
    };
    return std::ranges::min_element(rows, {}, order)->need;
}

// Drinks count from 1 and the tools from 0, so drink 2 looks up the item that tools[1] needs. A
// drink beyond the configured tools, or an item that he does not own, gives 0. Only the upper end
// is tested: drink must be at least 1.
std::int64_t MidAutumnProxy::held(Id drink) const {
    const auto& tools = sc::zqhuodong().cfg.use;
    const auto* owned =
        drink <= std::ssize(tools) ? findById(sc::zqhuodong().user.items, tools[drink - 1].need) : nullptr;
    return owned ? owned->num : 0;
}

static seasons::DailyRanking ranking() {
    return {.event = event,
            .backdrop = "moon",
            .score = "心情值",
            .standings = seasons::standingsOf(sc::zqhuodong()),
            .tiers = sc::zqhuodong().cfg.rwd,
            .dayEnd = [] { return sc::zqhuodong().cfg.today.next; },
            .ask = rankShow,
            .view = rankView};
}

static seasons::ExchangeSpec exchange() {
    // The lambdas below outlive this function. They may capture zq by reference because it is
    // itself a reference to the shared state; a local copy here would leave them dangling.
    const auto& zq = sc::zqhuodong();
    return {.offers = [&] { return seasons::offersOf(zq.cfg.exchange, "activity.midScore", zq.user.exchange); },
            .points = [&] { return lang("activity.coolcore", zq.user.hd_score); },
            .exchange = exchangeRwd};
}

static std::vector<PersonRow> guests() {
    const Id invited = sc::zqhuodong().user.wife;
    std::vector<PersonRow> rows;
    // The mark goes to the invited wife alone, but the caption of the button changes in all rows
    // as soon as anybody is invited. The id is copied into the handler, which is called long after
    // the loop variable has gone.
    for (const auto& wife : proxy<wife::WifeProxy>().getUnBanishList())
        rows.push_back({.id = wife.id,
                        .face = wifeFace(wife.id),
                        .name = wife.wname,
                        .mark = wife.id == invited ? lang("activity.choosed") : "",
                        .lines = {{lang("nun.love"), toText(wife.love)}, {lang("nun.flower"), toText(wife.flower)}},
                        .buttons = {{invited ? lang("activity.choseWife") : "邀请",
                                     [id = wife.id](const Call&) { chooseWife(id); }}}});
    return rows;
}

namespace {
struct RankView : seasons::DailyRanks {
    explicit RankView(Id tab) : DailyRanks(ranking(), tab) {}
};
struct RewardRankView : seasons::DailyTiers {
    RewardRankView() : DailyTiers(ranking()) {}
};
struct ExchangeView : seasons::Exchange {
    ExchangeView() : Exchange(exchange()) {}
};
struct ShopView : seasons::ToolShop {
    ShopView() : ToolShop(sc::zqhuodong().cfg.shop, buyTool) {}
};
// Only drinkPrizes picks the prizes of the drinks; any other number shows those of the rabbit
// search.
struct RewardView : RewardDialog {
    explicit RewardView(Id list)
        : RewardDialog(
              {.rewards = rewards(list == drinkPrizes ? sc::zqhuodong().cfg.rand_get : sc::zqhuodong().cfg.seek_rwd),
               .grid = {.perLine = 5, .cell = {115, 115}, .scale = 0.9f}}) {}
};
struct ChooseView : PersonPicker {
    ChooseView()
        : PersonPicker({.title = "邀请佳人",
                        .header = "请一位佳人月下同饮，可增加她的亲密度",
                        .empty = "府中暂无佳人",
                        .rows = guests}) {}
};

struct ClothesView : Screen {
    ClothesView() : Screen("activity.midAutumn.clothesView") {
        const auto& zq = sc::zqhuodong();
        // Tested afresh at each call, so the button's action and its caption agree. With 60 paid
        // of 100 it leads to buying gold; at exactly 100 it claims the robe's reward.
        const auto isEarned = [&] { return zq.user.cz_money >= zq.cfg.cz_money; };
        on("toPay", [=] {
            if (isEarned()) getClothesRwd();
            else player::goldBuy();
        });
        draws([this, &zq, isEarned] {
            at("money").text(toText(zq.user.cz_money));
            at("rs").text(toText(zq.cfg.cz_money));
            at("moreBtn").text(lang(isEarned() ? "task.lingqv" : "activity.noget"));
        });
    }
};
}  // namespace

static void addRequests(Package& package) {
    using namespace cs::huodong;
    package.command(useTool, [](Id drink) {
        // Must come after take(): showDrink() reads the prizes from win, where the reply has to
        // stand by then.
        const auto toast = [drink] { state().doAction(drink); };
        newCS(hd346play{.id = drink}).take(sc::zqhuodong().win).then(toast).send();
    });
    package.command(findRabit, [](Id type, Id box) {
        // The server is told only the type of the search. The box stays here and goes into the
        // signal, so it decides where the outcome is shown, not what it is. As above, win must be
        // filled first, since reveal() reads the gift from it.
        const auto open = [box] { state().upResult(box); };
        newCS(hd346SeekRabbit{.type = type}).take(sc::zqhuodong().win).then(open).send();
    });
    package.command(buyTool,
                    [](Id row, Id count) { newCS(hd346buy{.num = count, .id = row}).then(floatAwards).send(); });
    package.command(chooseWife,
                    [](Id wife) { newCS(hd346SetWife{.wid = wife}).then([] { chooseView.hide(); }).send(); });
    package.command(getRabitRwd, [] { newCS(hd346GetSeekRwd{}).then(floatAwards).send(); });
    package.command(getClothesRwd,
                    [] { newCS(hd346GetRwd{}).then(floatAwards).then([] { clothesView.hide(); }).send(); });
    package.command(exchangeRwd, [](Id row) { newCS(hd346exchange{.id = row}).then(floatAwards).send(); });
    package.command(rankShow, [](Id kind) { newCS(hd346Paihang{.type = kind}).send(); });
}

void init(Package& package) {
    addScreens(package);
    package.view<RankView>(rankView);
    package.view<RewardRankView>(rewardRankView, rankRewardShow);
    package.view<RewardView>(rewardView, rewardShow);
    package.view<ExchangeView>(exchangeView, exchangeShow);
    package.view<ShopView>(shopView, shopShow);
    package.view<ChooseView>(chooseView, chooseShow);
    package.view<ClothesView>(clothesView);

    addRequests(package);
    activity::onInfo(activity::types::seasonal, event, [](Id) { showMidAutumnView(); });

    package.bind(sc::zqhuodong().cfg, [](const auto& cfg) { proxy<time::TimeProxy>().checkTime(cfg.today); });
}

}  // namespace game::midAutumn
