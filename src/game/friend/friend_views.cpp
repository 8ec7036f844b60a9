/*
 * Shows the relatives and the blocked players in two tabs, and the list of callers in a dialog.
 * Rows are filled from the proxy's sorted copy, and their buttons hand a uid to commands, so no
 * row keeps state of its own. A visit goes out as a request; its reply redraws the rows and then
 * lets a gain rise over each relative visited. Callbacks that wait for a reply are wrapped in
 * whileAlive(), since the player may have closed the screen by then.
 */
#include "game/friend/friend_views.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/player.h"
#include "engine/action.h"
#include "game/chat/chat.h"
#include "game/help/help.h"
#include "game/rank/rank.h"
#include "game/xingQin/xingQin.h"
#include "gameui/colours.h"
#include "gameui/effects.h"
#include "gameui/names.h"
#include "gameui/pictures.h"
#include "gameui/placing.h"
#include "gameui/portraits.h"
#include "gameui/rich_text.h"
#include "gameui/switches.h"
#include "sc/player.h"
#include "sornmvc/format.h"
#include "sornmvc/latest.h"
#include "sornmvc/process.h"

namespace game::friend_ {

static bool hasChildVisits() { return isSwitchedOn("isXingQin"); }

// Serves both kinds of rows, as relatives and blocked players share the fields `name`, `level` and
// `vip`.
template <class Player> static void showWho(const Node& box, const Player& player) {
    box.at("Text_3").text(player.name);
    box.at("level/t").text(officeOf(player.level).name);
    // The picture is set even when it stays hidden, so a negative level is raised to 0 to give a
    // usable path.
    box.at("vip").visible(player.vip > 0).image(getVipIconUrl(std::max<Id>(0, player.vip)));
}

static void fillBlocked(const Node& box, const wire::FuserData& player) {
    showWho(box, player);
    addHeadImg(box.at("imgHeadBg"), figureOf(player)).grey(true);
    box.at("txt1").text(lang("rank.zhsl", parseNum(player.shili)));
}

FriendView::FriendView(Id tab)
    : Screen("friends.friendMain"),
      relatives_(*this, "list1/rows", "friends/relativesItem",
                 [this](const Node& box, const Relative& relative) { fillRelative(box, relative); }),
      blocked_(*this, "list2/rows", "friends/blacklistItem", fillBlocked) {
    on("ruleEvt", [] { help::showHelp("friends"); });
    on("baiFangEvt", [this] { visitAll(); });
    on("applyEvt", showApplyView);
    on("sousuoEvt", showSearchView);
    on("recall", xingQin::showRecallListView);
    relatives_.on("cardEvent", [](const Relative& one) { rank::showRoleView(one.uid, rank::Card::withFeast); });
    relatives_.on("chatEvent", [](const Relative& one) { getPchatList(one.uid); });
    // With child visits the button leads to a dialog first, which gets the visit as a callback.
    // The uid is copied into it, because `one` is only a reference to a row's data and the rows
    // may change meanwhile.
    relatives_.on("visitEvent", [this](const Relative& one) {
        if (!hasChildVisits()) return visit(one.uid);
        xingQin::showHudongView({one.uid, one.num2, whileAlive([this, uid = one.uid] { visit(uid); })});
    });
    blocked_.on("removeEvent", [](const wire::FuserData& player) { chat::delBlackListUid(player.id); });

    tabs_.addBtn(at("tab1"), at("list1"));
    tabs_.addBtn(at("tab2"), at("list2"));
    // Must be registered before the first cut() below, or neither box would be set for the opening
    // tab.
    tabs_.onCut([this](int current) {
        at("box1").visible(current == relativesTab);
        at("box2").visible(current == blacklistTab);
    });
    // Every number but that of the blacklist opens the relatives, so 0 or 7 is harmless.
    tabs_.cut(tab == blacklistTab ? blacklistTab : relativesTab);
    draws([this] {
        at("box1/btn_recall").visible(hasChildVisits());
        refill();
        offerOneKey();
    });
    if (hasChildVisits()) xingQin::sendXQlist();
}

// Both notes about empty lists read the rows just shown, so they have to come after show().
void FriendView::refill() {
    relatives_.show(proxy_.mergeRelativeList());
    blocked_.show(latest(sc::chat().blacklist, &wire::FuserData::id));
    at("box1/p1Empty").visible(relatives_.data().empty());
    at("box2/empty").visible(blocked_.data().empty());
}

// Sets every part anew, hidden ones too, since a box may still show what an earlier filling or a
// visit left in it.
void FriendView::fillRelative(const Node& box, const Relative& relative) const {
    showWho(box, relative);
    if (relative.tip > 0) addLightHeadImg(box.at("imgHeadBg"), figureOf(relative));
    else addHeadImg(box.at("imgHeadBg"), figureOf(relative));
    box.at("txt1").text(lang("friends.relative.Goodwill") + "：" + toText(relative.num));
    box.at("txt2").text(lang("friends.relative.childHave") + "：" + toText(relative.num2));
    // Ends a gain that is still rising. floatGains() therefore has to refill first and show its
    // gains afterwards.
    box.at("numPlusTxt").stopActions().visible(false);

    const Node talk = box.at("chat").visible(isSwitchedOn("pchat")), button = box.at("visit");
    talk.at("pRed").visible(proxy_.getIsNewChatWithUid(relative.uid));
    // Without the talk button the visit button moves to the middle of the row's height. The
    // visibility must have been set before this is asked.
    if (!talk.visible()) button.place(button.place().x, box.size().h / 2);
    button.at("img_red").visible(hasChildVisits() && xingQin::isXQHD(relative.uid));
    button.text(lang(hasChildVisits() ? "xingQin.huDong" : "friends.visit"));
    // A plain visit is possible once a day, so `num3` of 1 disables the button. With child visits
    // it stays enabled, because it only opens the dialog.
    buttonClickEnabled(button, hasChildVisits() || relative.num3 == 0);
}

// One of the two conditions is enough: VIP 3 with no power at all, or a power of 500000 without
// VIP. VIP 2 with 499999 still sees the locked text with his progress.
void FriendView::offerOneKey() const {
    constexpr Id fromVip = 3, fromPower = 500000;  // of his married children
    const Id power = sc::friends().sonshili.num;
    const bool isOpen = sc::user().user.vip >= fromVip || power >= fromPower;
    at("box1/baifang").visible(isOpen);
    const std::string words =
        "*VIP" + toText(fromVip) + "或成婚子嗣势力达到#H(" + outOf(power, fromPower) + ")#n\n解锁一键拜访";
    // The colour is dereferenced unchecked, so the name "sand" must remain one that readColour()
    // knows.
    createRichText(at("box1/locked").visible(!isOpen).at("words"), formatRichText(words, 20, *readColour("sand")));
}

void FriendView::visit(Id uid) {
    visitRelative(uid, whileAlive([this, uid] { floatGains({uid}); }));
}

// The uids are collected before the request, because afterwards `num3` no longer tells who was
// visited by it. With the values 0, 1, 0 only the first and the third relative get a gain.
void FriendView::visitAll() {
    std::vector<Id> unvisited;
    for (const Relative& one : relatives_.data())
        if (one.num3 == 0) unvisited.push_back(one.uid);
    visitRelative(0, whileAlive([this, unvisited] { floatGains(unvisited); }));
}

/// Empty while that relative is out of view.
Node FriendView::boxOf(Id uid) const {
    // The position in the data is also the number of the row, so this holds only while the rows
    // show exactly this data.
    const auto& rows = relatives_.data();
    const auto found = std::ranges::find(rows, uid, &Relative::uid);
    return found == rows.end() ? Node() : relatives_.boxOf(static_cast<std::size_t>(found - rows.begin()));
}

/// Over the rows as the visit has left them. Nothing draws them again until the gains have risen.
void FriendView::floatGains(const std::vector<Id>& visited) {
    using namespace engine;
    // Goodwill gained may change the order, so the rows are sorted again before boxOf() looks for
    // them.
    refill();
    for (const Id uid : visited) {
        // Full opacity is needed again because the last run faded the text out.
        const Node gain = boxOf(uid).find("numPlusTxt").visible(true).opacity(255);
        // moveBy() counts from where the node stands, so a second visit would otherwise start 70
        // higher.
        putBack(gain);
        // Waiting 0.7 and fading 0.3 fill the one second of the rise. The empty callback is there
        // for its capture: it holds the value of moves() as long as the action lives, and that
        // keeps redraws away.
        const Action fade = inTurn({wait(0.7), fadeOut(0.3), call([rising = moves()] {})});
        gain.run(together({moveBy(1, {0, 70}), fade}));
    }
}

ApplyListView::ApplyListView()
    : Dialog("friends.applyList", "closeEvent"),
      list_(*this, "list3", "friends/applyListItem", [](const Node& box, const Caller& caller) {
          const Figure figure{.sex = caller.sex, .job = caller.face, .level = 10};
          const Node portrait = addHeadImg(box.at("imgHeadBg"), figure);
          // Faces 2, 5 and 8 get this expression, the others keep the plain portrait.
          if (caller.face % 3 == 2) laughOrSulk(portrait.at("role"), figure, true);
          box.at("gift").image(ArtPaths{"friends/gift*.png"}(caller.face));
          box.at("calling").text(lang("friends.caller" + toText(caller.face)));
      }) {
    // The nine callers are made here, without a request. Faces run from 1 to 9, as ++face counts
    // before its value is used, and each needs a gift picture and a text "friends.caller1" to
    // "friends.caller9". The sex is drawn anew each time the dialog opens.
    std::vector<Caller> callers(9);
    for (Id face = 0; Caller & caller : callers) caller = {process().random.between(0, 1), ++face};
    list_.show(callers);
}

}  // namespace game::friend_
