/*
 * Opens the help page of each configured topic and looks for the text of its first entry, then
 * asks for an unknown topic, which still opens the view but leaves one complaint.
 */
#include "conf/help.h"
#include "client.h"
#include "conf/conf.h"
#include "game/help/help.h"
#include "gameui/rich_text.h"

TEST(Help, EveryTopicHasItsPage) {
    Client client;
    // The configured text carries markup, so its runs are joined into the plain words that can be
    // found on the screen.
    const auto plain = [](std::string_view text) {
        std::string words;
        for (const auto& run : formatRichText(text)) words += run.text;
        return words;
    };
    for (const auto& page : conf().help.rows()) {
        game::help::showHelp(page.topic);
        client.wait(0.5);
        const auto& first = *conf().helpEntry.all(page.id).begin();
        EXPECT_TRUE(client.sees(plain(first.text))) << page.topic;
        client.tap("closeBtn");
    }
    game::help::showHelp("nobody knows this");
    EXPECT_TRUE(game::help::helpView.isShown());
    EXPECT_EQ(client.complaints().size(), 1u);
}
