#pragma once
#include "conf/table.h"

/// Whoever has come further than the table reads its last row.
template <class Row> const Row& rowUpTo(const Table<Row>& table, Id id) {
    return table[table.rows().empty() ? id : std::min(id, table.rows().back().key())];
}
