// A building site of the works, to which the member sends his servants.
#include <algorithm>
#include "conf/hero.h"
#include "engine/action.h"
#include "game/unionWorks/unionWorks_views.h"
#include "gameui/effects.h"
#include "gameui/parts/person_picker.h"
#include "gameui/parts/steps.h"
#include "gameui/pictures.h"
#include "gameui/placing.h"

namespace game::unionWorks {
namespace {

constexpr ArtPaths getHouseHoldBuildOverBg{"activity/houseHold/placebg/*_over.png"};  // finished construction overlay
constexpr ArtPaths getHouseHoldBuildTitle2{"activity/houseHold/title/*.png"};         // construction title

constexpr int firstWorker = 10001, lastWorker = 10004;  // their tags

// Handles one dispatch at a time: dispatch() takes the chosen servant and plays the flight, work()
// speeds up the site, and sendHouseHoldInfo asks the server. The initServant signal ends the round
// and rebuilds the screen from the new data. The wished position is kept in the proxy as
// heroIndex, while chosen_ is what the last rebuild made of it.
class HouseHoldMakeView : public Screen {
public:
    explicit HouseHoldMakeView(Id building);
    void close() override;

private:
    void initServant();
    void showGlow(double percent) const;
    void showDone();
    void beginAnew() const;
    void fill(const Node& box, const Worker& worker, std::size_t row);
    void closeGap(std::size_t row) const;
    void gotoItem() const;
    void dispatch();
    void fly(Id servant);
    void work();
    void setPace(float speed) const;

