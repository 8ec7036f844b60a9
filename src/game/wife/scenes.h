// The moments of the inner court: a visit, a birth, a new wife.
#pragma once
#include "game/wife/keys.h"
#include "gameui/dialog.h"

namespace game::wife {

/// She changes into her house dress, and the gains of the visit float up.
class XxooView : public PanelUI {
public:
    explicit XxooView(Id id);

private:
    void changeDress() const;
};

struct BirthView : PanelUI {
    explicit BirthView(Id id);
};

class GetWifeView : public PanelUI {
public:
    explicit GetWifeView(Id id);

private:
    void fill(const row::Wife& wife) const;
    void playAnim() const;
};

}  // namespace game::wife
