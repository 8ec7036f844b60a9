// How far a long load has come. Whoever wants to show it brings the view.
#pragma once
#include "sornmvc/package.h"

inline constexpr Command<double, std::string, std::string> loading{"loading"};  // percent, what is loaded, a message
inline constexpr View<> loadingView{"sornmvc.loading.LoadingView"};

struct LoadingProxy : Proxy {
    Signal<> upProgress;
    double progress = 0;
    std::string key, message;
};

inline void initLoading(Package& package) {
    package.command(loading, [](double progress, const std::string& key, const std::string& message) {
        if (session().views.knows(loadingView.key)) loadingView.show();
        auto& state = proxy<LoadingProxy>();
        state.progress = progress;
        state.key = key;
        state.message = message;
        state.upProgress();
    });
}
