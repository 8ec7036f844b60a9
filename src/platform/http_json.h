// Documents of other servers. These requests show no sign of waiting and are never repeated.
#pragma once
#include <functional>
#include <optional>
#include "wire/json.h"

/// `success` gets nothing when the answer is no JSON. Without any answer `error` is called.
using JsonCall = std::function<void(const std::optional<Json>& reply)>;
void httpGetJson(const std::string& address, JsonCall success, std::function<void()> error = nullptr);
void httpPostJson(const std::string& address, const std::string& body, JsonCall success,
                  std::function<void()> error = nullptr);
