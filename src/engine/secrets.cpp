/*
 * Texts are kept under keys in a vault or, while there is none, in a map that ends with the
 * object. The constructor asks for the desktop's secret service, which exists only in builds that
 * find libsecret's header; keepIn can put another vault in its place. Once a vault is set, text
 * and set go to it alone and the map is no longer looked at.
 */
#include "engine/secrets.h"
#include <stdexcept>
#include "engine/log.h"
#if __has_include(<libsecret/secret.h>)
#include <libsecret/secret.h>
#endif

namespace engine {

static std::unique_ptr<Vault> secretService(const std::string& owner);  // none where the build knows none

Secrets::Secrets(const std::string& owner) {
    if (owner.empty()) return;
    keepIn(secretService(owner));
    if (!lasting()) log("no secret service: passwords are forgotten when the game ends");
}

void Secrets::keepIn(std::unique_ptr<Vault> vault) {
    // The read is a probe: only whether an answer comes counts, not what it says. A vault that
    // gives none is dropped, and the one before it, if any, stays.
    if (vault && vault->read("")) vault_ = std::move(vault);
}

std::string Secrets::text(std::string_view key) const {
    if (vault_) {
        auto kept = vault_->read(std::string(key));
        if (!kept) throw std::runtime_error("the secret service is silent");
        return *std::move(kept);
    }
    const auto found = memory_.find(key);
    return found == memory_.end() ? "" : found->second;
}

void Secrets::set(std::string_view key, const std::string& value) {
    if (!vault_) memory_[std::string(key)] = value;
    else if (!vault_->write(std::string(key), value)) log("the secret service does not keep " + std::string(key));
}

#if __has_include(<libsecret/secret.h>)

static const SecretSchema* schema() {
    // Built once, at the first call, and static because callers get its address. The braces zero
    // the rest of the struct, and libsecret takes the first attribute without a name as the end of
    // the list.
    static const SecretSchema schema = [] {
        SecretSchema made{};
        made.name = "velk.account";
        made.attributes[0] = {"owner", SECRET_SCHEMA_ATTRIBUTE_STRING};
        made.attributes[1] = {"key", SECRET_SCHEMA_ATTRIBUTE_STRING};
        return made;
    }();
    return &schema;
}

/// True when the service has done what it was asked for.
static bool settle(GError* error) {
    if (error) g_error_free(error);
    return error == nullptr;
}

namespace {

struct SecretService : Vault {
    explicit SecretService(std::string name) : owner(std::move(name)) {}

    std::optional<std::string> read(const std::string& key) override {
        GError* error = nullptr;
        // Null comes back for a failure as well as for a key that is not there, so only the error
        // tells them apart. The last nullptr ends the attribute pairs.
        char* const found =
            secret_password_lookup_sync(schema(), nullptr, &error, "owner", owner.c_str(), "key", key.c_str(), nullptr);
        if (!settle(error)) return std::nullopt;
        std::string value(found ? found : "");
        secret_password_free(found);
        return value;
    }

    bool write(const std::string& key, const std::string& value) override {
        GError* error = nullptr;
        // The owner is also the label that a keyring program shows. An item with the same two
        // attributes is replaced, so each key has one value per owner.
        secret_password_store_sync(schema(), SECRET_COLLECTION_DEFAULT, owner.c_str(), value.c_str(), nullptr, &error,
                                   "owner", owner.c_str(), "key", key.c_str(), nullptr);
        return settle(error);
    }

    const std::string owner;
};

}  // namespace

static std::unique_ptr<Vault> secretService(const std::string& owner) { return std::make_unique<SecretService>(owner); }

#else

static std::unique_ptr<Vault> secretService(const std::string&) { return nullptr; }

#endif

}  // namespace engine
