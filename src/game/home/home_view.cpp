/*
 * Puts the scene, the next task and the preview on one screen and fills them from the proxies and
 * the server's data. The constructor wires them once, draw renews all of them, and upCan renews
 * only the bubbles of updateHomeUI. Notices go their own way: upNoticeView decides at once and
 * opens things a little later.
 */
#include "game/home/home_view.h"
#include "conf/conf.h"
#include "conf/mainTask.h"
#include "game/book/book.h"
#include "game/funcPreview/funcPreview.h"
#include "game/guide/guide.h"
#include "game/home/check_home.h"
#include "game/huaan/huaan.h"
#include "game/look/look.h"
#include "game/mainTask/mainTask.h"
#include "game/marks/marks.h"
#include "game/shiye/shiye.h"
#include "game/universe/universe.h"
#include "game/xingQin/xingQin.h"
#include "gameui/alternate_layouts.h"
#include "gameui/effects.h"
#include "gameui/switches.h"
#include "sc/household.h"
#include "sornmvc/config.h"
#include "sornmvc/timers.h"

namespace game::home {

HomeView::HomeView() : MainScreen("homeView") {
    for (const char* sign : {"Image_3", "Image_5"}) repeatScale3(task_.at(sign));
    for (const char* sign : {"open", "lock"}) repeatScale3(preview_.at(sign));
    for (const char* arrow : {"leftImg", "rightImg"}) repeatScale3(at(arrow));
    repeatScale3(at("outImg"), 1.1f, 0.95f);
    imageViewClickAction(preview_);
    imageViewClickAction(task_);
    at("box").visible(config().appHide != "1");
    at("gTop/chatPanel").visible(false);

    openDoors();
    draws([this] { draw(); });
    listen(home_.upCan, [this] { updateHomeUI(); });
    listen(home_.upNoticeView, [this] { upNoticeView(); });
    // Called by hand as well, since the signal comes only with a saved step of the tutorial.
    upNoticeView();
    // The second test is needed because initCheckHomeView works on the "check" node.
    if (isNewerSkin() && find("check")) initCheckHomeView(*this);
}

void HomeView::openDoors() {
    on("outHome", [] {
        player::showHomePage(player::capital);
        guide::goStep();
    });
    on("huaan", huaan::showHuaanView);
    on("sy", shiye::shiyeView);
    on("look", look::enterLookView);
    on("school", [] { player::enterFeature(book::bookView); });
    on("backyard", [this] {
        // Read at the tap; until there is somebody to visit, the gate leads nowhere.
        if (home_.isShowYard) player::showHomePage(player::innerCourt);
    });
    on("skin", getHomeSkin);
    on("previewEvent", funcPreview::showFuncPreview);
    on("mainTaskEvent", [] {
        // After the last task there is nothing to open, so a tip takes its place.
        if (mainTask::isOver()) tip(lang("maintask.maxshow"));
        else home::mainTask();
    });
}

void HomeView::draw() {
    // The scene comes first because the later steps work on its nodes. updateFuncs must precede
    // upBackya: it may grey the sign "n4", and showYard clears that again.
    scene_.build();
    updateMainTask();
    updateFuncs();
    upBackya();
    updateHomeUI();
    const Node looks = at("Image_12").visible(isSwitchedOn("openHomeSkin"));
    looks.at("skinBtn").find("imgRed").visible(HomeProxy::isShowSkinRedDot());
}

void HomeView::updateMainTask() const {
    const auto& task = sc::task().tmain;
    // With 3 of 3 the task counts as done, and so does the state after the last one.
    const bool isOver = mainTask::isOver(), isDone = isOver || task.num >= task.max;
    task_.at("Image_5").visible(isDone);
    task_.at("Image_3").visible(!isDone);
    const Node content = task_.at("content");
    content.colour(isDone ? "jade" : "coral");
    // Once all is over, the id is not looked up in the table.
    content.text(isOver ? lang("maintask.maxtip") : toText(task.id) + "." + conf().mainTask[task.id].name);
}

void HomeView::updateFuncs() const {
    // Only rows that belong to this screen; their ui is the number in the sign, so 4 means "n4".
    for (const auto& func : proxy<universe::UniverseProxy>().sysFuncIds())
        if (func.row.uiParent == "homeUI") scene_.showOpen(func.row.ui, func.isOpen);
    const auto& previews = proxy<funcPreview::FuncPreviewProxy>();
    const bool isGuided = proxy<player::PlayerProxy>().isGuided();
    preview_.visible(isSwitchedOn("funcPreview") && previews.showHomeIcon && !isGuided);
    const auto next = previews.getTopUnopenFunc();
    // The visibility is settled by now; without a next feature the signs and the text stay as they
    // are.
    if (!next) return;
    preview_.at("open").visible(next->isOpen);
    preview_.at("lock").visible(!next->isOpen);
    if (next->isOpen) preview_.at("content").colour("jade").text(lang("fpreview.allOpen"));
    else preview_.at("content").text(next->row.title2.empty() ? next->row.title : next->row.title2);
}

void HomeView::upBackya() const {
    // Gathers the reasons for three of the bubbles in the inner court, together with the mark in
    // the next line, so that the gate tells of them from outside.
    const bool isAsked = home_.wifeCan || home_.sonCan || xingQin::isXQCG();
    scene_.showDlgUI("yard", isAsked || proxy<marks::MarkProxy>().getVal("homeTip/marry") > 0);
    scene_.showYard(home_.isShowYard);
}

void HomeView::updateHomeUI() const {
    scene_.showDlgUI("huaan", home_.huaanCan);
    scene_.showDlgUI("shiye", home_.shiyeCan);
    scene_.showDlgUI("laoshi", home_.learnCan);
    constexpr Id visitsFrom = 3;  // the official rank
    // Needs both a visit left and the rank: five visits at rank 2 show nothing.
    scene_.showDlgUI("xunfang", sc::xunfang().xfInfo.num > 0 && sc::user().user.level >= visitsFrom);
}

void HomeView::upNoticeView() {
    const bool isGuided = proxy<player::PlayerProxy>().isGuided();
    // Decided now, not when the delayed call runs. Closing a board clears isFirst, which keeps the
    // notices from opening again by themselves.
    const bool hasNotices = !isSwitchedOn("isHideNotice") && home_.isFirst && !isGuided;
    // The call is bound to the life of this view, and activities get their turn before the
    // notices.
    delayCall(whileAlive([hasNotices] {
        autoOpenActivity();
        if (hasNotices) showNotice();
    }));
}

}  // namespace game::home
