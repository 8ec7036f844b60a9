// For tests of the screen parts: one view on the stage, and a record of what its callbacks were told.
#pragma once
#include "client.h"
#include "gameui/parts/part.h"
#include "sornmvc/popup.h"

struct Shown : testing::Test {
    Shown() {
        client.package.command(tip, [this](const std::string& text) { note("tip", text); });
    }

    /// In place of the one before.
    template <class V, class... A> V& show(const A&... arguments) {
        session().event([&] {
            session().hide(key);
            showPart<V>(key, arguments...);
        });
        client.wait(0.5);
        return static_cast<V&>(*std::ranges::find(session().shown(), key.text, &Session::Shown::key)->view);
    }
    Screen& showLayout(const char* layout) { return show<Screen>(layout); }

    /// As after a reply that has changed the state.
    static void redraw() { proxy<Bindings>().noteChange(); }

    template <class... A> void note(const std::string& what, const A&... values) {
        notes_ += (notes_.empty() ? "" : ", ") + (what + ... + (" " + toText(values)));
    }
    std::string notes() { return std::exchange(notes_, {}); }  // since the last call

    static constexpr Key key{"test.Shown"};
    Client client;

private:
    std::string notes_;
};
