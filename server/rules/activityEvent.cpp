// Events that have a section of the state to themselves.
#include "server/rules/activity.h"
#include "server/rules/charge.h"

namespace server::activity {

// The listeners capture a copy of the Event, so they don't depend on how long the object itself
// lives. The one for the end is registered here, ahead of that of paysPlaces, which gives no place
// for an unfilled section.
Event::Event(Rules& rules, const Activity& activity, const char* section, Action fill)
    : rules_(rules), id_(activity.id), section_(section), fill_(std::move(fill)) {
    if (activity.type != 0) rules.activity(activity);
    rules.holdBack(section);
    beginsAnewWith(id_);
    rules.hear("ended." + toText(id_), [*this](Player& player, Id) {
        const Spot round = player.round(id_);  // in the first he has taken part before he first came
        const bool hasTakenPart = !round["isLater"] || round[charge::recharged];
        if (hasTakenPart && hasIcon(player, id_) && !isFilled(player)) begin(player);
    });
}

void Event::begin(Player& player) const {
    fill_(player, player[section_]);
    isFilled(player) = 1;
    // Told last, because the listeners in hear and keeps add to counts in the section; a fill that
    // came after them could overwrite what they added.
    player.did("filled." + toText(id_));
}

void Event::paysPlaces(const Ranker& players, const Ranker& unions, const List& tiers) const {
    // Inside the class `Ranker` means the one that takes a section, hence the qualified name. An
    // empty ranker stays empty: wrapped, it would look present and throw when called.
    const auto onceFilled = [this](const Ranker& ranking) -> activity::Ranker {
        if (!ranking) return {};
        return [*this, ranking](Player& player) {
            return isFilled(player) ? ranking(player, player[section_]) : Ranking();
        };
    };
    activity::paysPlaces(rules_, id_, onceFilled(players), onceFilled(unions), tiers);
}

void Event::sendsOn(std::function<Items(const Spot&)> unclaimed) const {
    // Waits for "over" and not "ended", so that he can still fetch things himself on the day of
    // results. The section must still be there, as it is removed at "anew".
    rules_.hear("over." + toText(id_), [*this, unclaimed](Player& player, Id) {
        if (isFilled(player)) sendOn(player, unclaimed(player[section_]));
    });
}

void Event::beginsAnewWith(Id event) const {
    rules_.hear("anew." + toText(event), [*this](Player& player, Id) {
        player[section_].remove();
        // The mark has to go together with the section: if it stayed, `on` would hand the rules an
        // empty section instead of filling it again.
        isFilled(player) = 0;
    });
}

void Event::tellsAll(const std::string& dates, const Action& meanwhile) const {
    on("Info", [dates, meanwhile, id = id_](Player& player, const Spot& section) {
        if (meanwhile) meanwhile(player, section);
        // The dates are written anew for each answer, after `meanwhile` has changed what it wants
        // and before the section is sent.
        if (!dates.empty()) section[dates] = player.info(id);
        section.send();
    });
}

void Event::on(const char* word, Action rule) const {
    rules_.on(actionOf(id_, word), [*this, rule](Player& player) {
        // Whichever request comes first fills the section, so a rule can rely on its being there.
        if (!isFilled(player)) begin(player);
        rule(player, player[section_]);
    });
}

void Event::onPlay(const char* word, Action rule) const {
    on(word, [rule, id = id_](Player& player, const Spot& section) {
        refuseAfterEnd(player, id);
        rule(player, section);
    });
}

/// The next round may have begun since he was last here: then its last day ends before that.
void Event::onNewDay(Action rule) const {
    const auto endDay = [*this, rule](Player& player) {
        if (isFilled(player)) rule(player, player[section_]);
    };
    rules_.onNewDay(endDay);
    rules_.hear("over." + toText(id_), [endDay](Player& player, Id) { endDay(player); });
}

// Dots divide the steps of a path, so a deed or path used as a single name must lose them:
// "paid.ITEM" becomes "paid_ITEM".
static std::string noteOf(std::string path) {
    std::ranges::replace(path, '.', '_');
    return path;
}

/// What he does before he first looks at the event counts, too, but nothing after its end.
void Event::hear(const std::string& deed, std::function<void(const Spot&, Id)> listener) const {
    const auto early = [name = noteOf(deed), id = id_](Player& player) { return player.round(id)[name]; };
    rules_.hear(deed, [*this, listener, early](Player& player, Id count) {
        if (hasEnded(player, id_)) return;
        if (isFilled(player)) listener(player[section_], count);
        else early(player) += count;
    });
    rules_.hear("filled." + toText(id_), [*this, listener, early](Player& player, Id) {
        // The listener gets the early deeds as one sum: counts of 3 and 4 before the first look
        // arrive as a single 7. So it must use the count and not the number of calls.
        if (const Id count = early(player)) listener(player[section_], count);
    });
}

void Event::keeps(const std::vector<std::string>& tools, Id most) const {
    for (const std::string& path : tools) {
        const auto kept = [name = noteOf(path), section = section_](Player& player) {
            return player.notes("activity.kept")[section][name];
        };
        rules_.hear("over." + toText(id_), [*this, path, kept](Player& player, Id) {
            // Saved before "anew" removes the section. In a round in which the section was never
            // filled nothing is written, so the count from an earlier round survives.
            if (isFilled(player)) kept(player) = player[section_][path];
        });
        rules_.hear("filled." + toText(id_), [*this, path, kept, most](Player& player, Id) {
            const Spot now = player[section_][path];
            // What the fill gave and what was kept are added: 3 and 5 make 8. The limit applies
            // only if something was kept.
            if (const Id count = kept(player)) now = std::min(most, now + count);
            // Cleared once it is handed over, or a further fill would add it again.
            kept(player) = 0;
        });
    }
}

void Event::hasNews(std::function<bool(const Spot&)> waits) const {
    rules_.hear("anything", [*this, waits](Player& player, Id) {
        // `waits` is asked only about a filled section; before that the dot is on anyway.
        setNews(player, id_, !isFilled(player) || waits(player[section_]));  // who hasn't looked yet shall look
    });
}

}  // namespace server::activity

namespace server::activityEvent {

// Nothing to register here: each Event does that when a feature builds it.
void init(Rules&) {}

}  // namespace server::activityEvent
