// Tells what has happened, and closes by a touch anywhere.
//
//     showResult({.picture = "Image_kill", .lines = {lang("boss.score", 12)}, .rewards = rewards(win.items)});
//     struct WinView : ResultPopup { WinView() : ResultPopup({…}) {} };  // for a view with a key of its own
//
// A layout of one's own is `layout centre` and `use common/result title=…`, with banner= for a picture in place of
// the title. The usual one has the titles Image_fight, Image_pass, Image_kill, Image_rank and Image_win.
#pragma once
#include "gameui/dialog.h"
#include "gameui/icons.h"
#include "gameui/parts/outcome.h"
#include "sornmvc/text.h"

struct ResultSpec {
    std::string layout = "boss.bossWinView";
    std::string picture{};  // which of the layout's title pictures
    std::string title{};    // without a picture: words on the title board; empty: those of the layout
    Texts lines{};
    Outcome who{};  // behind the title
    std::vector<Reward> rewards{};
    int perLine = 4;        // icons; five alone always fit
    bool details = false;   // a touch on an icon opens them and closes nothing
    bool blocks = false;    // rewards that are no items stand as texts above the icons
    bool twice = true;      // in blocks the items of events are both text and icon
    double closeAfter = 0;  // seconds; 0: only by touch
    std::function<void(const Node& icon, const Reward& reward)> more{};  // what only these icons show
    std::function<void()> closed{};  // once, however it has gone: it may show the next one
};

class ResultPopup : public Dialog {
public:
    explicit ResultPopup(ResultSpec spec);
    void refill(const ResultSpec& spec);  // other lines and rewards

private:
    void showTitle(const ResultSpec& spec) const;
    void showLines(const Texts& lines) const;
    void showRewards(const ResultSpec& spec);
};

void showResult(ResultSpec spec);  // under the key "gameui.ResultPopup"; it takes the place of one that is shown

/// Fills a group with rewards: what is no item as texts, two to a line, the items as icons below them.
/// The group becomes as high as they are.
void showRewardBlocks(const Node& box, const std::vector<Reward>& rewards, const GridSpec& grid = {.glows = true},
                      bool twice = true);
