/*
 * Stands between the client and another line and damages some of the replies on their way back.
 * send passes a request on; its answer is reported, perhaps spoiled, and put into held_. receive
 * hands out what is due, each reply as an event of the loop. Spoiling works on the held copy, so
 * the report still gets the body as it came. tell has to be set before the first answer, since an
 * empty std::function throws.
 */
#include "walk/mischief.h"
#include <algorithm>
#include "server/in_process.h"
#include "server/tree.h"
#include "sornmvc/process.h"

namespace walk {

// The order counts: spoilValue reports a text by its place here, so a text put in between
// renumbers those behind it.
const Texts& oddTexts() {
    const auto times = [](int count, std::string_view piece) {
        std::string text;
        while (count-- > 0) text += piece;
        return text;
    };
    static const Texts texts{"",
                             " ",
                             times(60, "长长的一句话，"),
                             times(300, "W"),
                             "<div fontcolor=#ff0000 fontsize=99999>大</div><img src=../none scale=-1 /><div",
                             "</div></div><div fontcolor=# fontsize=-1>小<img src=common/field.png scale=1e30 />",
                             "%s%d%<1><9>[ff0000]{0}#|&,:;_/\\\"'",
                             "一\n\n二\t🙂",
                             "0",
                             "-1",
                             "99999999999999999999",
                             "file:///etc/hosts",
                             "javascript:alert(1)",
                             "../../../../../../etc/hosts",
                             "<img src=/etc/hosts /><img src=../../../../../../etc/hosts />"};
    return texts;
}

// ---- the line

void Mischief::send(const engine::HttpRequest& request, Call call) {
    const std::string action = game_.actionOf(server::questionOf(request));
    line_->send(request, [this, action, call, patience = request.patience](const engine::HttpAnswer& answer) {
        Held reply{action, process().clock.step(), answer, call};
        tell(action, answer.body, dice.chance(percent) ? spoil(reply, patience) : "");
        held_.push_back(std::move(reply));
    });
}

void Mischief::receive() {
    line_->receive();
    // held_ is emptied first, as the body puts waiting replies back and a call may send requests
    // whose answers land there too; adding to the vector being walked would break the walk.
    for (Held& reply : std::exchange(held_, {}))
        if (reply.until > process().clock.step()) held_.push_back(std::move(reply));
        else
            process().loop.event([&] {
                if (saysItOtherwise && !reply.action.starts_with("/")) voice_.retell(reply.action, reply.answer.body);
                reply.call(reply.answer);
            });
}

void Mischief::end() {
    percent = 0;
    // With 0 as due step the next receive lets go of them. Harm already done to a held reply stays
    // in it.
    for (Held& reply : held_) reply.until = 0;
}

// ---- whole replies

std::string Mischief::spoil(Held& reply, double patience) {
    static constexpr const char* refusals[] = {R"({"s":0,"a":{"system":{"errror":{"msg":"不行"}}}})", R"({"s":0})",
                                               R"({"s":2})"};
    static constexpr const char* nonsense[] = {"<html>",   "{}", "[]", "null", R"({"a":7,"u":[[]],"s":"x"})",
                                               R"({"a":{)"};
    // Of 100 damaged replies about 12 are refused, 12 nonsense, 12 late, 4 silent, and 60 go on to
    // spoilValues. A roll of 38 is past 36 but not past 40, so silent.
    const std::int64_t roll = dice.between(1, 100);
    if (roll <= 12) return "refused: " + (reply.answer.body = dice.pick(refusals));
    if (roll <= 24) return "nonsense: " + (reply.answer.body = dice.pick(nonsense));
    if (roll <= 36) {
        reply.until += dice.between(5, 4 * engine::stepsPerSecond);
        return "late";
    }
    if (roll <= 40) {
        reply.until += dice.chance(25) ? engine::stepsOf(patience) : 1;  // or the line breaks at once
        reply.answer = {};
        return "silent";
    }
    return spoilValues(reply.answer.body);
}

// ---- values

namespace {
struct Member {
    std::string name;  // of a row: that of its list
    Json* value;
};
}  // namespace

/// What a list holds comes before the list, so emptying that pulls nothing from under a later member.
static void gather(Json& value, const std::string& name, std::vector<Member>& members) {
    // Rows have no names of their own and take that of their list. Objects are walked through but
    // not listed, so none is replaced as a whole.
    for (std::size_t i = 0; i < value.items.size(); ++i)
        gather(value.items[i], value.names.empty() ? name : value.names[i], members);
    if (value.kind != Json::Kind::object) members.push_back({name, &value});
}

/// A few names are drawn, so that a lone field is hit as often as a column of a long list.
std::string Mischief::spoilValues(std::string& body) {
    auto reply = Json::parse(body);
    std::vector<Member> members;
    if (reply) gather(*reply, "", members);
    std::map<std::string, int> percents;  // of the members of that name
    for (const Member& member : members) percents[member.name];
    const int oneIn = static_cast<int>(dice.between(2, 8));
    // With oneIn at 4 about a quarter of the names are hit, each in all its members or in about 30
    // of 100.
    for (auto& [name, share] : percents)
        if (dice.between(1, oneIn) == 1) share = dice.chance(50) ? 100 : 30;

    constexpr std::size_t longest = 300;
    constexpr std::string_view servers[] = {"Ser", "url"};  // with a wrong address they are away for good
    std::string harm;
    for (const auto& [name, value] : members) {
        const bool isServer = value->text.starts_with("http") && std::ranges::count(servers, name) > 0;
        if (isServer || !dice.chance(percents[name])) continue;
        const std::string made = spoilValue(*value);
        if (harm.size() < longest) harm += " " + name + "=" + made;
    }
    // Without harm the body isn't written anew, so it stays the same to the byte, also when it
    // couldn't be parsed.
    if (harm.empty()) return "";
    body = server::write(*reply);
    return "with" + harm;
}

std::string Mischief::spoilValue(Json& value) {
    static constexpr double numbers[] = {0, 0, 0, -1, -1, -1, 2147483648, 8999999999999999, -8999999999999999, 1e300};
    if (value.kind == Json::Kind::list) {
        value.items.clear();
        return "[]";
    }
    if (value.kind != Json::Kind::text) return toText((value = server::number(dice.pick(numbers))).number);
    // Has to be a reference into the table: its distance from the start gives the number in the
    // report, so the second text is text1.
    const std::string& odd = dice.pick(oddTexts());
    value.text = odd;
    return "text" + toText(&odd - oddTexts().data());
}

}  // namespace walk
