#include "gameui/keys.h"
#include "sornmvc/text.h"

void confirm(std::string_view question, std::function<void()> yes) {
    popup(lang(question), {{lang("fight.sure"), std::move(yes)}, {lang("marry.cancle")}});
}
