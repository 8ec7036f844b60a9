// Rankings: a list of places, and the whole screen around one or several of them.
//
//     struct TradeRankView : RankScreen<Dialog> {
//         TradeRankView() : RankScreen({.layout = "trade.tradeRankPanel",
//                                       .tabs = {{.list = {.rows = tradeRanks, .filled = 12}, .own = ownTradeRank}}})
//                                       {}
//     };
//
// Its layout is `layout centre` and `use common/rankDialog title=通商榜 value=通商次数` (also name=, extra=).
// With tabs or cards it is a frame, buttons (`btn/tab pressed=btn/tabOn`), and in a group for each box, or in one for
// all, `use common/rankBoard 620x760 value=…` (rankTable: no own line) and `use common/rankCards`:
// gallery/rankTabs.stu. A board holds listView, empty, head(name extra value) and myInfo(rank name area score); a card,
// btnRank1 to 3, is a row. A row of one's own is `layout row` and `use common/rankRow 680x84`, or has any of: bg (the
// stripe), plaque1..3, rankImage (img1..3, or a picture), rankText, nameText, infoText (the value), area, guanText (the
// extra), guanImage (the title). A picture over it all is common/rankHead: taofa/rankView.stu.
#pragma once
#include "gameui/dialog.h"
#include "gameui/parts/part.h"
#include "gameui/tabs.h"
#include "sornmvc/text.h"

struct RankRow {
    Id place = 0, uid = 0, title = 0;                // a title that has a picture stands in place of the extra
    std::string name{}, value{}, server{}, extra{};  // extra: office, leader, members
};
struct RankDay {
    std::string date{};
    std::vector<RankRow> rows{};
};

enum class Stripe { odd, even, none };
struct RankListSpec {
    std::function<std::vector<RankRow>()> rows{};  // in the server's order
    std::function<std::vector<RankDay>()> days{};  // past days in place of them, each under its date
    std::string row{};                             // empty: common/rankRow, with `tint` common/rankRowPlate
    Stripe stripe = Stripe::odd;
    bool medal = true;                                    // for the first three
    bool tint = false;                                    // their texts have colours of their own, the others are white
    bool number = false;                                  // it stays under a medal
    std::string numberKey{};                              // the text around it: "grave.ranking"
    std::function<std::string(Id place)> medalPicture{};  // of one's own: getGraveRankImg
    int filled = 0;                                       // empty rows up to this place
    std::function<void(const RankRow&)> tap{};            // mostly the player's card
    std::function<void(const Node& box, const RankRow&)> more{};  // what only this list draws; boxes are used again
};

/// It needs a `list`, 604 wide for the usual rows; a node "empty" beside that shows when there are none.
class [[nodiscard]] RankList {
public:
    RankList(const Site& site, std::string_view path, RankListSpec spec);
    ~RankList();  // its rows go with it
    void refill() const { drawing_(); }

private:
    struct Rows;
    struct Days;
    void showRows();
    void showDays();

    const engine::List area_;
    const RankListSpec spec_;
    std::unique_ptr<Rows> rows_;  // one of the two
    std::unique_ptr<Days> days_;
    const Drawing drawing_;
};

struct OwnLine {
    std::string name{}, place{}, value;  // nobody may leave it out
    std::string server{};
};
struct RankTab {
    std::string button{}, box{};  // paths; no button: the only tab; no box: the whole screen
    RankListSpec list{};
    std::function<std::optional<OwnLine>()> own{};  // none: the line keeps its texts; without this it is hidden
    bool ownLive = true;                            // false: written when the tab is chosen, not at a refill
    std::function<void()> request{};                // when the tab is chosen
    int cards = 0;                                  // the first places stand on cards, "-" when missing
    Texts heads{};                                  // over name, extra and value, where tabs share a board
    std::function<void()> drawn{};                  // after each drawing, for what only this tab shows
};
struct RankScreenSpec {
    std::string layout{};
    std::vector<RankTab> tabs{};
    int first = 1;
    std::function<void()> opened{};
};

/// The inside of a RankScreen.
class [[nodiscard]] RankTabs {
public:
    RankTabs(PanelUI& view, RankScreenSpec spec);
    void refill() const { drawing_(); }
    void cut(int tab) { tabs_.cut(tab); }
    int current() const { return current_; }  // from 1

private:
    void draw();
    const RankTab& tab() const;
    Node find(std::string_view name) const;  // in the tab's box, else anywhere
    void choose(int number);
    void drawRest(bool withOwn);
    void showOwn() const;

    const Site site_;
    const RankScreenSpec spec_;
    TabFM tabs_{};
    int current_ = 0;
    std::optional<RankList> list_{};
    const Drawing drawing_;
};

/// The base is Screen or Dialog.
template <class Base> class RankScreen : public Base {
public:
    explicit RankScreen(RankScreenSpec spec) : Base(spec.layout), ranks_(*this, std::move(spec)) {}

protected:
    RankTabs ranks_;
};
