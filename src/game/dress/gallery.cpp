// All skins of the game: who is first with each, which the player owns, and the ranking of one.
#include "conf/conf.h"
#include "conf/dress.h"
#include "game/dress/dress_views.h"
#include "game/servant/servant.h"
#include "gameui/dress.h"
#include "gameui/list.h"
#include "gameui/parts/rank_list.h"
#include "gameui/rankings.h"
#include "gameui/rich_text.h"
#include "gameui/tabs.h"
#include "sc/player.h"
#include "sc/skins.h"
#include "sornmvc/numbers.h"

namespace game::dress {
namespace {

// Both lists draw their cells through this, but isHad differs: fillHeld passes whether anybody is
// first with the skin, fillOwned whether the player owns it. A skin that is had gets a gold
// caption and full colour, another a white caption and grey parts.
void fillCell(const Node& box, const Skin& skin, bool isHad) {
    setSkinQuality(box.at("quality"), skin.step);
    showPortrait(box.at("rolePanel/role"), skin);
    box.at("lbDressName")
        .text(skin.name + "  " + skin.ownerName())
        .as<Label>()
        .colour(isHad ? Colour{243, 210, 114} : Colour{255, 255, 255});
    // grey() is called in both cases, so a box that was grey for one skin gets its colour back
    // when it is filled with a skin that is had.
    for (const auto* part : {"img_dressBg", "rolePanel", "m"}) box.at(part).grey(!isHad);
}

// A cell of the public gallery. Having a holder is what makes a skin count as had here, and the
// label then reads like name(12区).
void fillHeld(const Node& box, const Skin& skin) {
    const auto holder = getFirstRank(skin);
    fillCell(box, skin, holder.has_value());
    box.at("lbDressOwner").text(holder ? holder->name + "(" + holder->server + ")" : lang("dress.no_one_get"));
}

// A cell of the player's own list. The owner label is hidden, and the name moves halfway down or
// up to where that label stands. The start is taken from the layout and not from the current
// place, so filling a box again does not move the name further: from 60 and 30 it is 45 each time.
void fillOwned(const Node& box, const Skin& skin) {
    fillCell(box, skin, getDressListById(skin.kind, skin.id).has_value());
    const Node owner = box.at("lbDressOwner").visible(false), name = box.at("lbDressName");
    name.place(name.place().x, (name.laidOut().place.y + owner.place().y) / 2);
    box.at("m").visible(skin.dynamic);
    box.at("img_dressBg").touchable(false);
}

// The tab numbers double as kinds: the first button added is tab 1, servantSkin, the second is tab
// 2, wifeSkin. Adding the buttons in another order would show the wrong table. One list serves
// both kinds and is filled anew at each cut.
class DressView : public Screen {
public:
    DressView() : Screen("dress.dressView") {
        on("myDress", showDressOwnView);
        on("checkBoxEvent", [](const ControlEvent& event) { switchDressEffects(event.checked); });
        // A tick means that the effects are off, so the box starts ticked when they are off
        // already.
        at("checkBox").as<CheckBox>().checked(areDressEffectsOff());
        skins_.on("pickEvent", [](const Skin& skin) { showDetailView(skin.kind, skin.id); });
        tabs_.addBtn(at("gBack/btnServant"));
        tabs_.addBtn(at("gBack/btnWife"));
        // The handler has to be there before the first cut() below, which is what fills the list
        // on opening. Going to row 0 drops the scroll position left from the other kind.
        tabs_.onCut([this](int kind) {
            skins_.show(getDresses(kind));
            skins_.toRow(0);
        });
        tabs_.cut(servantSkin);
    }

private:
    List<Skin> skins_{*this, "scroll", "dress/dressItem", fillHeld};
    TabFM tabs_{};
};

// Attributes are numbered by their position in dressAddEp(), starting at 1, so the order of that
// list matters. A line break follows the second and spaces follow the others, which puts four
// values in two rows of two.
std::string gainsOfServants() {
    std::string text;
    for (Id attribute = 0; const auto added : proxy<servant::ServantProxy>().dressAddEp()) {
        text += "#D" + servant::attributeName(++attribute) + "#E+" + toText(added);
        text += attribute == 2 ? "\n" : "      ";
    }
    return text;
}

// Love counts once per num of an owned skin: num 3 with love 200 adds 600. A negative num is taken
// as 0, so it cannot lower the sum.
std::string gainsOfWives() {
    std::int64_t love = 0;
    for (const auto& skin : getOwned(wifeSkin))
        love += product(std::max<std::int64_t>(0, skin.num), conf().wifeDress[skin.id].love);
    return "#D" + lang("rank.love") + "#E+" + toText(love);
}

// Each draw fills both boxes, the hidden one too, so changing the tab only switches what is
// visible and needs no data.
class DressOwnView : public Dialog {
public:
    DressOwnView() : Dialog("dress.dressOwnView") {
        tabs_.addBtn(at("btnServant"), at("box1"));
        tabs_.addBtn(at("btnWife"), at("box2"));
        tabs_.cut(servantSkin);
        draws([this] {
            show(servantSkin, servants_, gainsOfServants());
            show(wifeSkin, wives_, gainsOfWives());
        });
    }

private:
    // The node name is built from the kind, box1 or box2, so the values of servantSkin and
    // wifeSkin are tied to the layout. The list must be shown before the counter is written,
    // because the total is read back from it: 3 owned out of 20 gives 3/20.
    void show(Id kind, List<Skin>& list, const std::string& gains) const {
        const Node box = at("box" + toText(kind));
        list.show(getDresses(kind));
        createRichText(box.at("cnt_node"),
                       formatRichText("#G" + toText(getOwned(kind).size()) + "#D/" + toText(list.data().size())));
        createRichText(box.at("e_node"), formatRichText(gains));
    }

