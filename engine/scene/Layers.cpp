/*
 * Gives each layer name a small number, in the order in which names first turn up, and gathers
 * such numbers into 64-bit masks.
 */
#include "engine/scene/Layers.h"
#include "engine/base/Log.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Json.h"

namespace engine {

Layer::Layer(std::string_view name) {
    static std::vector<std::string> names{"Default"};
    const auto at = std::ranges::find(names, name) - names.begin();
    // A mask has 64 bits, so a 65th name is only logged, and its layer keeps index 0, "Default".
    if (at >= 64) {
        Log(LogLevel::Fault, "no room for another layer: " + std::string(name));
        return;
    }
    if (at == std::ssize(names)) names.emplace_back(name);
    index = std::uint8_t(at);
}

LayerMask LayerMask::Of(std::initializer_list<std::string_view> names) {
    LayerMask mask{0};
    for (const std::string_view name : names) mask = mask.With(Layer(name));
    return mask;
}

void Read(Layer& layer, const Node& from) {
    std::string name = "Default";
    Read(name, from);
    layer = Layer(name);
}

void Read(LayerMask& mask, const Node& from) {
    // A default mask has all its bits set, so "all" needs no more.
    mask = {};
    if (from.value == Json("all")) return;
    std::vector<Layer> layers;
    Read(layers, from);
    mask = {0};
    for (const Layer layer : layers) mask = mask.With(layer);
}

}
