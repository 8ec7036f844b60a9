// A place in a player's state. It is read like a number and written like a variable; what is written goes into the
// reply. A place that state.wire lacks is a complaint, one that holds nothing reads as the client's default.
#pragma once
#include <functional>
#include "server/value.h"

namespace server {

class Rows;
class Store;

/// From a record to a member, or from a list to a row.
struct Step {
    enum By { name, id, place } by;
    std::string member{};
    Id row = 0;  // its id, or its place from 0
    bool operator==(const Step&) const = default;
};
using Path = std::vector<Step>;

class Spot {
public:
    Spot(Store& store, Path path) : store_(&store), path_(std::move(path)) {}
    Spot(const Spot&) = default;

    Spot operator[](const char* path) const;  // "cd.next"; a number is the id of a row: "itemList.1001.count"
    Spot operator[](const std::string& path) const { return (*this)[path.c_str()]; }

    operator Id() const;
    explicit operator bool() const;  // a row or a record that is there, a list with rows, not 0, not ""
    double real() const;
    std::string text() const;
    Value value() const;

    const Spot& operator=(const Value& value) const;  // a record or a list is replaced whole
    const Spot& operator=(const Spot& other) const { return *this = other.value(); }
    const Spot& operator+=(Id more) const { return *this = Id(*this) + more; }
    const Spot& operator-=(Id less) const { return *this += -less; }
    void take(Id price) const;             // the player pays with it
    void update(const Value& part) const;  // what it leaves out stays; rows are found by their id
    void tell(const Value& value) const;   // for this reply only: the result of a fight, a list that was asked for
    void send() const;                     // as it is
    void remove() const;                   // a row leaves its list, all else returns to its default

    // Lists.
    Spot row(Id id) const;                          // writing to one that is not there makes it
    Spot at(Id place) const;                        // from 0
    Spot find(const char* member, Id value) const;  // the first such row; false if there is none
    Rows rows() const;
    Id size() const;
    Id nextId() const;  // one more than the highest
    Spot append(const Value& row) const;
    void removeIf(const std::function<bool(const Spot& row)>& goes) const;
    void keepLast(Id most) const;  // of a list that only grows
    Id firstKept() const;          // the id at which it begins since then; 1: nothing was dropped

    // Countdowns: records with `next` and `label`. Rules::onTime hears of their ends.
    void start(Id seconds, const std::string& label) const;
    Id left() const;  // seconds; 0 when it is over
    /// For one with a `num`: it gains one each period up to `most`. Call it after spending, and in onTime.
    void refill(Id most, Id period, const std::string& label) const;

private:
    Spot then(Step step) const;
    Spot noteOfCut() const;

    Store* store_;
    Path path_;
};

/// To assign one spot to another overwrites its record, so nobody can sort these or erase any.
class Rows : std::vector<Spot> {
public:
    using vector::begin, vector::end, vector::size, vector::empty, vector::front, vector::back, vector::operator[];

private:
    friend class Spot;
};

}  // namespace server
