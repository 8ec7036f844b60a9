/*
 * Finds rows by key without moving them: sortKeys orders their places by key, and placeOf searches
 * those places.
 */
#include "conf/table.h"
#include <algorithm>
#include <numeric>

AnyTable::AnyTable(TableFiles& files, std::string_view file, std::string_view name)
    : files_(files), file_(file), name_(name) {}

AnyTable::~AnyTable() = default;

void AnyTable::sortKeys() const {
    byKey_.resize(keys_.size());
    std::iota(byKey_.begin(), byKey_.end(), 0);
    if (!std::ranges::is_sorted(keys_))
        std::ranges::stable_sort(byKey_, {}, [this](std::uint32_t place) { return keys_[place]; });
}

std::optional<std::size_t> AnyTable::placeOf(Id key) const {
    // Equal keys keep the order of the rows, so the place before the upper bound is the last of
    // them: for keys 3, 5, 5 the search for 5 gives place 2.
    const auto after = std::ranges::upper_bound(byKey_, key, {}, [this](std::uint32_t place) { return keys_[place]; });
    if (after == byKey_.begin() || keys_[after[-1]] != key) return {};
    return after[-1];
}

void AnyTable::complain(Id missing) const {
    sornWarn(file_ + ": no " + std::string(name_) + " " + toText(missing) + ", an empty row takes its place");
}
