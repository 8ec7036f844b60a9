// The grown children: a tab for the unmarried and one for the married, and above them whoever is chosen there.
#pragma once
#include "game/child/child.h"
#include "game/marks/marks.h"
#include "game/marry/marry.h"
#include "gameui/dialog.h"
#include "gameui/list.h"
#include "gameui/tabs.h"

namespace game::marry {

class MarryView : public Screen {
public:
    MarryView();
    void close() override;

private:
    void openButtons();
    void refill();
    void showDetails() const;
    void showUnmarried(const child::Child& own) const;
    void showMarried(const child::Child& own) const;

    void pinChoice() const;
    void act() const;
    void tellProposed() const;

    child::ChildProxy& children_ = proxy<child::ChildProxy>();
    MarryProxy& marriages_ = proxy<MarryProxy>();
    std::size_t noMarryIndex_ = 0, marryIndex_ = 0;  // the chosen rows
    bool showsMarried_ = false;
    int weddings_ = proxy<marks::MarkProxy>().getVal("homeTip/marry/ok");  // that he has asked for
    TabFM tabs_;
    List<child::Child> unmarried_, married_;
};

}  // namespace game::marry
