// What things cost, all over the state: each field that state.wire marks as a price.
#pragma once
#include <cstdint>
#include <functional>
#include <vector>
#include "sornmvc/session.h"
#include "wire/shape.h"

/// In the order of the state. Where a record is a price, all numbers in it are.
void eachPrice(const std::function<void(const Shape::Field& field, std::int64_t& number)>& visit);

class Prices : public Proxy {
public:
    int edition();                       // as long as it stays the same, nothing costs another price
    void mayChange() { isOld_ = true; }  // for whoever writes to the state

private:
    std::vector<std::int64_t> prices_{};
    int edition_ = 0;
    bool isOld_ = true;
};
