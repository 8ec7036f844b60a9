/*
 * Ties the channel of each tab to a list and shares one input among the tabs. `changed` leads to
 * refill(), which shows the lines and decides where the list then stands; `refused` brings a text
 * back into the input. What is sent is not drawn here but appears when the channel reports it.
 * lists_ and the tabs of spec_ go by the same index.
 */
#include "gameui/parts/chat_panel.h"
#include <algorithm>
#include "gameui/effects.h"
#include "gameui/parts/part.h"
#include "gameui/parts/pull_pager.h"
#include "gameui/parts/title_badge.h"
#include "gameui/pictures.h"
#include "gameui/placing.h"
#include "gameui/portraits.h"
#include "gameui/titles.h"
#include "sornmvc/format.h"

constexpr double glide = 0.5;  // seconds

/// Behind the name stands one of them: the sign of the staff, the title, the VIP icon.
static void showBadge(const Node& box, const ChatLine& line, bool staffBadges) {
    constexpr Id sparklingVip = 13;
    constexpr float gap = 12;
    const auto& sender = line.user;
    const Node name = box.find("nameText"), title = box.find("chImg"), vip = box.find("vipImg"),
               staff = box.find("gmImg");
    // The staff sign goes before the title, and the title before the VIP icon. Plain staff ask for
    // title 0, so that the title's node is hidden as well.
    const bool isPlain = line.isGM != 0 && !staffBadges,
               hasTitle = showTitleBadge(title, isPlain ? 0 : sender.chenghao);
    staff.visible(isPlain);
    // clear() takes away the sparkle that an earlier line may have left in the same row.
    vip.visible(!isPlain && !hasTitle && sender.vip > 0).clear();
    if (vip.visible()) vip.image(getVipIconUrl(sender.vip));
    if (vip.visible() && sender.vip == sparklingVip) loop(vip, "vip13texiao");
    for (const Node& badge : {title, vip, staff}) placeAfter(badge, name, gap);
}

/// Titles have bubbles and colours of their own. Behind a pale colour a light bubble turns dark.
static void showWords(const Node& box, const ChatLine& line) {
    constexpr int palest = 590, darkBubble = 2;  // red, green and blue together; the one that is dark anyway
    // A row without "bg1" has no bubbles to choose from, so its words are coloured as if the
    // sender had no title.
    const Id title = box.find("bg1") ? line.user.chenghao : 0;
    const auto [colour, outline] = getChenghaoColor(title);
    const int own = getChenghaoChatBg(title);
    // A colour of 200, 200, 200 adds up to 600 and darkens the bubble; 190, 190, 190 makes 570 and
    // leaves it light.
    const bool darkens = colour.r + colour.g + colour.b > palest && own != darkBubble;
    const Colour tint = darkens ? Colour{110, 72, 52} : Colour{255, 255, 255};
    for (int bubble = 0; bubble < 3; ++bubble)
        box.find("bg" + toText(bubble + 1)).visible(bubble == own).tint(tint.r, tint.g, tint.b);
    const Label words = box.find("mesText").text(line.msg).as<Label>().colour(colour);
    // Words that are higher than their box are aligned to the top, so that their beginning can be
    // read; shorter ones stand in the middle.
    const bool isCutOff = words.textSize().h > words.laidOut().size.h;
    words.align(engine::Align::left, isCutOff ? engine::Align::top : engine::Align::centre);
    words.outline(outline && getIsShowChengHao(title) ? engine::Outline{*outline, 1} : engine::Outline());
}

void fillChatRow(const Node& box, const ChatLine& line, bool staffBadges) {
    const Node name = box.find("nameText").text(line.user.name), underline = name.find("underline");
    // Measured after the name has been set, since the line follows its width.
    underline.size({name.size().w + 6, underline.size().h}).place(name.size().w / 2, 0);
    box.find("timeText").text(speTimeDiff(line.time));
    if (const Node head = box.find("head")) addHeadImg(head, figureOf(line.user));
    showWords(box, line);
    showBadge(box, line, staffBadges);
}

