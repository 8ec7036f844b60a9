/*
 * Asks the player before something is done. `askAt` repeats its question until the price he agreed
 * to still holds; `confirm` remembers open questions in a proxy, so that the same one does not
 * stand there twice.
 */
#include <set>
#include "gameui/keys.h"
#include "gameui/price.h"
#include "sornmvc/text.h"

namespace {
struct OpenQuestions : Proxy {
    std::set<std::string> keys;
};
}  // namespace

Buttons sureOrCancel(std::function<void()> sure, std::function<void()> cancel) {
    return {{lang("fight.sure"), std::move(sure)}, {lang("marry.cancle"), std::move(cancel)}};
}

void askAt(const Price& price, const Question& ask, const std::function<void()>& yes) {
    const auto shown = price();
    if (!shown) return;
    ask(*shown, [=] {
        // Read 50, now 60: he is asked again with 60. Now 0: `yes` runs at once. No price any more
        // differs from both, and the new `askAt` returns without a question.
        const auto now = price();
        if (now != shown && now != 0) askAt(price, ask, yes);
        else if (yes) yes();
    });
}

void confirm(std::string_view question, std::function<void()> yes) { confirm(question, {}, std::move(yes)); }

void confirm(std::string_view question, std::initializer_list<TextArgument> arguments, std::function<void()> yes) {
    auto& open = proxy<OpenQuestions>().keys;
    const std::string key(question);
    // The key is the question without its arguments; while it is open, a second call is dropped
    // together with its `yes`.
    if (!open.insert(key).second) return;
    const auto agree = [&open, key, yes = std::move(yes)] {
        // Released before `yes` runs, so that `yes` may ask the same question again.
        open.erase(key);
        yes();
    };
    Texts texts;
    for (const auto& argument : arguments) texts.push_back(argument.text);
    popup(langWith(question, texts), sureOrCancel(agree, [&open, key] { open.erase(key); }));
}
