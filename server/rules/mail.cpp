/*
 * Opens, claims and deletes the player's mails, with rts, the time of reading, as the mark that
 * one is done.
 */
#include "server/kit.h"

namespace server::mail {

static Spot mails(Player& player) { return player["mail.mailList"]; }

static Spot askedMail(Player& player) {
    const Spot mail = mails(player).row(player.arg("mid"));
    if (!mail) refuse("没有这封信");
    return mail;
}

static void open(Player& player) {
    const Spot mail = askedMail(player);
    if (!mail["mtype"]) mail["rts"] = player.now();  // one with gifts counts as read when they are taken
}

static void claim(Player& player) {
    const Spot mail = askedMail(player);
    if (mail["rts"]) return mail.send();  // he has missed the first answer
    // Set before the gifts are granted; a repeated request finds it and gets the mail again, but
    // no second gift.
    mail["rts"] = player.now();
    player.grant(mail["items"]);
}

void init(Rules& rules) {
    rules.on("mail.openMails", open);
    rules.on("mail.redMails", claim);
    rules.on("mail.delMail", [](Player& player) { askedMail(player).remove(); });
    // Mails with unclaimed gifts have no rts yet and so survive.
    rules.on("mail.delMails",
             [](Player& player) { mails(player).removeIf([](const Spot& mail) { return mail["rts"] > 0; }); });
}

}  // namespace server::mail
