// Texts that change by themselves, and end with their labels. Only `runMarquee` is in use: screens count down with
// parts/countdown.h.
#pragma once
#include "gameui/node.h"
#include "sornmvc/keys.h"

/// The time that is left until a second of the server's clock, in a text with one slot. A new one replaces the old.
void startCountTime(const Node& label, std::int64_t until, std::string_view key, std::function<void()> over = {});
void stopCountTime(const Node& label);

/// Two labels follow each other to the left for ever. The device keeps under the key where they are in the list.
void runMarquee(const Node& first, const Node& second, Texts entries, std::string_view key);
