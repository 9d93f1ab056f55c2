#pragma once

#include <set>

#include "engine/input/Key.h"
#include "engine/navigation/NavigationPath.h"
#include "engine/objects/Component.h"

class VehicleController;

// Plays a tank, a plane or a helicopter by its keys, about as well as a newcomer: it makes for the nearest enemy, is slow to react and
// never takes cover. A tank stands still to shoot. In training it goes where the arrow points.
// A clumsy one drives about as it likes and shoots too soon: a beginner in his first hour, who hits with a quarter of his shots. In the
// air, where the guns aim for him, he doesn't see for most of the time where the others are.
class Autopilot : public Component {
public:
    static Ref<VehicleController> NearestEnemy();  // of the player's vehicle, in play

    bool isClumsy = false;

    void EachFrame() override;
    void WhenDestroyed() override { Hold({}); }

private:
    void Drive(VehicleController& me, Vec3 goal, std::set<Key>& keys);
    void Wander(std::set<Key>& keys);
    bool GoAstray();
    void Aim(VehicleController& me, Vec3 goal, std::set<Key>& keys);
    void Fly(VehicleController& me, Vec3 goal, std::set<Key>& keys);
    void Hover(VehicleController& me, Vec3 goal, std::set<Key>& keys);
    void Hold(const std::set<Key>& keys);

    std::set<Key> held;
    NavigationPath path;
    std::set<Key> wandering;
    double nextLook = 0, backsUntil = 0, lastRolled = 0, wandersUntil = 0;
};