    List<Skin> servants_{*this, "box1/scrollView", "dress/dressItem", fillOwned};
    List<Skin> wives_{*this, "box2/scrollView", "dress/dressItem", fillOwned};
    TabFM tabs_{};
};

// rows and own are functions that read sc::skin() when they are called, while the skin is looked
// up once, here. The id only serves to find the owner's name. Nothing filters the entries by it,
// so the ranking of this very skin must have been loaded before.
RankTab rankingOf(Id kind, Id id) {
    const bool isServant = kind == servantSkin;
    const auto rows = [isServant, skin = getDressByDid(kind, id)] {
        std::vector<RankRow> rows;
        for (const auto& entry : isServant ? sc::skin().heroList : sc::skin().wifeList)
            rows.push_back({.place = entry.scorerank,
                            .uid = entry.uid,
                            .name = entry.name,
                            .value = toText(entry.score),
                            .server = serverOf(entry.uid),
                            .extra = skin ? skin->ownerName() : ""});
        return rows;
    };
    // The name of the skin's owner goes on a second line under the server; for an id that the
    // table lacks, the server stands alone.
    const auto own = [skin = getDressByDid(kind, id)] {
        const auto& mine = sc::skin().myScore;
        const std::string server = serverOf(sc::user().user.uid);
        return OwnLine{mine.myName, placeOrUnranked(mine.myScorerank), toText(mine.myScore),
                       skin ? server + "\n" + skin->ownerName() : server};
    };
    return {.list = {.rows = rows},
            .own = own,
            .heads = {lang("activity.usertitle"), lang(isServant ? "dress.dressTypeTitle1" : "dress.dressTypeTitle2"),
                      lang(isServant ? "dress.total_attr" : "rank.love")}};
}

struct DressRankView : RankScreen<Screen> {
    DressRankView(Id kind, Id id) : RankScreen({.layout = "dress.dressRankView", .tabs = {rankingOf(kind, id)}}) {}
};

}  // namespace

void initGallery(Package& package) {
    package.view<DressView>(dressView);
    package.view<DressOwnView>(dressOwnView, showDressOwnView);
    package.view<DressRankView>(dressRankView);
}

}  // namespace game::dress
