/*
 * Passes calls with text arguments on to the session's commands and views. A view that nobody
 * registered is reported, in development builds with a tip, too.
 */
#include "sornmvc/keys.h"
#include "engine/log.h"

void command(Key key, const Texts& arguments) { session().commands.callWithTexts(key, arguments); }

void show(Key key, const Texts& arguments) {
    session().views.callWithTexts(key, arguments);
    tellUnknown(key);
}

void tellUnknown(Key view) {
    if (session().views.knows(view)) return;
    const std::string news = "nobody has registered " + std::string(view);
    engine::nag(news);
    if (isDev) tip(news);
}
