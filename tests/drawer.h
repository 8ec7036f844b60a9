// Where a phone keeps its secrets. It may outlast the game, as there.
#pragma once
#include <map>
#include "engine/secrets.h"

struct Drawer : engine::Vault {
    using Content = std::map<std::string, std::string>;
    explicit Drawer(std::shared_ptr<Content> content = std::make_shared<Content>()) : content(std::move(content)) {}

    std::optional<std::string> read(const std::string& key) override {
        return answers ? std::optional(isLocked ? "" : (*content)[key]) : std::nullopt;
    }
    bool write(const std::string& key, const std::string& value) override {
        if (isOpen) isLocked = false;  // the player is asked
        if (answers && isOpen) (*content)[key] = value;
        return answers && isOpen;
    }

    const std::shared_ptr<Content> content;
    bool answers = true, isOpen = true;  // else it takes nothing
    bool isLocked = false;               // and seems to be empty
};
