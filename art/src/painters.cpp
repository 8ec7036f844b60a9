#include "painters.h"
#include <vector>

namespace art {

const std::map<std::string_view, Painter>& painters() {
    using Row = std::pair<std::string_view, Paint>;
    static const std::map<std::string_view, std::vector<Row>> bySource = {
        {"kit.cpp",
         {{"frame", frame},
          {"title", title},
          {"sheet", sheet},
          {"plate", plate},
          {"button", button},
          {"round", round},
          {"tab", tab},
          {"bar", bar},
          {"field", field},
          {"check", check},
          {"dot", dot},
          {"bubble", bubble},
          {"divider", divider},
          {"shade", shade},
          {"seal", seal},
          {"words", words},
          {"beam", beam},
          {"cover", cover}}},
        {"person.cpp",
         {{"figure", figure},
          {"head", head},
          {"playerHead", playerHead},
          {"playerRobe", playerRobe},
          {"roundHead", roundHead},
          {"silhouette", silhouette}}},
        {"places.cpp",
         {{"house", house}, {"nameBoard", nameBoard}, {"titleScene", titleScene}, {"residence", residence}}},
        {"items.cpp", {{"item", item}, {"symbol", symbol}, {"medallion", medallion}, {"emblem", emblem}}},
        {"scenes.cpp",
         {{"backdrop", backdrop},
          {"ground", ground},
          {"grove", grove},
          {"treeline", treeline},
          {"distance", distance},
          {"cloud", cloud}}},
        {"outings.cpp", {{"campaignMap", campaignMap}, {"battlefield", battlefield}, {"festival", festival}}},
        {"rooms.cpp", {{"room", room}, {"furniture", furniture}}},
        {"signs.cpp",
         {{"medal", medal},
          {"vip", vip},
          {"card", card},
          {"wheel", wheel},
          {"rays", rays},
          {"arch", arch},
          {"nothing", nothing},
          {"chest", chest},
          {"letter", letter},
          {"tag", tag},
          {"spotlight", spotlight},
          {"ringBar", ringBar},
          {"star", star},
          {"dice", dice}}},
        {"effects.cpp", {{"effect", effect}, {"soldier", soldier}}},
    };
    static const auto all = [] {
        std::map<std::string_view, Painter> result;
        for (const auto& [source, rows] : bySource)
            for (const auto& [name, paint] : rows) result[name] = {paint, source};
        return result;
    }();
    return all;
}

void paintPart(Canvas& canvas, Paint paint, Box place, double scale, const Values& values) {
    Canvas piece(static_cast<int>(place.width / scale), static_cast<int>(place.height / scale));
    paint(piece, values);
    canvas.image(piece, place);
}

}  // namespace art
