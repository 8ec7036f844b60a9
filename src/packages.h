// All packages of the client, in the order in which they start.
#pragma once
#include <span>
#include "start/startup.h"

std::span<const PackageEntry> allPackages();
