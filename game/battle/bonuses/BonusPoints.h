#pragma once

#include <map>
#include <optional>
#include <set>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

// The points where a map's bonuses may stand: its children, each with a number in its name.
class BonusPoints : public Component {
public:
    struct Point {
        int index = 0;
        Vec3 position;
    };

    static inline Ref<BonusPoints> instance;

    static std::optional<Point> GetRandomPoint();  // none if all are occupied
    static bool IsAt(int index, Vec3 position);
    static void LockPoint(int index);
    static void UnlockPoint(int index);

    void WhenWoken() override;

private:
    std::map<int, Ref<SceneObject>> points;
    std::set<int> occupied;
};
