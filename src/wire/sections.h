// The sections of the state by name, made by the generator. Only the merge writes to them.
#pragma once
#include "wire/shape.h"

struct Section {
    std::string_view name;
    std::byte* (*record)();  // of this session
    const Shape& (*shape)();
    bool isAnswer = false;  // as of a field
};

std::span<const Section> sections();

/// A field or a record, by its place.
template <class T> T& as(std::byte* at) { return *reinterpret_cast<T*>(at); }
template <class T> const T& as(const std::byte* at) { return *reinterpret_cast<const T*>(at); }

// How it works

template <auto Reader> constexpr Section makeSection(std::string_view name, bool isAnswer = false) {
    using R = std::remove_cvref_t<decltype(Reader())>;
    return {name, [] { return reinterpret_cast<std::byte*>(const_cast<R*>(&Reader())); }, shapeOf<R>, isAnswer};
}
