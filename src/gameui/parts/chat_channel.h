// The lines of one channel of the chat, as one player sees them. It is a member of a proxy.
#pragma once
#include <map>
#include "sc/common.h"
#include "sornmvc/keys.h"

using ChatLine = wire::ChatMsgInfo;

class ChatChannel {
public:
    /// A muted player sees his own lines as echoes; not in the union's channel.
    explicit ChatChannel(bool echoes = true) : keepsEchoes_(echoes) {}
    Signal<> changed;             // after each of the four below
    Signal<std::string> refused;  // this has not been said

    /// All that the server has sent. It keeps the last few hundred, and the older ones that the player has pulled for.
    void load(std::vector<ChatLine> lines);
    void echo(ChatLine line);          // it stays behind the line that is now the newest
    void block(std::vector<Id> uids);  // hides their lines, and shows those of all others again
    void keepLast(std::size_t count);  // the older ones come back with the next load

    void expectOlder() { isPulled_ = true; }  // the player has pulled for them
    const std::vector<ChatLine>& shown() const { return shown_; }
    const ChatLine* newest() const { return shown_.empty() ? nullptr : &shown_.back(); }
    Id oldest() const;                          // of the server's lines; above 1: there are older ones
    std::size_t most() const { return most_; }  // for `keepLatest`: so many lines have to stay in the state

private:
    void filter();

    bool keepsEchoes_, isPulled_ = false;
    std::size_t most_ = 300;
    std::vector<ChatLine> all_{}, shown_{};
    std::map<Id, std::vector<ChatLine>> echoes_{};  // by the line that they follow; 0: before all
    std::vector<Id> blocked_{};
};

ChatLine ownLine(const std::string& text);  // said by the player at this moment: `channel.echo(ownLine(text))`
/// Asks the server to say it. A muted player hears only himself.
void sendLine(ChatChannel& channel, const std::string& action, const std::string& text);
