// Skins: other looks for servants and wives. The two kinds number theirs apart, so a skin is a kind and an id.
#pragma once
#include <optional>
#include "gameui/dialog.h"
#include "sc/family.h"

namespace game::dress {

inline constexpr Id servantSkin = 1, wifeSkin = 2;  // the kinds

inline constexpr Command<> showDressView{"game.dress.DressCommand.showDressView"};  // the gallery of all skins
inline constexpr Command<Id> showWifeDressView{"game.dress.DressCommand.showWifeDressView"};  // those of one wife

// Somebody has got a new outfit, and says so.
inline constexpr Command<Id> heroDressGetSuccSound{"game.dress.DressCommand.heroDressGetSuccSound"};
inline constexpr Command<Id> wifeDressGetSuccSound{"game.dress.DressCommand.wifeDressGetSuccSound"};

/// What the tables of both kinds say of a skin. With the id 0 it is the classic look of its owner.
struct Skin {
    Id kind = servantSkin, id = 0, owner = 0;
    Id itemid = 0, step = 0;  // the item that grants it; its grade, from 1 to 4
    std::string name{}, intro{}, message{};
    std::vector<wire::ItemInfo> consume{};  // the price of its moving form
    bool dynamic = false;

    std::string ownerName() const;
    std::string picture() const;  // the full figure, standing still
};

std::vector<Skin> getDresses(Id kind);  // in the order of the table
std::vector<Skin> getDressesOf(Id kind, Id owner);
std::optional<Skin> getDressByDid(Id kind, Id id);
Skin getClassicSkinVO(Id kind, Id owner);
Id getZZskill(Id skill);  // the level at which a skin grants this aptitude skill; 0 if none does

// What the player has
Id getWorn(Id kind, Id owner);  // 0: the classic look, or a skin that the tables lack
std::vector<wire::SkinInfo> getOwned(Id kind, std::optional<Id> owner = {});  // of one, or of everybody
std::optional<wire::SkinInfo> getDressListById(Id kind, Id id);

/// The looks of a servant or a wife in a strip, with the buttons for the one in its middle: the layout common/wardrobe.
class Wardrobe : public Owner {
public:
    struct Spec {
        Id kind = servantSkin, owner = 0;
        Node place{};
        std::string_view strip{}, plate{};             // the names that the layout has given them
        std::function<void(const Skin& look)> show{};  // on the figure of the screen
    };
    Wardrobe(PanelUI& view, Spec spec);
    void toWorn() const;
    void refill() const;
    const Skin& shown() const { return looks_[current_]; }

private:
    std::size_t worn() const;
    void scrollTo(std::size_t look) const;
    void follow();  // the strip has moved
    void use() const;

    const Spec spec_;
    const engine::List strip_;
    std::vector<Skin> looks_{};
    std::vector<Node> cards_{};
    std::size_t current_ = 0;
};

inline constexpr Command<Skin> showFullScreenPreView{"game.dress.DressCommand.showFullScreenPreView"};
Skin getWornLook(Id kind, Id owner);  // the skin or the classic look

struct DressProxy : Proxy {
    Signal<> updateSkin;  // the owned or worn skins of either kind are new
};

void init(Package& package);

}  // namespace game::dress
