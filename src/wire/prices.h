// What things cost, all over the state: each field that state.wire marks as a price.
#pragma once
#include <cstdint>
#include <vector>
#include "sornmvc/session.h"

class Prices : public Proxy {
public:
    int edition();                       // as long as it stays the same, nothing costs another price
    void mayChange() { isOld_ = true; }  // for whoever writes to the state

private:
    std::vector<std::int64_t> prices_{};  // in the order of the state
    int edition_ = 0;
    bool isOld_ = true;
};
