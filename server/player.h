// What the game server knows about one player: his whole state, as his client has it.
#pragma once
#include "server/tree.h"

namespace server {

class Player {
public:
    Player() = default;
    explicit Player(Json state) : state_(std::move(state)) {}

    const Json& state() const { return state_; }
    void take(const Json& reply);  // the client merges it, and so do we

    /// Counts what the rewards of the reply (msgwin.items) bring, and adds the new numbers to the reply.
    void gain(Json& reply);
    /// False if he cannot pay; then nothing changes.
    bool pay(const Json& things, Json& reply);

private:
    double owned(const Json& thing) const;
    void count(const Json& thing, double change, Json& reply);

    Json state_;
};

}  // namespace server
