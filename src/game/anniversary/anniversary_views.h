// The pages of the anniversary, and what a box for logging in holds.
#pragma once
#include "game/anniversary/anniversary.h"
#include "gameui/list.h"
#include "gameui/parts/reward_dialog.h"

namespace game::anniversary {

class AnniversaryView : public Dialog {
public:
    AnniversaryView();

private:
    Id firstPage() const { return findById(proxy_.getAnniInfo(), treasure) ? treasure : recharge; }
    void turnTo(Id page);
    void draw();
    void drawPage();
    void drawButtons();
    void fillButton(const Node& box, const Page& page, std::size_t row) const;
    void chooseList(Id list);
    void drawBoxes();
    void drawCostume() const;
    void followCostume();
    void act();
    void launchStar(double pause, float speed, float height);
    std::string artOf(Id page) const;

    AnniversaryProxy& proxy_ = proxy<AnniversaryProxy>();
    Id page_ = firstPage();
    Id fourType_ = loginGift;  // the list on the page of the boxes
    bool isAsking_ = false;    // for the sum that counts towards the costume
    const Node sheet_ = at("page");
    List<Page> buttons_;
    List<wire::oldPlayerRwd> boxes_;
};

struct BoxPreView : RewardDialog {
    explicit BoxPreView(Box box);
};

}  // namespace game::anniversary
