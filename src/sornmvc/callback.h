// What lies beneath commands, views, events, signals and bindings. A std::function in each of them would be the same
// to use, but costs the compiler ten times as much, in every source of every feature.
#pragma once
#include <memory>
#include <type_traits>
#include <utility>

/// What a handler may return. Whatever else it returns means nothing.
enum class Flow { on, stop };

/// The addresses of the arguments of a call. Caller and callback have agreed on their types.
using Addresses = const void* const*;

/// Anything that can be called with an A…: `Callback::of<Id>([](Id id) { … })`. Its copies share it.
class Callback {
public:
    template <class... A, class F> static Callback of(F call);
    Flow operator()(Addresses arguments) const { return run_(call_.get(), arguments); }

    Callback(const Callback&);
    Callback& operator=(const Callback&);
    ~Callback();

private:
    using Run = Flow (*)(void* call, Addresses arguments);
    Callback(void* call, Run run, void (*drop)(void* call));

    std::shared_ptr<void> call_;
    Run run_;
};

// How it works

template <class... A, class F, std::size_t... Place>
decltype(auto) callAt(F&& call, [[maybe_unused]] Addresses arguments, std::index_sequence<Place...>) {
    return call(*static_cast<const A*>(arguments[Place])...);
}

template <class... A, class F> Callback Callback::of(F call) {
    const auto run = [](void* kept, Addresses arguments) {
        F& call = *static_cast<F*>(kept);
        constexpr std::index_sequence_for<A...> places;
        if constexpr (std::is_same_v<decltype(callAt<A...>(call, arguments, places)), Flow>)
            return callAt<A...>(call, arguments, places);
        else return static_cast<void>(callAt<A...>(call, arguments, places)), Flow::on;
    };
    return {new F(std::move(call)), run, [](void* kept) { delete static_cast<F*>(kept); }};
}
