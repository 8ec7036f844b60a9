// Draws the overlay. It stands on the top layer of the stage as long as the session lasts.
#pragma once
#include <deque>
#include "game/popups/popups.h"
#include "gameui/node.h"

namespace game::popups {

/// The question before an item is spent.
struct ThingSure {
    Thing thing;
    std::string text;
    Id count;
    std::function<void()> action;
};

/// What the overlay is asked beside the framework's popups.
struct GamePopupProxy : Proxy {
    Signal<double> showKa;
    Signal<std::string, Buttons> showUrgent, showLeaving;
    Signal<wire::FuLiWin> showMiracle;
    Signal<ThingSure> upThingPopup, upBlackThingPopup, newUpThingPopup;  // plain, dark and light

    bool isLeaving = false;    // the player is being asked
    bool isLoginOver = false;  // he has been told
};

class PopupView : public Mediator {
public:
    PopupView();
    ~PopupView() override { all_.remove(); }

private:
    Node layer() const;
    Node addFloating(Point place) const;
    bool isAsking() const;
    void makeWay() const;
    Node openWindow(const Node& layer, std::string_view layout) const;
    void upTip(const std::string& message) const;
    void upPopup(const Node& layer, const std::string& message, const Buttons& buttons) const;
    void upNewPopup(const std::string& message, const Buttons& buttons) const;
    enum Form { plain, dark, light };
    void upThingPopup(const ThingSure& question, Form which) const;
    void upWaiting(bool on) const;
    void showKa(double seconds) const;

    // Rewards and miracles, each in its queue
    void floatNext();
    void rise(const Award& award) const;
    void miracleNext();

    const Node all_;
    const Node popups_ = layer(), tips_ = layer(), waiting_ = layer(), ka_ = layer(), urgent_ = layer(),
               leaving_ = layer(),
               miracles_ = layer();  // from the back to the front
    std::deque<Award> awards_{};
    bool isPlaying_ = false;  // a reward has just begun to rise
    std::deque<Id> miracleIds_{};
};

}  // namespace game::popups
