#pragma once

#include <deque>
#include <map>

#include "engine/math/Pose.h"

class VehicleController;

// Where another player's vehicle can be. He tells its place himself, and there it is shown; but what it hits, takes and lays is judged
// from a place that follows the told one no faster than the vehicle can move, and jumps only to a spawn point.
class Place {
public:
    // `sentAt` is when its owner says that he has sent it.
    static void Follow(VehicleController& vehicle, Vec3 told, double sentAt);        // with each state
    static bool Return(VehicleController& vehicle, Vec3 spawnPoint, double sentAt);  // its owner puts it there; false if that can't be

    // Whether one vehicle can have hit another, from where both have been lately. A shot passes surfaces from behind, so who has sunk into
    // the ground, a rock or a house could fire out of it, and nobody could fire in. Such hits are refused: this looks from the victim.
    static bool HadLineOfFire(VehicleController& attacker, VehicleController& victim);
    static void Note(VehicleController& vehicle);  // each frame: where it is now

private:
    friend Vec3 PlaceOf(VehicleController& vehicle);
    friend float FastestOf(VehicleController& vehicle);
    friend float ReachOf(VehicleController& vehicle);
    friend bool IsWithin(VehicleController& vehicle, Vec3 place, float reach);
    static Place& Of(VehicleController& vehicle);

    struct Past {
        double time = 0;
        Vec3 gun;
        Box body;
        float unseen = 0;  // metres that it may have come since its owner had told of it
    };
    static Past NowOf(VehicleController& vehicle);
    static float Unseen(VehicleController& vehicle, double since);  // metres that it may have come in `since` seconds without news

    Vec3 place;
    float fastest = 0;                  // metres a second; 0: not reckoned yet
    float spare = 0;                    // metres that it hasn't moved, though it could
    double toldAt = -INFINITY;          // real time
    double returnedAt = 0;              // on the room server's clock
    std::deque<Past> past;              // the newest first
    std::map<int, double> closedUntil;  // by victim: the time until which there was no line of fire to him
};

Vec3 PlaceOf(VehicleController& vehicle);
float FastestOf(VehicleController& vehicle);  // metres a second, also when it is thrown about or falls
float ReachOf(VehicleController& vehicle);    // metres by which it may be elsewhere than PlaceOf
bool IsWithinReach(VehicleController& vehicle, Vec3 place);
bool IsWithin(VehicleController& vehicle, Vec3 place, float reach);  // now, or lately
