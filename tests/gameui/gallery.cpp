// Every component of the kit on a page of its own, with made-up data: kit_gallery FOLDER writes them as pictures.
#include "gallery.h"
#include <iostream>
#include "conf/conf.h"
#include "gameui/effects.h"
#include "gameui/icons.h"
#include "gameui/list.h"
#include "gameui/portraits.h"
#include "gameui/rankings.h"
#include "gameui/rich_text.h"
#include "gameui/tabs.h"

namespace {

struct ListPage : Dialog {
    ListPage() : Dialog("gallery.list") {
        rows.show({"刘知县", "陈师爷", "小翠", "王捕头", "李掌柜", "赵秀才", "孙大娘", "周先生"});
    }
    // Initialised before the constructor's body runs, so the list is ready when the body fills it.
    List<std::string> rows{*this, "rows", "gallery/row",
                           [](const Node& box, const std::string& name) { box.at("name").text(name); }};
};

struct GridPage : Dialog {
    GridPage() : Dialog("gallery.grid") {
        showIcons(at("icons"), {{1, 1, 5}, {1, 2, 300}, {1, 3, 12000}, {1, 4, 0}, {1, 5, 9}, {2, 1, 7}},
                  {.glows = true});
        showIcons(at("few"), {{1, 61, 1}, {1, 62, 2}});
    }
};

struct RankingPage : Dialog {
    RankingPage() : Dialog("gallery.list") {
        // The plain engine list is used here, so the page loads and fills each row itself, without
        // a List to do it.
        const auto area = at("rows").as<engine::List>();
        // Places 1 to 3 get a medal and place 4 a number, so one page shows both kinds of row.
        for (const Id place : {1, 2, 3, 4}) {
            const Node row = area.append(loadBox("activity/rank"));
            showPlace(place, row.at("rankImage"), row.at("rankbg"), {row.at("nameText"), row.at("infoText")});
            row.at("nameText").text("刘知县");
            row.at("infoText").text(toText(90 - place));
        }
        // The banner goes by itself after more than three seconds, and the picture is taken after
        // one, so it is still on it.
        showWindow8(panel_, formatRichText("#C恭喜#I刘知县#C登上榜首"));
    }
};

struct ControlsPage : Dialog {
    ControlsPage() : Dialog("gallery.controls") {
        tabs.addBtn(at("tab1"), at("page1"));
        tabs.addBtn(at("tab2"), at("page2"));
        // Only after both tabs are added, since a cut to a tab that does not exist does nothing.
        tabs.cut(1);
        // Two ways for a button to look unavailable, side by side: this one is only darkened, the
        // next has its clicks turned off through the kit.
        at("page1/dim").as<engine::Button>().bright(false);
        buttonClickEnabled(at("page1/off"), false);
    }
    TabFM tabs;
};

struct TextsPage : Dialog {
    TextsPage() : Dialog("gallery.texts") {
        // The doubled backslash hands formatRichText a backslash and an n, not a line break. The
        // colour marks also change in the middle of a sentence, to show that the text flows on
        // across them.
        createRichText(at("rich"), formatRichText("#D今日审案#G三#D桩，得银#F一百二十#D两。\\n#J县令大人明察秋毫，百姓#"
                                                  "K夹道#J相迎，锣鼓喧天，鞭炮齐鸣。"));
        const Figure figures[] = {{1, 1, 1}, {2, 1, 5}, {1, 2, 9, 0}};
        for (int i = 0; i < 3; ++i) addHeadImg(at("head" + toText(i + 1)), figures[i]);
    }
};

}  // namespace

int main(int count, char** words) {
    // Without a folder it prints its usage, and the comma makes 2 the exit code.
    if (count < 2) return std::cerr << "kit_gallery FOLDER\n", 2;
    const std::string folder = std::string(words[1]) + "/";
    // One process serves all the pages and has to outlive them, while each write opens a session
    // of its own, so nothing is left on the stage from the page before.
    const Process process(
        {.files{{"res", "build/painted"}, {}}, .font = "assetsRes/xtzt.ttf", .animations{"armature"}});
    loadTexts();
    write<ListPage>(folder + "list.png");
    write<GridPage>(folder + "grid.png");
    write<RankingPage>(folder + "ranking.png");
    write<ControlsPage>(folder + "controls.png");
    write<TextsPage>(folder + "texts.png");
    writePeoplePages(folder);
    writeRewardPages(folder);
}
