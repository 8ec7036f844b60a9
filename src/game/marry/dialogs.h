// The dialogs on the three roads to a wedding, and the wedding.
#pragma once
#include "game/marry/marry.h"
#include "gameui/parts/person_picker.h"

namespace game::marry {

struct MarrySelectView : Dialog {
    MarrySelectView();
};

/// Gold or an item, as much as the honour asks. Once that is 0, nobody is there to marry, and it closes. Its layout
/// holds "marry/prices".
class PayChoice : public Dialog {
protected:
    PayChoice(std::string_view layout, const std::function<Id()>& honor, std::function<void(Id way)> pay);
};

// The matchmaker

class MarryGetView : public Dialog {
public:
    MarryGetView();

private:
    void refill();

    List<PersonRow> candidates_{*this, "listView", "common/personRow", fillPerson};
};

struct MarrySelectTypeView : PayChoice {
    MarrySelectTypeView();
};

// Proposing

class MarryBringUpView : public PayChoice {
public:
    MarryBringUpView();

private:
    void setNamed(bool isNamed);
    void send(Id way) const;

    const Node other_ = at("Image_other"), addressee_ = other_.at("editMes");
    bool isNamed_ = true;  // to one player, not to anybody
};

// Answering

struct BringUpRequestView : PersonPicker {
    BringUpRequestView();
};

struct MySonListView : PersonPicker {
    MySonListView();
};

struct BringUpSelectTypeView : PayChoice {
    BringUpSelectTypeView();
};

/// A page for each wedding; a touch turns it.
class MarryEffectView : public PanelUI {
public:
    MarryEffectView();

private:
    void showPage();
    void walkIn() const;

    std::size_t page_ = 0;
};

}  // namespace game::marry
