/*
 * Holds what a reply part names against the records that requests fill. missTakes warns of each
 * answer that the part names while its place in the record still looks untouched, which isTaken
 * and isFresh decide from the bytes there. tellsOf goes the other way: from the address of a field
 * back to its name in the part. Both need a section's record and the offsets of its shape to
 * belong together.
 */
#include "wire/takes.h"
#include <simdjson.h>
#include <algorithm>
#include "sornmvc/log.h"
#include "wire/sections.h"

using simdjson::dom::element;

/// Is it as it was before any reply? News are nobody's.
static bool isFresh(const std::byte* record, const Shape& shape) {
    const auto* fresh = static_cast<const std::byte*>(shape.fresh());
    return std::ranges::all_of(shape.fields, [&](const Shape::Field& field) {
        const std::byte *at = record + field.offset, *first = fresh + field.offset;
        if (field.isNews) return true;
        if (field.kind == Shape::text) return as<std::string>(at) == as<std::string>(first);
        if (field.kind == Shape::real) return as<double>(at) == as<double>(first);
        // A nested record is measured against the fresh one of its own shape, not against the
        // bytes at first.
        if (field.kind == Shape::record) return isFresh(at, field.shape());
        if (field.kind == Shape::numbers) return as<std::vector<std::int64_t>>(at).empty();
        // This relies on the order of the kinds: what stands before record, and is not text or
        // real, is read as a 64-bit integer. Kinds after it fall through to the count of rows.
        if (field.kind < Shape::record) return as<std::int64_t>(at) == as<std::int64_t>(first);
        return field.shape().all(const_cast<std::byte*>(at)).count == 0;
    });
}

/// Of an answer that the reply names. One that has only news is nobody's, either.
static bool isTaken(std::byte* at, const Shape::Field& field, element answer) {
    // One row is enough for a collection to count as taken; an empty one does not.
    if (field.kind != Shape::record) return field.shape().all(at).count == 0;
    const Shape& shape = field.shape();
    const bool hasAny = std::ranges::any_of(shape.fields, [&](const Shape::Field& inner) {
        element part;
        return !inner.isNews && !answer.at_key(inner.name).get(part);
    });
    return !hasAny || isFresh(at, shape);
}

// To be called once the part is in the records: an answer not yet copied would look untouched and
// be reported.
void missTakes(const element& part) {
    for (const Section& section : sections()) {
        element named, answer;
        if (part.at_key(section.name).get(named)) continue;
        for (const auto& field : section.shape().fields)
            if (field.isAnswer && !named.at_key(field.name).get(answer) &&
                !isTaken(section.record() + field.offset, field, answer))
                sornWarn("the request does not take " + std::string(section.name) + "." + std::string(field.name));
    }
}

// state must be the address of a field directly in a section's record. The first match decides,
// and a null there tells nothing.
bool tellsOf(const element& part, const void* state) {
    for (const Section& section : sections()) {
        element named, told;
        if (section.isAnswer || part.at_key(section.name).get(named)) continue;
        for (const auto& field : section.shape().fields)
            if (section.record() + field.offset == state && !field.isAnswer)
                return !named.at_key(field.name).get(told) && !told.is_null();
    }
    return false;
}
