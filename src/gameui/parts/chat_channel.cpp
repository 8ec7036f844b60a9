/*
 * Keeps all lines in all_ and those of senders who are not blocked in shown_; changes end in
 * filter(), which rebuilds shown_ and signals `changed`. A load replaces all_ with what the server
 * has sent, so echoes are also kept in echoes_, under the id of the line they follow, and are
 * woven in again.
 */
#include "gameui/parts/chat_channel.h"
#include <algorithm>
#include <ranges>
#include "gameui/rich_text.h"
#include "sc/player.h"
#include "wire/request.h"

constexpr Id echoId = -1;

void ChatChannel::load(std::vector<ChatLine> lines) {
    std::ranges::stable_sort(lines, {}, &ChatLine::id);
    // Compares with the lines of the last load, so it has to come before all_ is cleared. After a
    // pull, 350 lines that begin earlier raise the limit from 300 to 350 for good; without one
    // they are cut to the newest 300.
    const bool areOlder = oldest() > 0 && !lines.empty() && lines.front().id < oldest();
    if (areOlder && std::exchange(isPulled_, false)) most_ = std::max(most_, lines.size());
    if (lines.size() > most_) lines.erase(lines.begin(), lines.end() - static_cast<std::ptrdiff_t>(most_));
    const auto addEchoes = [this](Id after) {
        const auto found = echoes_.find(after);
        if (found != echoes_.end() && !shown_.empty())
            all_.insert(all_.end(), found->second.begin(), found->second.end());
    };
    all_.clear();
    // Echoes under 0 go in front, which is why a line with id 0 adds none below. Those behind a
    // line that was cut off stay out.
    addEchoes(0);
    for (ChatLine& line : lines) {
        line.msg.resize(readable(line.msg).size());
        const Id id = all_.emplace_back(std::move(line)).id;
        if (id != 0) addEchoes(id);
    }
    filter();
}

void ChatChannel::echo(ChatLine line) {
    if (!keepsEchoes_) return;
    line.id = echoId;
    const auto latest = shown_ | std::views::reverse;
    const auto real = std::ranges::find_if(latest, [](const ChatLine& one) { return one.id != echoId; });
    // Several echoes in a row find the same real line and so keep their order under one key.
    echoes_[real == latest.end() ? 0 : real->id].push_back(line);
    all_.push_back(std::move(line));
    filter();
}

void ChatChannel::block(std::vector<Id> uids) {
    blocked_ = std::move(uids);
    filter();
}

void ChatChannel::keepLast(std::size_t count) {
    if (all_.size() > count) all_.erase(all_.begin(), all_.end() - static_cast<std::ptrdiff_t>(count));
    filter();
}

Id ChatChannel::oldest() const {
    const auto real = std::ranges::find_if(all_, [](const ChatLine& line) { return line.id > 0; });
    return real == all_.end() ? 0 : real->id;
}

void ChatChannel::filter() {
    shown_ = all_;
    std::erase_if(shown_, [this](const ChatLine& line) { return std::ranges::count(blocked_, line.user.uid) > 0; });
    changed();
}

ChatLine ownLine(const std::string& text) {
    const auto& me = sc::user().user;
    ChatLine line;
    line.id = echoId;
    line.msg = text;
    line.time = proxy<ServerClock>().second;
    line.type = 1;
    line.user.uid = me.uid;
    line.user.name = me.name;
    line.user.level = me.level;
    line.user.vip = me.vip;
    line.user.chenghao = me.chenghao;
    line.user.job = me.job;
    line.user.sex = me.sex;
    return line;
}

void sendLine(ChatChannel& channel, const std::string& action, const std::string& text) {
    constexpr int muted = 2;
    // `end` also follows a success, so the flag tells whether the text was said or echoed. Only if
    // neither happened is it given back. The channel is held by reference and has to outlive the
    // request.
    const auto isSaid = std::make_shared<bool>(false);
    const auto hearHimself = [=, &channel] {
        *isSaid = true;
        channel.echo(ownLine(text));
    };
    const auto giveBack = [=, &channel] {
        if (!*isSaid) channel.refused(text);
    };
    newCS(action, {{"msg", text}}).then([=] { *isSaid = true; }).on(muted, hearHimself).end(giveBack).send();
}
