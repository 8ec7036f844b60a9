#include "sornmvc/keys.h"

void command(Key key, const Texts& arguments) { session().commands.callWithTexts(key, arguments); }

void show(Key key, const Texts& arguments) {
    session().views.callWithTexts(key, arguments);
    if (isDev) tellUnknown(key);
}

void tellUnknown(Key view) {
    if (!session().views.knows(view)) tip("nobody has registered " + std::string(view));
}
