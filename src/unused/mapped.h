// Keeps one item on the screen for each element of a collection that changes. The game's lists are a List.
#pragma once
#include <functional>
#include <map>
#include <optional>
#include "sornmvc/log.h"

/// Each `up` makes items for new elements, refreshes those of known ones and removes those whose element is gone.
template <class Id, class Element, class Item> class Mapped {
public:
    std::function<std::optional<Item>(const Element&, std::size_t position)> addFn;
    std::function<void(Item&)> remFn;
    std::function<void(Item&, const Element&, std::size_t position)> upFn{};  // may be left out

    template <class F> void up(const std::vector<Element>& elements, F idOf);

private:
    struct Known {
        Item item;
        int seen;  // by which `up`
    };
    std::map<Id, Known> pool_;
    int index_ = 0;
};

// How it works

template <class Id, class Element, class Item> template <class F>
void Mapped<Id, Element, Item>::up(const std::vector<Element>& elements, F idOf) {
    ++index_;
    for (std::size_t i = 0; i < elements.size(); ++i) {
        const auto known = pool_.find(idOf(elements[i]));
        if (known != pool_.end()) {
            known->second.seen = index_;
            if (upFn) upFn(known->second.item, elements[i], i);
        } else if (auto item = addFn(elements[i], i)) {
            pool_.emplace(idOf(elements[i]), Known{std::move(*item), index_});
        } else {
            sornWarn("添加函数返回反射对象不能为空");
        }
    }
    for (auto known = pool_.begin(); known != pool_.end();) {
        if (known->second.seen == index_) {
            ++known;
            continue;
        }
        remFn(known->second.item);
        known = pool_.erase(known);
    }
}
