// Pages of the gallery: views with made-up data, each written as a picture.
#pragma once
#include "gameui/dialog.h"
#include "gameui/parts/part.h"
#include "sornmvc/process.h"

/// Whatever this puts on the stage of a new session, a second later.
inline void write(const std::string& file, const std::function<void()>& show) {
    Session session;
    session.event(show);
    for (int i = 0; i < 60; ++i) process().loop.step();
    process().shot(file, 750, 1336);
}

template <class Page> void write(const std::string& file) {
    write(file, [] { showPart<Page>("gallery.page"); });
}

void writeRewardPages(const std::string& folder);
void writePeoplePages(const std::string& folder);
