// Every object lies in one named layer; cameras, touches and physics choose theirs with a mask. A layer exists once it is named.
#pragma once
#include <cstdint>
#include <initializer_list>
#include <string_view>

namespace engine {

class Node;

struct Layer {
    Layer() = default; // "Default"
    explicit Layer(std::string_view name);
    bool operator==(const Layer&) const = default;
    std::uint8_t index = 0;
};

// In a file: a list of names, or "all".
struct LayerMask {
    static LayerMask Of(std::initializer_list<std::string_view> names);
    bool Has(Layer layer) const { return bits >> layer.index & 1; }
    LayerMask With(Layer layer) const { return {bits | 1ull << layer.index}; }
    LayerMask Without(Layer layer) const { return {bits & ~(1ull << layer.index)}; }
    bool operator==(const LayerMask&) const = default;
    std::uint64_t bits = ~0ull;
};

void Read(Layer& layer, const Node& from);
void Read(LayerMask& mask, const Node& from);

}
