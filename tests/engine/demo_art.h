// The demo paints its own pictures.
#pragma once
#include <string>

void paintArt(const std::string& folder);
