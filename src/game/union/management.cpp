// What leaders type: the union's details, its name and its password.
#include <algorithm>
#include "game/union/keys.h"
#include "gameui/colours.h"
#include "gameui/keys.h"
#include "gameui/parts/text_prompt.h"
#include "gameui/pictures.h"
#include "gameui/placing.h"
#include "sornmvc/format.h"

namespace game::union_ {
namespace {

// A password goes out as it stands in its box: only the done key filters it, and old ones may hold anything.

struct UnionConfirm : Dialog {
    // One password box serves two purposes: "dismiss" dissolves the union, and anything else hands
    // it over to heir. The heir counts only for the second; the menu that dismisses passes 0.
    UnionConfirm(const std::string& purpose, Id heir) : Dialog("union.unionConfirm") {
        const bool dismisses = purpose == "dismiss";
        // The handler copies dismisses and heir, because the constructor's arguments are gone by
        // the time the button is tapped.
        on("okEvent", [=, this] {
            if (dismisses) dismissUnion(find("password").text());
            else transWang(find("password").text(), heir);
        });
        // The ok handler sends the password but does not close the dialog. That is left to this
        // signal, to which the transfer and manage views in members.cpp listen as well.
        listen(proxy<UnionProxy>().closeTransView, [this] { close(); });
        if (!dismisses) return;
        // The password block stays hidden until the leader has said yes to the question, and
        // cancelling the question closes this dialog too.
        at("block").visible(false).at("headline").image(getTitleIconUrl(131));
        popup(lang("union.dissolve"), sureOrCancel(whileAlive([this] { at("block").visible(true); }),
                                                   whileAlive([this] { PanelUI::close(); })));
    }
};

struct PwdRestView : Dialog {
    PwdRestView() : Dialog("union.pwdReset") {
        on("okEvent", [this] {
            close();
            modifyPwd(at("password").text());
        });
    }
    void enterStage() override { PanelUI::enterStage(); }  // without the movement
};

// The 0 makes gold pay for the new name, not the card.
struct UnionRename : TextPrompt {
    UnionRename()
        : TextPrompt({.layout = "union.rename",
                      .done = [](const std::string& name, const auto&) { modifyUnionName(name, 0); }}) {}
};

/// An input has one line. So a long text is read on a label, and the input shows only while it is written in.
void setNoticeBox(const Node& box, const std::string& text) {
    const Scroll area = box.at("area").as<Scroll>();
    const Edit input = area.at("input").as<Edit>();
    const Node shown = area.at("showTxt");
    // Measured before anything grows. It is the least height of the box, and the one it goes back
    // to while somebody writes.
    const Size room = area.size();
    const auto grow = [=](float height) {  // the input covers the label, so that a tap anywhere begins to write
        area.contentSize({room.w, height});
        shown.place(room.w / 2, height);
        input.size({room.w, height}).place(room.w / 2, height / 2);
    };
    // The hint is the label's text from the layout. It has to be copied here, before the first
    // rest() may put the notice in its place.
    const auto rest = [=, hint = shown.text()] {
        const bool isEmpty = input.text().empty() || input.text() == " ";
        // Faded and not made invisible, since the input still has to take the tap that begins the
        // writing.
        input.opacity(0);
        shown.visible(true).text(isEmpty ? hint : input.text()).colour(isEmpty ? "grey" : "ink");
        // The label is measured after its text is set. In a room 100 high, a text of 240 makes the
        // area 240, and one of 60 leaves it at 100.
        grow(std::max(room.h, shown.size().h));
    };
    input.text(text);
    input.onEvent([=](Edit::Event event) {
        shown.visible(false);
        input.opacity(255);
        grow(room.h);
        if (event != Edit::Event::returned && event != Edit::Event::ended) return;
        // Filtered before rest(), so that the label shows the same text that saving will read.
        input.text(filterSpecChars(input.text()));
        rest();
    });
    rest();
}

// The boxes are filled once, here, while showFacts runs at every draw. If the boxes were filled
// there too, a reply would overwrite what the leader is typing.
struct UnionInfoModification : Dialog {
    UnionInfoModification() : Dialog("union.union8") {
        const auto& club = ownUnion();
        // The record keeps this text in its field quvel; saving sends it as weixin.
        at("weixin").text(club.quvel);
        at("qq").text(club.qq);
        setNoticeBox(at("notice"), club.notice);
        setNoticeBox(at("outmsg"), club.outmsg);
        on("renameEvent", unionRename);
        on("saveEvent", [this] {
            // The two long texts are read from their inputs and not from the labels, because the
            // label of an empty input shows the hint.
            saveUnionInfo({.qq = at("qq").text(),
                           .weixin = at("weixin").text(),
                           .outmsg = at("outmsg/area/input").text(),
                           .notice = at("notice/area/input").text()});
        });
        draws([this] { showFacts(); });
    }

    void showFacts() const {
        const auto& club = ownUnion();
        at("leader").text(lang("union.pos1") + "：" + leaderOf(club.members));
        at("level").text(lang("union.level", club.level));
        at("members").text(headCount(club.members.size(), club.level));
        at("fund").text(lang("union.cfz", club.fund));
        const Node name = at("name").text(club.name), button = at("renameBtn");
        // Placed last, since the button stands behind the name and the name's width depends on its
        // text.
        placeAfter(button, name, 16);
    }
};

}  // namespace

void addManagement(Package& package) {
    package.view<UnionConfirm>(unionConfirm);
    package.view<PwdRestView>(pwdRestView);
    package.view<UnionRename>(unionRename);
    package.view<UnionInfoModification>(unionInfoModification);
}

}  // namespace game::union_
