#include "game/sys/sys.h"
#include <optional>
#include <utility>
#include "cs/guide.h"
#include "game/player/player.h"
#include "gameui/keys.h"
#include "platform/platform.h"
#include "sc/player.h"
#include "sc/system.h"
#include "sornmvc/bindings.h"
#include "sornmvc/popup.h"
#include "sornmvc/timers.h"
#include "start/http_net.h"
#include "start/scramble.h"

namespace game::sys {

/// The group of servers where a player is at home; none before the servers have said so.
static std::optional<Id> groupOf(Id uid) {
    std::optional<Id> group;
    for (const auto& server : sc::system().server_info)
        if (server.id == player::PlayerProxy::getArea(uid)) group = server.he;  // of two records the later counts
    return group;
}

bool SysProxy::isSameArea(Id uid) const { return groupOf(sc::user().user.uid) == groupOf(uid); }

// ---- a line that breaks

namespace {
struct Lost : Proxy {
    Lost() {
        proxy<Bindings>().onChange(*this, [this] { hasGoneOn = true; });
    }

    std::vector<HttpNet::Question> questions{};  // that one popup asks about
    bool isCatchingUp = false;
    bool hasGoneOn = false;  // since the quiet question was asked, whose answer is then old
};
}  // namespace

/// The server may have done what the player has given up, and the answer to a login brings all of him. Nobody waits for
/// it, so a lost one bothers nobody. It is the largest answer of all: while he keeps overtaking it, the pauses grow.
static void catchUp(int pause = 5000) {
    const cs::Action login = cs::guide::login{.ug = getOnlyKey(), .platform = platform().platformType};
    proxy<Lost>().hasGoneOn = false;
    const auto receive = [pause](const std::string& reply) {
        const int next = proxy<Lost>().hasGoneOn ? 2 * pause : pause;
        if (reply.empty() || next > pause) return delayCall([next] { catchUp(next); }, pause);
        proxy<Lost>().isCatchingUp = false;
        newCS().moni(reply);
        cs::Request::again();
    };
    const std::string body = cs::Value(cs::Fields{{"guide", cs::Fields{{"login", login.fields}}}}).json;
    proxy<HttpNet>().playQuietly(body, receive);
}

static void giveUp(const HttpNet::Question& lost) {
    lost.answer(HttpNet::givenUp);
    const bool hasEntered = sc::user().user.uid != 0;  // a clock's question, too, has news that nobody asks for again
    if (hasEntered && !std::exchange(proxy<Lost>().isCatchingUp, true)) catchUp();
}

/// Once for all that gets lost until he answers. Who has tried twice may also go on without it, as if the server had
/// refused.
static void askToReconnect(const HttpNet::Question& question) {
    proxy<Lost>().questions.push_back(question);
    if (proxy<PopupProxy>().reconnects++ > 0) return;
    const auto forAll = [](const auto& call) {
        return [call] {
            proxy<PopupProxy>().reconnects = 0;
            for (const auto& lost : std::exchange(proxy<Lost>().questions, {})) call(lost);
        };
    };
    const auto again = forAll([](const auto& lost) { proxy<HttpNet>().load(lost); });
    const bool isHopeless = question.failures > 1;
    urgentPopup(lang("common.reconnect"),
                isHopeless ? sureOrCancel(again, forAll(giveUp)) : Buttons{{lang("common.sure"), again}});
}

void init(Package& package) {
    package.bind(sc::system().randname.name, [](const auto& name) { proxy<SysProxy>().upName(name); });
    package.bind(sc::system().server_info, [](const auto&) { proxy<Bindings>().noteChange(); });
    auto& net = proxy<HttpNet>();
    net.listen(net.fail, askToReconnect);
}

}  // namespace game::sys
