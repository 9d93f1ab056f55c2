#pragma once

#include <cstdint>
#include <initializer_list>
#include <string_view>

// The world's 32 layers. They decide which colliders meet, and what a query looks for.
namespace Layers {
int Named(std::string_view name);  // -1 when there is no such layer
std::string_view Name(int layer);  // "" when it has none

constexpr uint32_t Bit(int layer) {
    return 1u << (layer & 31);  // -1 becomes 31, a layer without a name, which meets nothing
}
uint32_t Mask(std::initializer_list<std::string_view> names);
inline constexpr uint32_t All = ~0u;

uint32_t Meeting(int layer);  // the mask of all layers that meet this one
}
