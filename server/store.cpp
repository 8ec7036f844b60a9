/*
 * Changes a player's state along paths that the schema knows and turns what has changed into the
 * next reply. set() and erase() keep the old value for rollBack() before they write, and mention
 * the path afterwards. takeReply() sorts the mentioned paths into "u" and "a" and then drops what
 * was meant for that one reply. mark() begins a request; rollBack() returns the state to that
 * point and mentions the fields that read() has noted instead.
 */
#include "server/store.h"
#include <algorithm>
#include <utility>
#include "sornmvc/text.h"

namespace server {

static std::string nameOf(const Path& path) {
    std::string name;
    for (const Step& step : path)
        name += (name.empty() ? "" : ".") + (step.by == Step::name ? step.member : toText(step.row));
    return name;
}

/// The size of the list, or more, if it has no such row.
static std::size_t placeOf(const Json& list, const Step& step) {
    // A negative row becomes a huge unsigned number here, so the comparison with the size of the
    // list catches it too.
    return step.by == Step::id ? rowOf(list, step.row) : static_cast<std::size_t>(step.row);
}

static const Json* follow(const Json& from, const Step& step) {
    if (step.by == Step::name) return from.find(step.member);
    const std::size_t place = placeOf(from, step);
    return from.kind == Json::Kind::list && place < from.items.size() ? &from.items[place] : nullptr;
}

/// Makes what is not there yet.
static Json* enter(Json& from, const Step& step) {
    if (step.by == Step::name) return &member(from, step.member);
    // Whatever stood here becomes a list. An unknown id gives the size of the list and so a new
    // row, while a place has to exist or be the very next one: in a list of 3, place 3 appends and
    // place 4 yields null.
    from.kind = Json::Kind::list;
    const std::size_t place = placeOf(from, step);
    if (place != from.items.size()) return place < from.items.size() ? &from.items[place] : nullptr;
    Json& row = from.items.emplace_back();
    // The new row gets its id at once, so that the same step finds it the next time.
    if (step.by == Step::id) member(row, "id") = Value(step.row);
    return &row;
}

static bool isRow(const Step& step) { return step.by != Step::name; }

// ---- reading

std::optional<Form> Store::formOf(const Path& path) const {
    std::optional<Form> form = Form();
    for (const Step& step : path)
        if (form) form = isRow(step) ? form->row() : form->member(step.member);
    if (!form) complain("state.wire has no " + nameOf(path));
    return form;
}

const Json* Store::find(const Path& path) const {
    const Json* found = &state;
    for (const Step& step : path)
        if (found) found = follow(*found, step);
    return found;
}

/// What everybody pays with is no reason to tell all of it again.
static bool isOfFeature(const Path& path) {
    constexpr std::string_view others[] = {notesSection, "user", "item", "msgwin", "system", "huodonglist"};
    return path.size() >= 2 && std::ranges::count(others, path[0].member) == 0;
}

const Json* Store::read(const Path& path) {
    const Json* found = find(path);
    if (!found || !isOfFeature(path)) return found;
    // Two steps are enough: a.b.c is noted as a.b, and once however often it is read.
    if (Path field(path.begin(), path.begin() + 2); std::ranges::count(read_, field) == 0) read_.push_back(field);
    return found;
}

// Walks the tree and the schema side by side. `path` is one shared stack with the steps that lead
// to `tree`, so the push before the recursion needs its pop after it.
static void findEnded(const Json& tree, const Form& form, Id now, Path& path, std::vector<Path>& ended) {
    if (const Id next = wholeIn(tree.find("next")); next > 0 && next <= now && form.isCountdown())
        ended.push_back(path);
    for (std::size_t i = 0; i < tree.items.size(); ++i) {
        if (!tree.items[i].isContainer()) continue;
        const bool isList = tree.kind == Json::Kind::list;
        const auto inner = isList ? form.row() : form.member(tree.names[i]);
        if (!inner || !inner->holdsCountdowns()) continue;
        // A row is named by its id only if it is the first with that id, since a path finds no
        // other. Of two rows with id 4 the second is named by its place, and so is a row without
        // an id.
        const Id id = wholeIn(tree.items[i].find("id"));
        if (!isList) path.push_back({.by = Step::name, .member = tree.names[i]});
        else if (id != 0 && rowOf(tree, id) == i) path.push_back({.by = Step::id, .row = id});
        else path.push_back({.by = Step::place, .row = static_cast<Id>(i)});
        findEnded(tree.items[i], *inner, now, path, ended);
        path.pop_back();
    }
}

std::vector<Path> Store::endedCountdowns() const {
    Path path;
    std::vector<Path> ended;
    findEnded(state, Form(), now, path, ended);
    return ended;
}

// ---- writing

/// The client keeps the lists and records that an "a" does not name, so those that go are named as empty.
static void emptyWhatGoes(const Json& old, Json& record) {
    // Goes down through objects only, as a list has no names. With {"a": [1], "b": {"c": [2]}} as
    // the old value, an empty record becomes {"a": [], "b": {"c": []}}.
    for (std::size_t i = 0; i < old.names.size(); ++i) {
        if (!old.items[i].isContainer()) continue;
        Json& inner = member(record, old.names[i]);
        if (inner.kind == Json::Kind::null) inner.kind = old.items[i].kind;
        emptyWhatGoes(old.items[i], inner);
    }
}

void Store::set(const Path& path, Json value) {
    const auto form = formOf(path);
    if (!form || path.empty() || !form->fit(value, nameOf(path), complain)) return;
    if (value.kind == Json::Kind::null) return erase(path);
    Json* place = make(path);
    if (!place) return complain(nameOf(path) + " lies in a row that is not there");
    // The old value still stands at `place`, so this has to come before the move below.
    if (!form->isFree() && std::ranges::none_of(path, isRow)) emptyWhatGoes(*place, value);
    // Without its id the row could not be found by this path again.
    if (path.back().by == Step::id && !value.find("id")) member(value, "id") = Value(path.back().row);
    *place = std::move(value);
    std::erase(passing_, path);  // what comes after a `tell` stays
    mention(path);
}

void Store::erase(const Path& path) {
    const auto form = formOf(path);
    if (!form || path.empty() || !find(path)) return;
    // A named member of a fixed form does not go, it returns to its fresh value by way of set().
    // Rows and the members of free forms are really removed.
    if (!form->isFree() && !isRow(path.back())) return set(path, form->fresh());
    // member() appends, so a field put back alone would come last. For a path of one or two steps
    // the whole section is kept, which saves the order too.
    keepForRollBack(path.size() > 2 ? path : Path{path[0]});  // a field comes back to its place among the others
    drop(path);
    mention(path);
}

Json* Store::make(const Path& path) {
    keepForRollBack(path);
    Json* place = &state;
    for (const Step& step : path)
        if (place) place = enter(*place, step);
    return place;
}

void Store::drop(const Path& path) {
    if (!find(path)) return;
    // The state is ours to change; find() merely shows it as const. A path of one step has the
    // state itself as its holder, and an empty path must not come here.
    Json& holder = *const_cast<Json*>(find({path.begin(), path.end() - 1}));
    if (!isRow(path.back())) return remove(holder, path.back().member);
    holder.items.erase(holder.items.begin() + static_cast<std::ptrdiff_t>(placeOf(holder, path.back())));
}

void Store::mention(const Path& path) {
    if (!path.empty() && path[0].member != notesSection && formOf(path)) mentioned_.push_back(path);
}

void Store::mark() {
    before_.clear();
    read_.clear();
    marked_ = mentioned_.size();
}

/// A field is kept alone: the whole of a section can be long.
void Store::keepForRollBack(const Path& path) {
    hasWritten = true;
    const std::string& section = path[0].member;
    // If the section is not there yet, the section itself is noted as absent, so that rollBack()
    // removes it whole and not just the one field.
    const bool isField = path.size() > 1 && path[1].by == Step::name && state.find(section);
    if (before_.contains({section, ""})) return;
    // The first write since the mark counts: a later one finds the entry and leaves the older
    // value alone.
    const auto [kept, isNew] = before_.try_emplace({section, isField ? path[1].member : ""});
    if (!isNew) return;
    if (const Json* known = find({path.begin(), path.begin() + (isField ? 2 : 1)})) kept->second = *known;
}

void Store::rollBack() {
    for (auto& [field, value] : before_) {  // a section comes before its fields, which were kept earlier
        const auto& [section, name] = field;
        Json& holder = name.empty() ? state : member(state, section);
        const std::string& own = name.empty() ? section : name;
        if (value) member(holder, own) = std::move(*value);
        else remove(holder, own);
    }
    // The mentions of the request go first, then the fields it has read are added. mark() comes
    // last, so these count as older than the mark and a further rollBack() keeps them.
    mentioned_.resize(marked_);
    for (const Path& field : std::exchange(read_, {})) mention(field);
    mark();
}

// ---- the reply, see src/wire/merge.h

bool Store::canUpdate(const Path& path) const {
    // A step by place, or into a list without ids, rules out "u". The optionals are used
    // unchecked, because mention() lets through only paths that the schema has.
    Form form;
    for (const Step& step : path) {
        if (isRow(step) && (step.by == Step::place || !form.hasIds())) return false;
        form = isRow(step) ? *form.row() : *form.member(step.member);
    }
    return !form.isList() && !form.isRecord() && find(path);
}

void Store::sayUpdate(Json& reply, const Path& path) const {
    Json* place = &member(reply, "u");
    // Rows made on the way carry their ids, as enter() adds them. It cannot yield null here, since
    // canUpdate() has refused steps by place.
    for (const Step& step : path) place = enter(*place, step);
    *place = *find(path);
}

void Store::sayReplacement(Json& reply, const Path& path) const {
    Json* place = &member(reply, "a");
    const Json* known = &state;
    // The path has only names here. If a holds x = 1 and the lists b and c, then a.b is told as
    // {"a": {"x": 1, "b": […]}} and c is left out. What is no longer in the state is told in its
    // fresh form.
    for (const Step& step : path) {
        for (std::size_t i = 0; known && known != &state && i < known->names.size(); ++i)  // else they would be reset
            if (!known->items[i].isContainer()) member(*place, known->names[i]) = known->items[i];
        place = enter(*place, step);
        if (known) known = follow(*known, step);
    }
    *place = known ? *known : formOf(path)->fresh();
}

Json Store::takeReply() {
    Json reply;
    std::vector<Path> replaced;
    for (Path& path : std::exchange(mentioned_, {})) {
        if (canUpdate(path)) {
            sayUpdate(reply, path);
            continue;
        }
        // Cut before the first row, changes in two rows of a.b both become a.b, and the second is
        // skipped.
        path.erase(std::ranges::find_if(path, isRow), path.end());
        if (std::ranges::count(replaced, path) == 0) sayReplacement(reply, replaced.emplace_back(path));
    }
    forgetMentions();
    return reply;
}

void Store::forgetMentions() {
    mentioned_.clear();
    // takeReply() has copied these into the reply by now. They go without a mention, so the client
    // is not told of it.
    for (const Path& path : std::exchange(passing_, {})) drop(path);
    for (const char* section : {"msgwin", "randwin", "system", "loginMod"}) remove(state, section);
    for (std::size_t i = 0; i < state.names.size(); ++i)
        if (state.names[i] != notesSection) remove(state.items[i], "win");  // the results of a deed
    mark();
}

}  // namespace server
