// What things cost, all over the state: each field that state.wire marks as a price.
#pragma once
#include <cstdint>
#include <vector>
#include "sornmvc/session.h"

class Prices : public Proxy {
public:
    int list();                          // the number of the list: while it stays, nothing costs another price
    void mayChange() { isOld_ = true; }  // for whoever writes to the state

private:
    std::vector<std::int64_t> prices_{};  // in the order of the state
    int number_ = 0;
    bool isOld_ = true;
};
