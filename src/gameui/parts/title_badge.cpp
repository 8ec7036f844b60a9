/*
 * Shows a title's picture, or hides it and shows a text in the label instead.
 */
#include "gameui/parts/title_badge.h"
#include "gameui/effects.h"
#include "gameui/pictures.h"
#include "gameui/titles.h"

bool showTitleBadge(const Node& image, Id title, const Node& label, std::string_view otherwise) {
    constexpr Id shiningTitle = 22;
    const bool hasBadge = image && getIsShowChengHao(title);
    image.visible(hasBadge);
    label.visible(!hasBadge).text(otherwise);
    if (hasBadge) image.image(getUserTitle1IconUrl(title)).as<Picture>().natural();

    // A row used again may still have the light of its last title: it goes when the title differs,
    // and is not added twice.
    const Node light = image.find("titleLight");
    if (!hasBadge || title != shiningTitle) light.remove();
    else if (!light) loop(image.clip(true), "gongbushaoguang").name("titleLight");
    return hasBadge;
}