ChatPanel::ChatPanel(PanelUI& view, ChatPanelSpec spec)
    : spec_(std::move(spec)), input_(view, {.input = "inputBox/input", .counter = "inputBox/cntText"}) {
    for (const ChatTab& tab : spec_.tabs) {
        const std::size_t number = lists_.size();
        // The callbacks refer to the tab inside spec_, which is const and stays where it is
        // because the panel cannot be copied. The deque likewise leaves the earlier lists in place
        // when another is added.
        auto& list = lists_.emplace_back(view, tab.list, tab.row, [&tab](const Node& box, const ChatLine& line) {
            fillChatRow(box, line, tab.staffBadges);
            if (tab.tap) box.onTap([&tab, line] { tab.tap(line); });
            if (tab.more) tab.more(box, line);
        });
        askWhenPulled(list.area(), PullEnd::top, [&tab] {
            // An oldest id of 1 means that the beginning is reached, and 0 that no line of the
            // server is there. expectOlder() comes before the request, or load() would cut off the
            // older lines when they arrive.
            if (tab.channel->oldest() > 1 && tab.older) {
                tab.channel->expectOlder();
                tab.older(tab.channel->oldest());
            } else if (tab.noOlder) {
                tab.noOlder();
            }
        });
        view.listen(tab.channel->changed, [this, number] { refill(number); });
        view.listen(tab.channel->refused, [this](const std::string& text) {
            // A text that comes back does not overwrite what the player has typed in the meantime.
            if (input_.typed().empty()) input_.set(text);
        });
    }
    view.on("sendEvent", [this] { send(); });
    cut(1);
    view.whenEntering([this] { open(); });

    constexpr double pollEvery = 5;  // seconds
    if (spec_.poll) input_.node().every(pollEvery, spec_.poll);
}

// Fills the lists of hidden tabs too and puts them at their end without a glide, so that a later
// cut() only has to switch visibility.
void ChatPanel::open() {
    for (std::size_t i = 0; i < lists_.size(); ++i) {
        lists_[i].show(spec_.tabs[i].channel->shown());
        lists_[i].area().toEnd();
    }
    showEmpty(lists_[tab_].area(), lists_[tab_].data().empty());
}

void ChatPanel::cut(int tab) {
    // Tabs count from 1 and lists from 0, so tab 2 shows lists_[1]. A number outside the range
    // changes nothing.
    if (tab < 1 || tab > std::ssize(lists_)) return;
    tab_ = static_cast<std::size_t>(tab - 1);
    for (std::size_t i = 0; i < lists_.size(); ++i) lists_[i].area().visible(i == tab_);
    showEmpty(lists_[tab_].area(), lists_[tab_].data().empty());
}

void ChatPanel::toTop() const { lists_.at(tab_).toRow(0, glide); }

/// The lines that come before all of the others.
static std::ptrdiff_t countOlder(const std::vector<ChatLine>& lines, const std::vector<ChatLine>& others) {
    const auto isReal = [](const ChatLine& line) { return line.id > 0; };
    // Echoes have no place in the order of ids and are passed over. With ids 5 to 9 against others
    // that begin at 8 the result is 3; without a real line among the others it is 0.
    const auto first = std::ranges::find_if(others, isReal);
    return std::ranges::count_if(
        lines, [&](const ChatLine& line) { return isReal(line) && first != others.end() && line.id < first->id; });
}

void ChatPanel::refill(std::size_t number) {
    const ChatTab& tab = spec_.tabs[number];
    List<ChatLine>& list = lists_[number];
    const auto& lines = tab.channel->shown();
    // Offset, range and the old lines have to be read before show() replaces them. One unit of
    // tolerance still counts as the end.
    const bool wasAtEnd = list.area().offset() >= list.area().range() - 1;
    // The same count in both directions: lines newly put in front, and lines that have dropped out
    // there.
    const auto older = countOlder(lines, list.data()), forgotten = countOlder(list.data(), lines);
    const float place = list.area().offset();
    // The average height of a row: a range of 900 and a view of 300 with 12 lines give 100.
    const float row =
        (list.area().range() + list.area().size().h) / static_cast<float>(std::max<std::size_t>(1, list.data().size()));

    list.show(lines);
    if (number == tab_) showEmpty(list.area(), lines.empty());
    // After a pull at the top, 20 older lines make the former first line row 20, and the list goes
    // there. Otherwise a reader at the end follows the new lines. One further up is moved back by
    // the height of the rows that dropped out.
    if (older > 0 && place < 1) list.toRow(static_cast<std::size_t>(older));
    else if (wasAtEnd || tab.always) list.area().toEnd(glide);
    else if (forgotten > 0) list.area().to(place - row * static_cast<float>(forgotten));  // what he reads stays in view
}

void ChatPanel::send() {
    const ChatTab& tab = spec_.tabs.at(tab_);
    const std::string text = input_.text();
    input_.typeOn();
    if (text.empty()) {
        tip(spec_.emptyTip);
    } else {
        // Returns before the input is emptied and before `tried`, so a stopped text stays and
        // makes no sound.
        if (tab.maySend && !tab.maySend()) return;
        // Emptied before sending: a refusal puts the text back only into an empty input, and it
        // might come while `send` is still running.
        input_.set("");
        tab.send(text);
    }
    if (spec_.tried) spec_.tried();
}
