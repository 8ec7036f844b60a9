/*
 * Turns the visits into JSON text for the device's store and back. Both directions walk the tables
 * numbers and texts, so a field added there is written and read alike.
 */
#include "game/baner/visits.h"
#include "wire/json.h"
#include "wire/request.h"

namespace game::baner {

// The names are the keys in the stored text; after renaming one, that field is no longer found in
// older stores.
static constexpr std::pair<const char*, std::int64_t Visit::*> numbers[] = {
    {"id", &Visit::id},     {"state", &Visit::state},   {"he", &Visit::he},        {"status", &Visit::status},
    {"skin", &Visit::skin}, {"weight", &Visit::weight}, {"inTime", &Visit::inTime}};
static constexpr std::pair<const char*, std::string Visit::*> texts[] = {
    {"name", &Visit::name}, {"url", &Visit::url}, {"platform", &Visit::platform}};

std::string writeVisits(const Visits& visits) {
    cs::Fields list;
    for (const auto& [id, visit] : visits.list) {
        cs::Fields fields;
        for (const auto& [name, field] : numbers) fields.emplace_back(name, visit.*field);
        for (const auto& [name, field] : texts) fields.emplace_back(name, visit.*field);
        list.emplace_back(toText(id), fields);
    }
    return cs::Value({{"list", list}, {"newId", visits.newId}}).json;
}

// Text that isn't JSON or has no list gives nullopt; a missing field or newId just keeps its
// default.
std::optional<Visits> readVisits(std::string_view text) {
    const auto json = Json::parse(text);
    const Json* list = json ? json->find("list") : nullptr;
    if (!list) return std::nullopt;
    Visits visits;
    if (const Json* last = json->find("newId")) last->to(visits.newId);
    for (const Json& item : list->items) {
        Visit visit;
        for (const auto& [name, field] : numbers)
            if (const Json* value = item.find(name)) value->to(visit.*field);
        for (const auto& [name, field] : texts)
            if (const Json* value = item.find(name)) value->to(visit.*field);
        // The key comes from the visit's own id, not from the name in the JSON, so of a repeated
        // id the last entry stays.
        visits.list[visit.id] = visit;
    }
    return visits;
}

}  // namespace game::baner
