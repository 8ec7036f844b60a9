/*
 * Makes changes of many kinds after a mark and checks that rolling back restores the written state
 * exactly.
 */
#include "server/store.h"

/// As a rule does it that finds out late that the player can't have it.
TEST(Store, ARefusedRequestLeavesNothingBehind) {
    server::Store store;
    store.complain = [](const std::string& line) { ADD_FAILURE() << line; };
    const server::Spot notes(store, {{.by = server::Step::name, .member = server::notesSection}});
    notes["list"].append({{"id", 7}, {"count", 1}});
    notes["list"].append({{"id", 9}, {"count", 2}});
    notes["first"] = 1;
    notes["last"] = 2;
    store.mark();
    const std::string before = server::write(store.state);

    notes["list"].row(9)["count"] = 5;
    // The row goes by another id from here on, so undoing its count can't look for id 9 while this
    // change stands.
    notes["list"].row(9)["id"] = 8;
    notes["list"].row(7).remove();
    notes["list"].append({{"id", 3}});
    notes["first"].remove();
    notes["new.inner"] = 4;
    notes["last"] = {{"now", "a record"}};
    notes["new"].remove();
    notes["list"].remove();
    // Without this, a store that ignored the changes would pass as well.
    EXPECT_NE(server::write(store.state), before);
    store.rollBack();
    EXPECT_EQ(server::write(store.state), before);
}
