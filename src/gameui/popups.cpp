#include <set>
#include "gameui/keys.h"
#include "sornmvc/text.h"

namespace {
struct OpenQuestions : Proxy {
    std::set<std::string> keys;
};
}  // namespace

void confirm(std::string_view question, std::function<void()> yes) {
    auto& open = proxy<OpenQuestions>().keys;
    const std::string key(question);
    if (!open.insert(key).second) return;
    const auto agree = [&open, key, yes = std::move(yes)] {
        open.erase(key);
        yes();
    };
    popup(lang(question), {{lang("fight.sure"), agree}, {lang("marry.cancle"), [&open, key] { open.erase(key); }}});
}
