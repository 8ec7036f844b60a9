/*
 * Makes functions that later put a figure into a given group: the player, a servant or a beaten
 * foe. Each sets the figure by stand(); the first two then pass it to laughOrSulk.
 */
#include "gameui/parts/outcome.h"
#include "conf/conf.h"
#include "conf/hero.h"
#include "gameui/dress.h"
#include "gameui/pictures.h"
#include "gameui/portraits.h"
#include "sc/player.h"
#include "sornmvc/process.h"

/// Head and shoulders are seen, so all stand with the crown at the upper edge.
static void stand(const Node& who, const Node& figure, float height) {
    // A figure 600 high in a group of 400 has its middle at 100, so its top is at 400.
    figure.place(who.size().w / 2, who.size().h - height / 2);
}

Outcome ownOutcome(bool hasWon) {
    return [hasWon](const Node& who) {
        constexpr float size = 1.3f, height = 600 * size;
        // Read when the outcome is shown, not when it is made.
        const Figure figure = figureOf(sc::user().user);
        const Node role = getRoleImg(who, figure, hasWon ? "toast" : "").scale(size);
        stand(who, role, height);
        laughOrSulk(role, figure, hasWon);
    };
}

Outcome servantOutcome(Id servant, Id dress, bool hasWon) {
    return [=](const Node& who) {
        // For a servant without a configuration the group stays as it is.
        if (!conf().hero.find(servant)) return;
        const Node figure = who.add(picture(getServantFullIconUrl(servant)));
        stand(who, figure, figure.size().h);
        setServantImg(figure, servant, dress);
        laughOrSulk(figure, hasWon);
    };
}

Outcome beatenFoe(const std::string& picture) {
    return [picture](const Node& who) {
        // The parameter hides the function of the same name, hence the `::`.
        const Node figure = who.add(::picture(beatenPicture(picture)));
        stand(who, figure, figure.size().h);
    };
}

std::string beatenPicture(const std::string& picture) {
    const auto end = picture.rfind('.');
    // "boss.png" becomes "boss_beaten.png"; a name without a dot just gets the ending.
    const std::string beaten =
        picture.substr(0, end) + "_beaten" + (end == std::string::npos ? "" : picture.substr(end));
    return process().files.exists(beaten) ? beaten : picture;
}
