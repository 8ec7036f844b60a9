/*
 * Makes the layers as large as the stage and removes them at the end. The order of the members in
 * the header is the order of adding.
 */
#include "sornmvc/stage.h"
#include "sornmvc/process.h"

static engine::Node layer(std::string_view name) {
    const engine::Node all = process().scene.stage();
    return all.add(engine::group(all.size())).anchor(0, 0).place(0, 0).name(name);
}

StageLayers::StageLayers() : root(layer("root")), guide(layer("guide")), top(layer("top")), super(layer("super")) {}

StageLayers::~StageLayers() {
    for (const auto& layer : {root, guide, top, super}) layer.remove();
}

StageLayers& stage() { return proxy<StageLayers>(); }
