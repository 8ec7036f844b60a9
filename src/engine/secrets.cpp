#include "engine/secrets.h"
#include <optional>
#include "engine/log.h"
#if __has_include(<libsecret/secret.h>)
#include <libsecret/secret.h>
#endif

namespace engine {

// The service; none of these has a value when it does not answer.
static std::optional<std::string> lookUp(const std::string& owner, const std::string& key);
static bool keep(const std::string& owner, const std::string& key, const std::string& value);

Secrets::Secrets(std::string owner) : owner_(std::move(owner)) {
    if (owner_.empty()) return;
    lasting_ = lookUp(owner_, "").has_value();
    if (!lasting_) log("no secret service: passwords are forgotten when the game ends");
}

std::string Secrets::text(std::string_view key) const {
    if (lasting_) return lookUp(owner_, std::string(key)).value_or("");
    const auto found = memory_.find(key);
    return found == memory_.end() ? "" : found->second;
}

void Secrets::set(std::string_view key, const std::string& value) {
    if (!lasting_) memory_[std::string(key)] = value;
    else if (!keep(owner_, std::string(key), value)) log("the secret service does not keep " + std::string(key));
}

#if __has_include(<libsecret/secret.h>)

static const SecretSchema* schema() {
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

static std::optional<std::string> lookUp(const std::string& owner, const std::string& key) {
    GError* error = nullptr;
    char* const found =
        secret_password_lookup_sync(schema(), nullptr, &error, "owner", owner.c_str(), "key", key.c_str(), nullptr);
    if (!settle(error)) return std::nullopt;
    std::string value(found ? found : "");
    secret_password_free(found);
    return value;
}

static bool keep(const std::string& owner, const std::string& key, const std::string& value) {
    GError* error = nullptr;
    secret_password_store_sync(schema(), SECRET_COLLECTION_DEFAULT, owner.c_str(), value.c_str(), nullptr, &error,
                               "owner", owner.c_str(), "key", key.c_str(), nullptr);
    return settle(error);
}

#else

static std::optional<std::string> lookUp(const std::string&, const std::string&) { return std::nullopt; }
static bool keep(const std::string&, const std::string&, const std::string&) { return false; }

#endif

}  // namespace engine
