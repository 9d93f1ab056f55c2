#include "engine/objects/Layers.h"

#include <iterator>

namespace {
constexpr std::string_view names[] = {"Default",    "Terrain",       "Water", "Player",   "Friend", "Enemy",  "Bot1",  "Bot2",
                                      "Bot3",       "Bot4",          "Bot5",  "Bot6",     "Bot7",   "Bot8",   "Bot9",  "CritZone",
                                      "TankBumper", "ParallelWorld", "Bonus", "OutOfMap", "2D",     "Sensor", "Debris"};

constexpr uint32_t Bits(std::initializer_list<std::string_view> wanted) {
    uint32_t mask = 0;
    for (size_t layer = 0; layer < std::size(names); ++layer)
        for (auto name : wanted)
            if (names[layer] == name) mask |= Layers::Bit(int(layer));
    return mask;
}

constexpr uint32_t vehicles = Bits({"Player", "Friend", "Enemy", "Bot1", "Bot2", "Bot3", "Bot4", "Bot5", "Bot6", "Bot7", "Bot8", "Bot9"});
constexpr uint32_t scenery = Bits({"Default", "Terrain"});
constexpr uint32_t zones = Bits({"Water", "Bonus", "OutOfMap", "CritZone", "Sensor"});  // what only vehicles touch
constexpr uint32_t debris = Bits({"Debris"});                                           // lands on the scenery, and blocks nothing else

constexpr uint32_t MeetingOf(uint32_t bit) {
    if (bit & scenery) return scenery | vehicles | debris;
    if (bit & debris) return scenery;
    if (bit & vehicles) return scenery | vehicles | zones;
    if (bit & zones) return vehicles;
    return 0;  // a bumper only marks its vehicle's size; ParallelWorld, 2D and unnamed layers meet nothing
}
}

int Layers::Named(std::string_view name) {
    for (size_t layer = 0; layer < std::size(names); ++layer)
        if (!name.empty() && names[layer] == name) return int(layer);
    return -1;
}

std::string_view Layers::Name(int layer) {
    return layer >= 0 && layer < int(std::size(names)) ? names[layer] : "";
}

uint32_t Layers::Mask(std::initializer_list<std::string_view> wanted) {
    return Bits(wanted);
}

uint32_t Layers::Meeting(int layer) {
    return MeetingOf(Bit(layer));
}
