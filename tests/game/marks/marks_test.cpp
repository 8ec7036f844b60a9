/*
 * Tests the red dots, whose counts are reported by path, such as servant/12, and added up in every
 * path above. MarkProxy keeps the totals and tells listeners, and showMark ties a node's
 * visibility to one path.
 */
#include "game/marks/marks.h"
#include <limits>
#include "client.h"
#include "gameui/keys.h"
#include "sornmvc/stage.h"

TEST(Marks, EveryPathCarriesWhatLiesBelowIt) {
    Client client;
    auto& marks = proxy<game::marks::MarkProxy>();
    Owner view;
    const Node dot = stage().root.add(group());
    game::marks::showMark(view, dot, "servant/12");
    EXPECT_FALSE(dot.visible());

    std::string told;
    // Listeners sit on four nested paths, so told records both the totals and the order, from the
    // outermost path inwards.
    for (const char* path : {"servant", "servant/12", "servant/12/pkSkill", "servant/12/pkSkill/3"})
        view.listen(marks.upMark[path], [&told, path](int total) { told += path + toText(total) + " "; });
    mark(1, "servant/12/pkSkill/3");
    EXPECT_EQ(told, "servant1 servant/121 servant/12/pkSkill1 servant/12/pkSkill/31 ");
    mark(1, "servant/12/pkSkill/5");
    mark(1, "servant/7");
    // Paths 3 and 5 below pkSkill make 2 for servant/12; servant/7 adds the third for servant.
    EXPECT_EQ(marks.getVal("servant/12"), 2);
    EXPECT_EQ(marks.getVal("servant"), 3);
    EXPECT_TRUE(dot.visible());

    told.clear();
    mark(0, "servant/12/pkSkill/3");
    // Repeating a report changes no total but still tells every listener.
    mark(0, "servant/12/pkSkill/3");
    EXPECT_EQ(told,
              "servant2 servant/121 servant/12/pkSkill1 servant/12/pkSkill/30 "
              "servant2 servant/121 servant/12/pkSkill1 servant/12/pkSkill/30 ");
    mark(0, "servant/12/pkSkill/5");
    EXPECT_FALSE(dot.visible());
    EXPECT_EQ(marks.getVal("never/reported"), 0);
}

TEST(Marks, HugeCountsOverflowNoTotal) {
    Client client;
    const auto total = [] { return proxy<game::marks::MarkProxy>().getVal("huge"); };
    // Two of the largest int would wrap to a negative sum.
    for (const char* path : {"huge/1", "huge/2"}) mark(std::numeric_limits<int>::max(), path);
    EXPECT_GT(total(), 0);
    mark(std::numeric_limits<int>::min(), "huge/1");
    for (const char* path : {"huge/1", "huge/2"}) mark(0, path);
    // Taking both reports back must give exactly 0, so a total cut off at the limit must not leave
    // a remainder behind.
    EXPECT_EQ(total(), 0);
}
