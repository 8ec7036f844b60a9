// Lists without a key, to which the server adds its news: the later row about a thing replaces the earlier one.
// To find a single row, see find.h.
#pragma once
#include <algorithm>
#include <functional>
#include <map>
#include <set>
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

/// Where only so many count at a time, like the bands of a chapter: those that came last, each thing once.
template <class Row, class Thing> std::vector<Row> latest(const std::vector<Row>& rows, Thing thing, std::size_t most) {
    std::vector<Row> shown;
    std::set<std::decay_t<std::invoke_result_t<Thing, const Row&>>> things;
    for (auto row = rows.rbegin(); row != rows.rend() && shown.size() < most; ++row)
        if (things.insert(std::invoke(thing, *row)).second) shown.push_back(*row);
    std::ranges::reverse(shown);
    return shown;
}
