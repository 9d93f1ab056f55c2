#pragma once

#include <deque>
#include <map>

#include "engine/math/Pose.h"

class VehicleController;

namespace Peers {
// Where another player's vehicle can be. It is shown where its owner says it is. But what it hits, takes and lays is judged from a place
// that follows the reported one no faster than the vehicle can move, and only jumps to spawn points.
class Place {
public:
    // `sentAt` is the time of sending, according to its owner.
    static void Follow(VehicleController& vehicle, Vec3 told, double sentAt);        // with each state
    static bool Return(VehicleController& vehicle, Vec3 spawnPoint, double sentAt);  // its owner puts it there; false if that is impossible

    // Whether one vehicle can have hit another, judging by where both have been lately. Shots pass through surfaces from behind, so a
    // vehicle that has sunk into the ground, a rock or a house could fire out of it while nobody could fire in. Such hits are refused by
    // looking from the victim's side.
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
        float unseen = 0;  // metres that it may have moved since its owner's last report
    };
    static Past NowOf(VehicleController& vehicle);
    static float Unseen(VehicleController& vehicle, double since);  // metres that it may have moved in `since` seconds without news

    Vec3 place;
    float fastest = 0;                  // metres a second; 0: not calculated yet
    float saved = 0;                    // metres that it hasn't moved, although it could have
    double toldAt = -INFINITY;          // real time
    double returnedAt = 0;              // on the room server's clock
    std::deque<Past> past;              // the newest first
    std::map<int, double> closedUntil;  // by victim: until when there was no line of fire
};

Vec3 PlaceOf(VehicleController& vehicle);
float FastestOf(VehicleController& vehicle);  // metres a second, even when it is thrown about or falls
float ReachOf(VehicleController& vehicle);    // how many metres it may be away from PlaceOf
bool IsWithinReach(VehicleController& vehicle, Vec3 place);
bool IsWithin(VehicleController& vehicle, Vec3 place, float reach);  // now, or lately
}
