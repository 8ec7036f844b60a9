/*
 * Walks the shapes of the wire state from the top down, gives defaults for its places and sorts
 * out values that do not belong there. A record form without a shape stands for the whole state;
 * member() and row() each go one step down and return nothing where no such place exists. fit()
 * takes the same steps through a value, recursing into lists and records and changing the value in
 * place.
 */
#include "server/schema.h"
#include <map>
#include "server/tree.h"
#include "wire/sections.h"

namespace server {

Form Form::anything() {
    Form form;
    form.isFree_ = true;
    return form;
}

std::optional<Form> Form::member(std::string_view name) const {
    // Only the whole state has no shape, so a member of this name deeper down is looked up like
    // the others. Below a free form everything is free.
    if (isFree_ || (isRecord() && !shape_ && name == notesSection)) return anything();
    if (!isRecord()) return {};
    Form inner;
    if (!shape_) {
        for (const Section& section : sections())
            if (section.name == name) inner.shape_ = &section.shape();
        return inner.shape_ ? std::optional(inner) : std::nullopt;
    }
    for (const Shape::Field& field : shape_->fields) {
        if (field.name != name) continue;
        inner.kind_ = field.kind;
        inner.shape_ = field.shape ? &field.shape() : nullptr;
        inner.fresh_ = static_cast<const std::byte*>(shape_->fresh()) + field.offset;
        return inner;
    }
    return {};
}

std::optional<Form> Form::row() const {
    if (isFree_) return *this;
    if (!isList()) return {};
    Form inner;
    // A row gets no default of its own, so fresh() makes 0 of a plain number and an empty record
    // of the others.
    inner.kind_ = kind_ == Shape::numbers ? Shape::number : Shape::record;
    inner.shape_ = shape_;
    return inner;
}

bool Form::isCountdown() const { return shape_ && member("next") && member("label"); }

bool Form::holdsCountdowns() const {
    // The answer depends on the shape alone, so a list and a record of its rows share one entry.
    static std::map<const Shape*, bool> known;
    if (!shape_) return false;
    if (const auto found = known.find(shape_); found != known.end()) return found->second;
    const Form record = isList() ? *row() : *this;
    bool holds = record.isCountdown();
    for (const Shape::Field& field : shape_->fields) holds = holds || record.member(field.name)->holdsCountdowns();
    return known[shape_] = holds;
}

Json Form::fresh() const {
    Json value;
    if (isFree_) return value;
    if (isList() || isRecord()) value.kind = isList() ? Json::Kind::list : Json::Kind::object;
    else if (!fresh_) value = number(0);
    else if (kind_ == Shape::text) value = text(*reinterpret_cast<const std::string*>(fresh_));
    else if (kind_ == Shape::real) value = number(*reinterpret_cast<const double*>(fresh_));
    else value = number(static_cast<double>(*reinterpret_cast<const std::int64_t*>(fresh_)));
    return value;
}

bool Form::accepts(const Json& value) const {
    if (isList()) return value.kind == Json::Kind::list;
    if (isRecord()) return value.kind == Json::Kind::object;
    double spelt = 0;
    return kind_ == Shape::text ? !value.isContainer() : value.to(spelt);
}

bool Form::fit(Json& value, const std::string& path, const Log& complain) const {
    if (isFree_ || value.kind == Json::Kind::null) return true;
    if (!accepts(value)) {
        complain(path + " cannot hold " + write(value).substr(0, 60));
        return false;
    }
    if (isList()) {
        const Form inner = *row();
        std::erase_if(value.items, [&](Json& item) { return !inner.fit(item, path, complain); });
        return true;
    }
    // Looked up before the loop, since the loop may remove the mark itself.
    const bool isLoose = value.find(looseMark);
    // Backwards, because a removal shifts only the members after it, and those are done.
    for (std::size_t i = value.names.size(); i-- > 0;) {
        const std::string& name = value.names[i];
        const auto inner = member(name);
        if (inner && !value.items[i].isContainer() && inner->accepts(value.items[i])) continue;
        if (!inner && !isLoose) complain("state.wire has no " + path + "." + name);
        // In a loose record, what is unknown or of the wrong kind goes without a complaint;
        // elsewhere fit() complains about the wrong kind.
        const bool isDropped = !inner || (isLoose && !inner->accepts(value.items[i]));
        // The name is copied, as the reference points into the very list that loses the entry.
        if (isDropped || !inner->fit(value.items[i], path + "." + name, complain)) remove(value, std::string(name));
    }
    return true;
}

}  // namespace server
