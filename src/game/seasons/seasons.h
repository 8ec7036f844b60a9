// The screens that the festivals of the seasons share: rankings, what they pay, things for points, and tools for gold.
#pragma once
#include "gameui/parts/countdown.h"
#include "gameui/parts/event_rows.h"
#include "gameui/parts/offers.h"

namespace game::seasons {

std::string scene(std::string_view name);  // the path of a festival's backdrop

/// A full screen with up to four tabs over one board. The tabs get their buttons here; a single one has none.
class Ranks : public RankScreen<Screen> {
public:
    Ranks(RankScreenSpec spec, const Texts& captions, std::string_view backdrop);
};

struct TierTab {
    std::string caption{};
    std::function<std::vector<RankTier>()> tiers{};
    std::function<std::string()> own{};  // the line with the player's place
    std::function<void()> ranking{};
};
struct TiersSpec {
    std::string backdrop{}, note{};
    std::vector<TierTab> tabs{};  // one or two
    TierTitle title = TierTitle::badge;
    CountdownSpec time{};
};

/// What the places of a ranking will get.
class Tiers : public Screen {
public:
    explicit Tiers(TiersSpec spec);

private:
    const TiersSpec spec_;
    const TierTab* tab_ = &spec_.tabs.front();
    TierList tiers_{*this, "page/listView"};
    TabFM tabs_;
};

// ---- festivals that are ranked by the day, over all days, and in their history

inline constexpr Id today = 1, allDays = 2, history = 3;  // as the server numbers them
inline constexpr Id totalTab = 1, dayTab = 2;             // as the screen does

struct Standings {
    const std::vector<wire::fUserInfo>&day, &total;
    const std::vector<wire::NewYearHisList>& past;
    const wire::XgMyScore &ownDay, &ownTotal;
};
inline Standings standingsOf(const auto& section) {
    return {section.dayRankList, section.totalRankList, section.historyRankList, section.mydayRankRid,
            section.mytotalRankRid};
}

struct DailyRanking {
    Id event;
    std::string backdrop, score;  // what its points are called
    Standings standings;
    const wire::NewYearrwdType& tiers;
    std::function<std::int64_t()> dayEnd;
    Command<Id> ask;
    View<Id> view;
    bool hasBlessings = false, hasServers = true;
    bool asksAtOpening = true;  // false: whoever opens it has asked
    std::function<void()> dayOver{};
};

struct DailyRanks : Ranks {
    DailyRanks(const DailyRanking& ranking, Id tab);  // 0: that of the day
};
struct DailyTiers : Tiers {
    explicit DailyTiers(const DailyRanking& ranking);
};

// ---- shops

struct ExchangeSpec {
    std::function<std::vector<Offer>()> offers{};
    std::function<std::string()> points{};
    std::function<void(Id row)> exchange{};
};
class Exchange : public Dialog {
public:
    explicit Exchange(const ExchangeSpec& spec);

private:
    Offers offers_;
};

/// The price is a text key. Without counters the limit of a row is what is left of it.
std::vector<Offer> offersOf(const std::vector<wire::ExchangeList>& rows, std::string_view price,
                            const std::vector<wire::QxUserExchange>& counters = {});

class ToolShop : public Dialog {
public:
    ToolShop(const std::vector<wire::Shopxg>& rows, Command<Id, Id> buy);  // the row, how many

private:
    Offers offers_;
};

void askToBuy(std::function<void()> yes);  // he lacks tools or tickets

}  // namespace game::seasons
