// The hub, and the dialogs of the cards, the first gift and the offer for followers.
#pragma once
#include "game/welfare/welfare.h"
#include "gameui/dialog.h"
#include "gameui/list.h"
#include "gameui/parts/rules.h"
#include "gameui/rich_text.h"
#include "gameui/tabs.h"
#include "gameui/things.h"

namespace game::welfare {

class WelfareView : public Screen {
public:
    WelfareView();

private:
    void refreshBottomList();
    void fillEntry(const Node& box, const Entry& entry);
    void select(Id entry);
    void refill();
    void buildPage(const Entry& entry);

    WelfareProxy& proxy_ = proxy<WelfareProxy>();
    Id curType_ = proxy_.curType;
    Id builtFor_ = 0;              // whose page stands
    std::pair<Id, bool> today_{};  // of the days that are shown, and whether it is signed
    const Node page_ = at("page");
    List<Entry> entries_;
    List<SignInDay> days_;
    List<row::Shenji> miracles_;
};

class WelfareCardView : public Dialog {
public:
    explicit WelfareCardView(Id card);

private:
    void showCard(int card);

    WelfareProxy& proxy_ = proxy<WelfareProxy>();
    const Node pane_ = at("gType");
    TabFM tabs_;
};

class WelfareFirstView : public Dialog {
public:
    WelfareFirstView();

private:
    void showGift() const;
};

class WelfareWxqqView : public Dialog {
public:
    WelfareWxqqView();
};

// What they share
Claim claimOf(Id entry);
void showTalents(const Node& box, Id servant);  // in a "welfare/talents"
std::vector<Reward> itemsAmong(const std::vector<wire::ItemInfo>& gifts);

/// The server's {{"text", 25, {255, 0, 0}}, …}. Size and colour may be left out; anything else gives no runs.
Runs readMessage(std::string_view message);

}  // namespace game::welfare
