// For the build's generators.
#pragma once
#include <filesystem>
#include <fstream>
#include <sstream>

/// Leaves an unchanged file alone, so that only what a change concerns is compiled again.
inline void writeMade(const std::filesystem::path& path, const std::string& text) {
    std::ostringstream old;
    old << std::ifstream(path).rdbuf();
    if (old.str() != text) std::ofstream(path) << text;
}
