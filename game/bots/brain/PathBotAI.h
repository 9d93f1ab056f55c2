#pragma once

#include "engine/navigation/NavigationPath.h"
#include "game/bots/brain/BotAI.h"

// A brain that finds its way over the map's navigation mesh and follows it from corner to corner. How its vehicle is steered to a
// corner is told by the kinds: TankBotAI and HelicopterBotAI.
class PathBotAI : public BotAI {
public:
    NavigationPath Path;  // its first corner is where the vehicle was

protected:
    PathBotAI(Ref<VehicleController> vehicle, int aroundTarget);  // metres within which it draws a destination near its target

    // Where to.
    void FindPositionToMove() override;
    virtual Vec3 PlaceAtTarget();  // near which it wants to be while it has one
    bool FindPath() override;
    virtual Vec3 Underneath(Vec3 point) const { return point; }  // where the mesh is asked about a point

    // On the way.
    bool FollowPath();       // false when there is no corner to steer for in this frame
    bool IsWaiting() const;  // a tutorial's opponent that has come to where the learner can aim at it
    bool IsAtWaypoint() const;
    Vec3 DirectionToWaypoint() const;  // of length 1, in the vehicle's frame
    void Travel() override;

    const int walkableMask;

private:
    const int aroundTarget;
};
