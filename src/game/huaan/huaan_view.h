// The estate's dialog: a column for each resource, and above them what the player owns.
#pragma once
#include <deque>
#include "game/huaan/huaan.h"
#include "gameui/dialog.h"
#include "gameui/parts/refill_counter.h"

namespace game::huaan {

class HuaanView : public Dialog {
public:
    HuaanView();
    void close() override;

private:
    void showFavours() const;
    void showColumns() const;
    void upUserInfo();
    void upAwards();
    void letFly(Id resource, std::int64_t count, const std::shared_ptr<void>& flight);
    void arrive(Id resource, std::int64_t count, const std::shared_ptr<void>& flight);

    const Node effects_ = at("gBack");
    std::deque<RefillCounter> counters_;
    std::map<Id, std::int64_t> shown_;  // the totals from which the next count goes up, by resource
    const std::shared_ptr<void> flights_ = std::make_shared<bool>();  // each has it until it has been counted
};

}  // namespace game::huaan