    UnionWorksProxy& works_ = proxy<UnionWorksProxy>();
    // Members are initialised in this order: nature_ is read through id_, and strip_ is built on
    // working_, so neither pair may swap places.
    const Id id_;
    const std::string nature_ = getSingleHouseInfo(id_).nature;
    const Node working_ = at("working"), done_ = at("done");
    Id chosen_ = 0;  // the position in the strip, from 1; 0: nobody is left
    Id sent_ = 0;    // the servant who has flown to the site
    bool isDispatching_ = false;
    List<Worker> strip_{working_, "listView", "ministry/servantItem",
                        [this](const Node& box, const Worker& worker, std::size_t row) { fill(box, worker, row); }};
};

HouseHoldMakeView::HouseHoldMakeView(Id building) : Screen("ministry.houseMakeView"), id_(building) {
    constexpr Id withFourWorkers[] = {5, 7, 10, 12};
    showSite(at("scene"), at("house"), id_);
    if (conf().houseHold.find(id_)) {
        at("headline").image(getHouseHoldBuildTitle2(id_));
        working_.at("scaffold").image(getHouseHoldBuildOverBg(id_));
    }
    working_.tagged(lastWorker).visible(std::ranges::count(withFourWorkers, id_) > 0);
    whenEnded(working_.tagged(firstWorker).as<Animation>(), playMake);

    on("dispatchEvent", [this] { dispatch(); });
    on("rankEvent", [this] { sendHouseHoldRankInfo(id_); });
    on("sortEvent", [this] {
        works_.isWeakestFirst = !works_.isWeakestFirst;
        initServant();
    });
    strip_.on("recoverEvent", [](const Worker& worker) { recoveryServantWin(worker.id); });
    listen(works_.initServant, [this] {
        isDispatching_ = false;
        initServant();
    });
    listen(works_.gotoItem, [this] { gotoItem(); });
    // A redraw during a dispatch would sort the strip again, and chosen_ could then point at
    // another servant before fly() has used it.
    draws([this] {
        if (!isDispatching_) initServant();
    });
}

void HouseHoldMakeView::close() {
    // The proxy outlives this screen, so without the reset the next site would start at the old
    // position.
    works_.heroIndex = 1;
    Screen::close();
}

// Turns the wished position into a real choice. With heroIndex 5 and a strip whose first three
// servants are free and the rest used, chosen_ becomes 3, and heroIndex follows it.
void HouseHoldMakeView::initServant() {
    const Building building = getSingleHouseInfo(id_);
    if (building.isDone()) return showDone();
    if (done_.visible()) beginAnew();
    showProgress(working_.at("progress"), building);
    showGlow(building.percent());
    working_.at("sortBtn").text(lang(works_.isWeakestFirst ? "rebel.sort_down" : "rebel.sort_up"));
    auto workers = sortServant(nature_);
    chosen_ = selectServant(workers, works_.heroIndex);
    // Kept at 1 or more: selectServant answers 0 for position 0, so a stored 0 would leave nobody
    // chosen even after a servant is free again.
    works_.heroIndex = std::max<Id>(chosen_, 1);
    const Id sent = std::exchange(sent_, 0);
    // The row is looked up before show() replaces the data. If the servant sent from row 2 has
    // been sorted to the back, row 2 now holds somebody else, and the rows from there on slide up.
    // If he was last and stays there, nothing moves.
    const auto gap = std::ranges::find(strip_.data(), sent, &Worker::id) - strip_.data().begin();
    strip_.show(std::move(workers));
    const auto& now = strip_.data();
    if (gap < std::ssize(now) && now[static_cast<std::size_t>(gap)].id != sent) closeGap(static_cast<std::size_t>(gap));
}

/// Those behind him who has gone move up.
void HouseHoldMakeView::closeGap(std::size_t row) const {
    while (const Node box = strip_.boxOf(row++)) {
        const Node slot = box.at("slot");
        // The laid out place is the goal, so a slide that starts during another one doesn't drift.
        const Point rest = slot.laidOut().place;
        slot.place(rest.x + box.size().w, rest.y).run(engine::easeOut(2, engine::moveTo(0.25, rest)));
    }
}

void HouseHoldMakeView::showGlow(double percent) const {
    if (percent <= 5) return;
    const Node glow = working_.at("progress/glow");
    // At 40 percent of a bar 300 wide the glow stands 120 from its laid out place. Above 95
    // percent it stops at 285, short of the end.
    const float way = static_cast<float>(std::min(percent, 95.0)) * working_.at("progress/loadingBar").size().w / 100;
    glow.visible(true).place(glow.laidOut().place.x + way, glow.place().y);
}

void HouseHoldMakeView::showDone() {
    // Each redraw of a finished building comes here again, and the visible panel keeps the fade
    // and the request from being repeated.
    if (done_.visible()) return;
    using namespace engine;
    working_.tagged(firstWorker).as<Animation>().hold();
    if (strip_.data().empty()) working_.visible(false);  // it was done before
    else working_.run(inTurn({fadeOut(0.3), hide()}));
    done_.visible(true).at("record").visible(true).opacity(0).run(inTurn({wait(0.3), fadeIn(0.5)}));
    timers.after(0, [] { sendHouseHoldCjInfo(false); });  // not while it draws
}

/// With each month the works do.
void HouseHoldMakeView::beginAnew() const {
    done_.visible(false);
    // A fade from showDone() may still be running and would hide the panel again, so it is stopped
    // before the opacity is restored.
    working_.stopActions().visible(true).opacity(255);
    working_.tagged(firstWorker).as<Animation>().play();
}

void HouseHoldMakeView::fill(const Node& box, const Worker& worker, std::size_t row) {
    const Id position = static_cast<Id>(row) + 1;
    const float light = worker.isUsed() ? 50 : 250;
    const Node slot = box.at("slot");
    // fly() fades this card out, and the box may be filled again for another servant, so the fade
    // is ended and the opacity put back.
    const Node card = slot.at("card").stopActions().opacity(255).grey(worker.isUsed());
    servantFace(worker.id)(card.at("portrait").tint(light, light, light));
    card.at("name").text(conf().hero[worker.id].name);
    card.at("value").text(getPropText(nature_) + ":" + toText(worker.value));
    card.at("tick").visible(position == chosen_);
    slot.at("recoverBtn").visible(worker.canRecover());
    card.onTap([this, position] {
            works_.heroIndex = position;
            initServant();
        })
        .touchable(!worker.isUsed());
}

/// The chosen one comes to the middle of the strip.
void HouseHoldMakeView::gotoItem() const {
    // Keeps up to two rows before the chosen one in view: position 6 leads to row 3, positions 0
    // to 3 to row 0.
    constexpr Id before = 2;
    strip_.toRow(static_cast<std::size_t>(std::max<Id>(0, chosen_ - 1 - before)), 0.25);
}

void HouseHoldMakeView::dispatch() {
    gotoItem();
    // Must stand before the flag is raised: no request follows here, so no reply would lower it
    // again.
    if (chosen_ == 0) return tip(lang("houseHold.desc13"));
    if (std::exchange(isDispatching_, true)) return;
    constexpr double flight = 0.8, longest = 3;  // seconds without input
    const Id servant = strip_.data()[static_cast<std::size_t>(chosen_ - 1)].id;
    const auto arrive = [=, this] {
        ka(longest - flight);  // a tap ends the flight, only the reply ends this
        work();
        sendHouseHoldInfo(id_, servant);
    };
    ka(longest);
    play(*this, {{0.3, [=, this] { fly(servant); }}, {flight, arrive}});
}

/// The strip clips its rows, so a second portrait flies in place of his card.
void HouseHoldMakeView::fly(Id servant) {
    using namespace engine;
    const Node card = strip_.boxOf(static_cast<std::size_t>(chosen_ - 1)).find("card"), flyer = working_.at("flyer");
    const Point start = middleOf(card.at("portrait"), working_);
    card.run(fadeOut(0.5));
    // Remembered for the next initServant(), which closes the gap he leaves.
    sent_ = servant;
    servantFace(servant)(flyer.visible(true).opacity(255).place(start.x, start.y));
    flyer.run(inTurn({ease(Curve::sineIn, together({moveTo(0.5, flyer.laidOut().place), fadeTo(0.5, 60)})), hide()}));
}

void HouseHoldMakeView::work() {
    constexpr Id tallest = 3;
    setPace(5);
    timers.after(1, [this] { setPace(1); });
    const Node dust = at("dust").add(animation("jianzhuyinwu")).opacity(128).scale(3, id_ == tallest ? 5 : 3);
    removeAtEnd(playOnce(dust));
}

void HouseHoldMakeView::setPace(float speed) const {
    for (int tag = firstWorker; tag <= lastWorker; ++tag) working_.tagged(tag).as<Animation>().speed(speed);
}

}  // namespace

void addSiteView(Package& package) { package.view<HouseHoldMakeView>(houseHoldMakeView); }

}  // namespace game::unionWorks
