// What the sources of the gallery share.
#pragma once
#include "gameui/dialog.h"
#include "sornmvc/process.h"

/// A picture of the view, a second after it has opened.
template <class Page> void write(const std::string& file) {
    constexpr View<> view{"gallery.page"};
    Session session;
    Package().view<Page>(view);
    session.event([&] { view.show(); });
    for (int i = 0; i < 60; ++i) process().loop.step();
    process().shot(file, 750, 1336);
}

void writePeoplePages(const std::string& folder);
