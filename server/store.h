// A player's whole state as his client has it, our notes on him, and what of it the next reply has to say.
#pragma once
#include <map>
#include "server/schema.h"
#include "server/spot.h"
#include "server/tree.h"

namespace server {

class Store {
public:
    Json state;
    Id now = 0, today = 0;  // of the request that is being answered, and the last midnight before it
    Log complain;
    bool hasWritten = false;  // in the last request, if only for its reply
    bool hasPaid = false;     // the player, in the running action, and in the end in the whole request

    std::optional<Form> formOf(const Path& path) const;  // none, and a complaint, if the schema has no such place
    const Json* find(const Path& path) const;
    const Json* read(const Path& path);  // for a rule: a refusal tells the client what it has read
    std::vector<Path> endedCountdowns() const;

    void set(const Path& path, Json value);
    void erase(const Path& path);
    void mention(const Path& path);
    void forgetAfterReply(const Path& path) { passing_.push_back(path); }

    void mark();      // where a request begins
    void rollBack();  // to there, with a word on what has led to the refusal

    /// All that was mentioned: single values as "u" where the client can find them, all else as "a".
    Json takeReply();
    void forgetMentions();

private:
    Json* make(const Path& path);
    void drop(const Path& path);
    void keepForRollBack(const Path& path);
    bool canUpdate(const Path& path) const;
    void sayUpdate(Json& reply, const Path& path) const;
    void sayReplacement(Json& reply, const Path& path) const;

    std::vector<Path> mentioned_, passing_;
    std::vector<Path> read_;                            // fields of sections
    std::size_t marked_ = 0;                            // of the mentioned
    using Field = std::pair<std::string, std::string>;  // of a section; without a name the whole section
    std::map<Field, std::optional<Json>> before_;  // those that have changed since the mark; none: it was not there
};

}  // namespace server
