#include "painters.h"

namespace art {

const std::map<std::string_view, Painter>& painters() {
    static const std::map<std::string_view, Painter> all = {
        {"frame", {frame, "kit.cpp"}},
        {"title", {title, "kit.cpp"}},
        {"sheet", {sheet, "kit.cpp"}},
        {"plate", {plate, "kit.cpp"}},
        {"button", {button, "kit.cpp"}},
        {"round", {round, "kit.cpp"}},
        {"tab", {tab, "kit.cpp"}},
        {"bar", {bar, "kit.cpp"}},
        {"field", {field, "kit.cpp"}},
        {"check", {check, "kit.cpp"}},
        {"dot", {dot, "kit.cpp"}},
        {"bubble", {bubble, "kit.cpp"}},
        {"divider", {divider, "kit.cpp"}},
        {"shade", {shade, "kit.cpp"}},
        {"seal", {seal, "kit.cpp"}},
        {"words", {words, "kit.cpp"}},
        {"figure", {figure, "person.cpp"}},
        {"head", {head, "person.cpp"}},
        {"playerHead", {playerHead, "person.cpp"}},
        {"playerRobe", {playerRobe, "person.cpp"}},
        {"house", {house, "places.cpp"}},
        {"nameBoard", {nameBoard, "places.cpp"}},
        {"titleScene", {titleScene, "places.cpp"}},
        {"item", {item, "items.cpp"}},
        {"symbol", {symbol, "items.cpp"}},
        {"backdrop", {backdrop, "scenes.cpp"}},
        {"ground", {ground, "scenes.cpp"}},
        {"grove", {grove, "scenes.cpp"}},
        {"treeline", {treeline, "scenes.cpp"}},
        {"distance", {distance, "scenes.cpp"}},
        {"room", {room, "rooms.cpp"}},
        {"medal", {medal, "signs.cpp"}},
        {"vip", {vip, "signs.cpp"}},
        {"card", {card, "signs.cpp"}},
        {"wheel", {wheel, "signs.cpp"}},
        {"rays", {rays, "signs.cpp"}},
        {"arch", {arch, "signs.cpp"}},
        {"nothing", {nothing, "signs.cpp"}},
        {"chest", {chest, "signs.cpp"}},
        {"letter", {letter, "signs.cpp"}},
        {"tag", {tag, "signs.cpp"}},
        {"roundHead", {roundHead, "person.cpp"}},
        {"silhouette", {silhouette, "person.cpp"}},
        {"residence", {residence, "places.cpp"}},
        {"medallion", {medallion, "items.cpp"}},
        {"effect", {effect, "effects.cpp"}},
        {"soldier", {soldier, "effects.cpp"}},
        {"cloud", {cloud, "scenes.cpp"}},
    };
    return all;
}

}  // namespace art
