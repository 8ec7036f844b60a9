/*
 * Turns paths into reads and writes of a Store. A spot holds no value, only the store and the
 * steps to its place, so each read sees what the store has at that moment. Reads go through
 * value(), which falls back on the default of the form, and writes end in the store's set(). The
 * list and countdown helpers are built from these same reads and writes.
 */
#include "server/spot.h"
#include <algorithm>
#include "server/store.h"
#include "sornmvc/text.h"

namespace server {

Spot Spot::then(Step step) const {
    Spot inner = *this;
    inner.path_.push_back(std::move(step));
    return inner;
}

Spot Spot::operator[](const char* path) const {
    Spot inner = *this;
    for (std::string_view rest = path; !rest.empty();) {
        const auto name = rest.substr(0, rest.find('.'));
        // The last name has no dot after it, hence the min: for "cd.next" it takes off 3
        // characters, then 4 and not 5.
        rest.remove_prefix(std::min(name.size() + 1, rest.size()));
        Id id = 0;
        inner.path_.push_back(fromText(name, id) ? Step{.by = Step::id, .row = id}
                                                 : Step{.by = Step::name, .member = std::string(name)});
    }
    return inner;
}

// ---- reading

Value Spot::value() const {
    const auto form = store_->formOf(path_);
    if (const Json* found = store_->read(path_)) return *found;
    return form ? form->fresh() : Json();
}

Spot::operator Id() const {
    const Value found = value();
    return wholeIn(&found);
}

double Spot::real() const {
    const Value found = value();
    return numberIn(&found);
}

std::string Spot::text() const {
    const Value found = value();
    return textIn(&found);
}

Spot::operator bool() const {
    const Json* found = store_->read(path_);
    // A record counts as there even when empty, a list only with rows. What is not stored is
    // judged by its default below.
    if (found && found->isContainer()) return found->kind == Json::Kind::object || !found->items.empty();
    const Value plain = value();
    return plain.number != 0 || !plain.text.empty();
}

// ---- writing

const Spot& Spot::operator=(const Value& value) const {
    store_->set(path_, value);
    return *this;
}

void Spot::take(Id price) const {
    // remember() keeps the answers of requests that have paid apart from the rest. Even a price of
    // 0 sets this.
    store_->hasPaid = true;
    *this -= price;
}

void Spot::update(const Value& part) const {
    const Json* known = store_->find(path_);
    if (part.kind == Json::Kind::object && !part.find(looseMark)) {
        // Each name goes through operator[], so "1001" reaches the row with that id. An empty
        // record changes nothing.
        for (std::size_t i = 0; i < part.names.size(); ++i) (*this)[part.names[i]].update(part.items[i]);
    } else if (part.kind != Json::Kind::null) {
        // Joined in a copy and written in one piece, which keeps a loose mark together with the
        // members it came with.
        Json joined = known ? *known : Json();
        join(joined, part);
        *this = joined;
    }
}

void Spot::tell(const Value& value) const {
    *this = value;
    store_->forgetAfterReply(path_);
}

void Spot::send() const { store_->mention(path_); }
void Spot::remove() const { store_->erase(path_); }

// ---- lists

Spot Spot::row(Id id) const { return then({.by = Step::id, .row = id}); }
Spot Spot::at(Id place) const { return then({.by = Step::place, .row = place}); }

Id Spot::size() const {
    const Json* list = store_->formOf(path_) ? store_->read(path_) : nullptr;
    return list ? std::ssize(list->list()) : 0;
}

static Id idOf(const Json& row) { return wholeIn(row.find("id")); }

Rows Spot::rows() const {
    if (size() == 0) return {};
    std::vector<Id> ids;
    for (const Json& each : store_->find(path_)->list()) ids.push_back(idOf(each));
    Rows all;  // by id where that is unique: such a spot outlasts the removal of other rows
    // Ids 5, 7, 7 give row(5), at(1), at(2). A spot by place means another row once an earlier one
    // is removed.
    for (const Id id : ids) all.push_back(id != 0 && std::ranges::count(ids, id) == 1 ? row(id) : at(std::ssize(all)));
    return all;
}

Spot Spot::find(const char* member, Id value) const {
    for (const Spot& each : rows())
        if (each[member] == value) return each;
    return at(-1);
}

Id Spot::nextId() const {
    if (size() == 0) return 1;
    const auto rows = store_->find(path_)->list();
    // Counted from the rows still there, so the highest id is given out again after its row has
    // gone.
    return idOf(*std::ranges::max_element(rows, {}, idOf)) + 1;
}

Spot Spot::append(const Value& row) const {
    // The place just past the end is the new row's. The spot returned goes by place, too.
    const Spot last = at(size());
    return last = row;
}

void Spot::removeIf(const std::function<bool(const Spot& row)>& goes) const {
    // From the end, so that a removal does not shift the places still to be visited.
    for (Id place = size(); place-- > 0;)
        if (goes(at(place))) at(place).remove();
    send();
}

void Spot::keepLast(Id most) const {
    if (size() <= most) return;
    Json list = value();
    std::ranges::stable_sort(list.items, {}, idOf);  // without ids they stay as they came
    // Needs a most of at least 1, as the front row is read below. Ids 4, 9, 5 with a most of 2
    // leave 5, 9, and the note says 5.
    list.items.erase(list.items.begin(), list.items.end() - most);
    *this = list;
    noteOfCut() = idOf(list.items.front());
}

Id Spot::firstKept() const {
    const Id first = noteOfCut();
    return row(first) ? first : 1;  // else the list has begun anew
}

/// Among our notes it has the path of the list.
Spot Spot::noteOfCut() const {
    // The cuts of "mail.mailList" are noted at "notes.cuts.mail.mailList".
    Path path{{Step::name, notesSection}, {Step::name, "cuts"}};
    path.insert(path.end(), path_.begin(), path_.end());
    return {*store_, path};
}

// ---- countdowns

void Spot::start(Id seconds, const std::string& label) const {
    update({{"next", store_->now + seconds}, {"label", label}});
}

Id Spot::left() const { return std::max<Id>(0, (*this)["next"] - store_->now); }

void Spot::refill(Id most, Id period, const std::string& label) const {
    Id num = (*this)["num"], next = (*this)["next"];
    // A next of 0 means that nothing was running, so the first period begins now.
    if (next == 0) next = store_->now + period;
    // With most 5, period 60, now 1000, num 2 and next 900, it gains at 900 and 960 and ends with
    // num 4, next 1020.
    for (; num < most && next <= store_->now; next += period) ++num;
    // A full one stops with next 0. A num already above most is kept.
    update({{"num", num}, {"next", num < most ? next : 0}, {"label", label}});
}

}  // namespace server
