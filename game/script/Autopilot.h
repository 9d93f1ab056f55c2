#pragma once

#include <set>

#include "engine/input/Key.h"
#include "engine/navigation/NavigationPath.h"
#include "engine/objects/Component.h"

class VehicleController;

// Plays a tank, a plane or a helicopter by pressing its keys, about as well as a newcomer: it heads for the nearest enemy, is slow to react
// and never takes cover. A tank stops to shoot. In the battle tutorial it goes where the arrow points.
// A clumsy autopilot wanders about and shoots too soon, like beginners in their first hour, who hit with a quarter of their shots. In the
// air, where the guns aim by themselves, it doesn't notice the others most of the time.
class Autopilot : public Component {
public:
    static Ref<VehicleController> NearestEnemy();  // to the player's vehicle, and in play

    bool isClumsy = false;

    void EachFrame() override;
    void WhenDestroyed() override { Hold({}); }

private:
    void Drive(VehicleController& me, Vec3 goal, std::set<Key>& keys);
    void Wander(std::set<Key>& keys);
    bool GoAstray();  // false once it has noticed somebody
    void Aim(VehicleController& me, Vec3 goal, std::set<Key>& keys);
    void Fly(VehicleController& me, Vec3 goal, std::set<Key>& keys);
    void Hover(VehicleController& me, Vec3 goal, std::set<Key>& keys);
    void Hold(const std::set<Key>& keys);

    std::set<Key> held;  // keys that are down now
    NavigationPath path;
    std::set<Key> wandering;                                                // keys that a clumsy autopilot holds until `wandersUntil`
    double nextLook = 0, backsUntil = 0, lastRolled = 0, wandersUntil = 0;  // in Now::time
};
