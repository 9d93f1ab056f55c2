#pragma once

#include "engine/navigation/NavigationPath.h"
#include "game/bots/brain/BotAI.h"

// A brain that finds its way over the map's navigation mesh and follows it from corner to corner. Its subclasses, TankBotAI and
// HelicopterBotAI, know how to steer to a corner.
class PathBotAI : public BotAI {
public:
    NavigationPath Path;  // its first corner is where the vehicle was

protected:
    PathBotAI(Ref<VehicleController> vehicle, int aroundTarget);  // how many metres from its target it may go

    // Choosing a destination.
    void FindPositionToMove() override;
    virtual Vec3 PlaceAtTarget();  // where it wants to be while it has a target
    bool FindPath() override;
    virtual Vec3 Underneath(Vec3 point) const { return point; }  // the point to look up on the mesh instead

    // Following the path.
    bool FollowPath();       // false if there is no corner to steer to in this frame
    bool IsWaiting() const;  // it is a learner's opponent, and has arrived where the learner can aim at it
    bool IsAtWaypoint() const;
    Vec3 DirectionToWaypoint() const;  // a unit vector in the vehicle's local space
    void Travel() override;

    const int walkableMask;

private:
    const int aroundTarget;
};
