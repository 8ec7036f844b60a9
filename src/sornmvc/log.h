// What the client says to its developers.
#pragma once
#include <source_location>
#include <string>
#include <vector>

/// A development build: it has a console, prints traces and shows a tip for an unknown view. The start-up says so.
inline bool isDev = false;
inline bool isPrinting = true;  // the gateway's settings may silence the client

void sornPrint(const std::string& line);

/// A complaint names the place, the value and what happens instead. Whoever complains goes on with something that
/// works. In tests an unexpected one is a failure.
void sornWarn(const std::string& text, std::source_location caller = std::source_location::current());
void sornError(const std::string& text, std::source_location caller = std::source_location::current());
void sornAssert(bool condition, const std::string& text, std::source_location caller = std::source_location::current());

/// Prints a numbered line for each value, in development builds only.
template <class... A> void trace(const A&... values);

// How it works

void traceTexts(const std::vector<std::string>& values);
