// Lists without a key, to which the server adds its news: the later row about a thing replaces the earlier one.
// To find a single row, see find.h.
#pragma once
#include <functional>
#include <map>
#include <vector>

/// The rows to show, each thing once and where it first stood: latest(event.myRedList, &wire::HbmyRedList::id)
template <class Row, class Thing> std::vector<Row> latest(const std::vector<Row>& rows, Thing thing) {
    std::vector<Row> shown;
    std::map<std::decay_t<std::invoke_result_t<Thing, const Row&>>, std::size_t> places;
    for (const Row& row : rows) {
        const auto [known, isNew] = places.try_emplace(std::invoke(thing, row), shown.size());
        if (isNew) shown.push_back(row);
        else shown[known->second] = row;
    }
    return shown;
}
