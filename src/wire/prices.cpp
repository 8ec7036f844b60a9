/*
 * Walks the state by its shapes to find the numbers that are prices, and counts up an edition when
 * they differ. Prices repeats the walk only after mayChange, so asking for the edition is cheap in
 * between.
 */
#include "wire/prices.h"
#include <map>
#include <utility>
#include "wire/sections.h"

static bool hasPrices(const Shape& shape) {
    static std::map<const Shape*, bool> known;
    // Entered as false before its fields are looked at, so a shape that contains itself ends the
    // recursion.
    const auto [entry, isNew] = known.try_emplace(&shape, false);
    if (isNew)
        for (const Shape::Field& field : shape.fields)
            entry->second |= field.isPrice || (field.shape && hasPrices(field.shape()));
    return entry->second;
}

using Visit = std::function<void(const Shape::Field& field, std::int64_t& number)>;

static void visitPrices(std::byte* record, const Shape& shape, bool isPrice, const Visit& visit) {
    for (const Shape::Field& field : shape.fields) {
        // Handed down to all levels below, where number fields then count without a mark of their
        // own.
        const bool costs = isPrice || field.isPrice;
        std::byte* at = record + field.offset;
        if (costs && field.kind == Shape::number) visit(field, as<std::int64_t>(at));
        if (!field.shape || (!costs && !hasPrices(field.shape()))) continue;
        // A single record passes as a list of one, and row 0 needs no size.
        const auto rows = field.kind == Shape::record ? Shape::Rows{at, 1, 0} : field.shape().all(at);
        for (std::size_t row = 0; row < rows.count; ++row)
            visitPrices(rows.first + row * rows.size, field.shape(), costs, visit);
    }
}

void eachPrice(const Visit& visit) {
    for (const Section& section : sections())
        if (hasPrices(section.shape())) visitPrices(section.record(), section.shape(), false, visit);
}

int Prices::edition() {
    if (!std::exchange(isOld_, false)) return edition_;
    std::vector<std::int64_t> prices;
    eachPrice([&](auto&, std::int64_t number) { prices.push_back(number); });
    // {5, 10} turning into {5, 12} raises the edition by one. A write that leaves the prices as
    // they were does not.
    if (prices != prices_) ++edition_;
    prices_ = std::move(prices);
    return edition_;
}
