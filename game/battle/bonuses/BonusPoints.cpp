#include "game/battle/bonuses/BonusPoints.h"

#include <charconv>

#include "engine/data/SceneClass.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/MiscTools.h"

SCENE_CLASS(BonusPoints, Component)

// "Point12" gives 12. A name with anything after its first number, such as "Point1a", gives 0.
static int NumberIn(const std::string& name) {
    const char* end = name.data() + name.size();
    int number = 0;
    const auto read = std::from_chars(name.data() + std::min(name.find_first_of("0123456789"), name.size()), end, number);
    return read.ptr == end ? number : 0;
}

void BonusPoints::WhenWoken() {
    instance = this;
    for (const auto& child : object.Children())
        if (const int number = NumberIn(child->name); !points.emplace(number, child).second)
            DT::LogError("Invalid bonus point number ({0})", number);
}

std::optional<BonusPoints::Point> BonusPoints::GetRandomPoint() {
    if (!instance) return {};
    std::vector<Point> free;
    for (const auto& [index, point] : instance->points)
        if (!instance->occupied.contains(index)) free.push_back({index, point->Position()});
    if (free.empty()) return {};
    return free[MiscTools::RandomBelow(int(free.size()))];
}

bool BonusPoints::IsAt(int index, Vec3 position) {
    constexpr float tolerance = 1;  // metres
    if (!instance) return false;
    const auto point = instance->points.find(index);
    return point != instance->points.end() && Distance(point->second->Position(), position) < tolerance;
}

void BonusPoints::LockPoint(int index) {
    if (instance) instance->occupied.insert(index);
}

void BonusPoints::UnlockPoint(int index) {
    if (instance) instance->occupied.erase(index);
}
