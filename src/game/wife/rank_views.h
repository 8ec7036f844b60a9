// Consort ranks: the board, one wife's way to the next rank, the choice of a rank, and how it went.
#pragma once
#include <set>
#include "game/wife/keys.h"
#include "gameui/dialog.h"
#include "gameui/list.h"

namespace game::wife {

class WifeOrderView : public Screen {
public:
    WifeOrderView();

private:
    void refill();
    void drawRows();
    Kept rowOf(const row::WifeWeifen& rank, int place);  // place 1 is the highest rank

    const engine::List board_ = at("scrollView").as<engine::List>();
    std::set<Id> folded_;  // ranks
};

struct WifeOrderDetail : Dialog {
    explicit WifeOrderDetail(Id id);
};

class WifeWeifenList : public Dialog {
public:
    explicit WifeWeifenList(Id id);

private:
    void fill(const Node& box, const row::WifeWeifen& rank) const;
    void choose(const row::WifeWeifen& rank) const;

    const Id wife_, held_;
    List<row::WifeWeifen> ranks_;
};

struct WifeWeifenResult : Dialog {
    explicit WifeWeifenResult(const Conferral& conferral);
};

struct CommonDialog : Dialog {
    explicit CommonDialog(const Question& question);
};

}  // namespace game::wife
