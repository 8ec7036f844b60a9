// For tests of the kit: a dialog with a list that the test fills, and a finger that goes any way.
#pragma once
#include "client.h"
#include "gameui/list.h"
#include "gameui/twilight.h"

inline constexpr View<> listView{"test.ListView"};

/// A dialog with a list of numbers. It counts how often a row is filled.
struct ListView : Dialog {
    ListView() : Dialog("gallery.list") {
        last = this;
        rows.on("info", [this](int number) { picked = number; });
        rows.on("hold", [this](int number) { held = number; });
        on("HIT", [this] { ++hits; });
        holdDark(behind_);
    }
    inline static ListView* last = nullptr;
    int fills = 0, picked = 0, held = 0, hits = 0;
    List<int> rows{*this, "rows", "gallery/row", [this](const Node& box, int number) {
                       ++fills;
                       box.at("name").text(toText(number));
                   }};
};

struct Kit : testing::Test {
    Client client;
    ListView& showList(int count) {
        client.package.view<ListView>(listView);
        client.show(listView);
        std::vector<int> numbers;
        for (int i = 1; i <= count; ++i) numbers.push_back(i);
        ListView::last->rows.show(numbers);
        client.wait(0.1);
        return *ListView::last;
    }
    void touch(const std::vector<Point>& way) {
        auto& touches = process().touches;
        touches.begin(way.front());
        for (const Point point : way) {
            touches.move(point);
            client.wait(1.0 / 60);
        }
        touches.end(way.back());
        client.wait(1.0 / 60);
    }
};
