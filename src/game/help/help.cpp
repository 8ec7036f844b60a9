/*
 * Fills a help window with the paragraphs of one topic and fits the window to them. The
 * constructor stacks the texts downwards from zero, shortens the page if they are few, sets the
 * scroll height and last lifts the texts into place.
 */
#include "game/help/help.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/help.h"
#include "engine/scroll.h"
#include "game/help/help_view.h"
#include "gameui/rich_text.h"

namespace game::help {

static std::vector<row::HelpEntry> paragraphs(const std::string& topic) {
    const auto page = std::ranges::find(conf().help.rows(), topic, &row::Help::topic);
    if (page == conf().help.rows().end()) {
        sornWarn("help.tsv: no page on " + topic + ", the window stays empty");
        return {};
    }
    std::vector<row::HelpEntry> list;
    for (const auto& entry : conf().helpEntry.all(page->id))
        if (entry.form == page->form) list.push_back(entry);
    return list;
}

/// In the right size; its height in the area is known only at the end.
Node HelpView::add(std::string_view text, float left, float top, Colour colour) const {
    const Node words = area_.add(richText(formatRichText(text, 24, colour), {area_.size().w - left, 0}));
    words.as<RichText>().spacing(6, -2);
    return words.anchor(0, 1).place(left, -top);
}

HelpView::HelpView(const std::string& topic) : Dialog("window.window3") {
    constexpr Colour wood{0x5A, 0x2F, 0x16}, ink{0x2C, 0x2C, 0x2C};
    float top = 30;
    for (const auto& [help, form, head, text] : paragraphs(topic)) {
        const Size heading = head.empty() ? Size() : add(head, 0, top, wood).size();
        // Beside a heading 60 wide and 30 high the words begin at 70. If they are 90 high, the
        // next paragraph starts 100 further down.
        const Size words = add(text, head.empty() ? 0 : heading.w + 10, top, ink).size();
        top += std::max(heading.h, words.h) + 10;
    }
    constexpr float least = 220, margin = 20;
    const Node page = at("page");
    // With an area 500 high and top at 300, 320 are needed and the page loses 180. A long text
    // gives 0, so the page does not grow.
    const float spare = std::max(0.0f, area_.size().h - std::max(least, top + margin));
    page.size({page.size().w, page.size().h - spare});
    const float height = std::max(top, area_.size().h);
    area_.as<engine::Scroll>().contentSize({area_.size().w, height});
    // A text placed at -30 ends up at 470 in a content 500 high.
    for (const Node& words : area_.as<engine::Scroll>().content().children())
        words.place(words.place().x, words.place().y + height);
}

void init(Package& package) { package.view<HelpView>(helpView, showHelp); }

}  // namespace game::help
