// For lists of the state to which the server only ever adds, like a chat.
#pragma once
#include <algorithm>
#include <cstdint>
#include <vector>

/// Of so many rows, at least one, those with the lowest ids leave the state. For the binding that has just read the
/// list.
template <class Row> void keepLatest(const std::vector<Row>& list, std::size_t most) {
    if (list.size() <= most) return;
    std::vector<std::int64_t> ids;
    for (const Row& row : list) ids.push_back(row.id);
    const auto first = ids.end() - static_cast<std::ptrdiff_t>(most);
    std::ranges::nth_element(ids, first);
    std::erase_if(const_cast<std::vector<Row>&>(list), [&](const Row& row) { return row.id < *first; });
}
