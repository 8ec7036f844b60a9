// Lists that may change while somebody walks along them.
#pragma once
#include <algorithm>
#include <list>
#include <utility>
#include "sornmvc/log.h"

/// An item says itself when it is `gone`. From then on it is passed over, and taken out once nobody is under way.
/// What comes in ahead of a walk is reached by it.
template <class T> class LiveList {
public:
    using Place = typename std::list<T>::iterator;
    void insert(Place before, T item) { items_.insert(before, std::move(item)); }
    void tidy();
    template <class F> int walk(F call);  // until a call returns true; gives the number of calls
    Place begin() { return items_.begin(); }
    Place end() { return items_.end(); }

private:
    std::list<T> items_;
    int walks_ = 0;
};

/// In ascending priority. Of one priority the first to come stays the first, the others follow from the newest to the
/// oldest: A, B, C and D run as A, D, C, B.
template <class T> class AntList {
public:
    int add(T data, int priority = 0);  // gives the number by which it can be removed
    void remove(int number);
    int size() const { return size_; }
    template <class F> int walk(F call);

private:
    struct Entry {
        int number, priority;
        T data;
        bool isGone = false;
        bool gone() const { return isGone; }
    };
    LiveList<Entry> entries_;
    int last_ = 0, size_ = 0;
};

// How it works

template <class T> void LiveList<T>::tidy() {
    if (walks_ == 0) items_.remove_if([](const T& item) { return item.gone(); });
}

template <class T> template <class F> int LiveList<T>::walk(F call) {
    struct Walk {  // ends when a call throws, too
        int& count;
        ~Walk() { --count; }
    };
    const Walk walk{++walks_};
    int calls = 0;
    for (T& item : items_) {
        if (item.gone()) continue;
        ++calls;
        if (call(item)) break;
    }
    return calls;
}

template <class T> int AntList<T>::add(T data, int priority) {
    constexpr int limit = 100000000;
    sornAssert(-limit < priority && priority < limit, "添加对象 - 无效参数 priority");
    entries_.tidy();
    auto place = std::ranges::find_if(entries_, [=](const Entry& entry) { return entry.priority >= priority; });
    if (place != entries_.end() && place->priority == priority) ++place;
    entries_.insert(place, {++last_, priority, std::move(data)});
    ++size_;
    return last_;
}

template <class T> void AntList<T>::remove(int number) {
    const auto entry = std::ranges::find_if(entries_, [=](const Entry& entry) { return entry.number == number; });
    if (entry == entries_.end() || std::exchange(entry->isGone, true)) return;
    --size_;
}

template <class T> template <class F> int AntList<T>::walk(F call) {
    return entries_.walk([&](const Entry& entry) { return call(entry.data); });
}
