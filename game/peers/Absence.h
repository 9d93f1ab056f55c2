#pragma once

#include <cmath>
#include <optional>
#include <set>

struct PlayerStat;

// What this game has missed of a battle, before its player joined and while the connection was lost. It can only guess what the others have
// won meanwhile, and believes each of them the most that is possible.
class Absence {
public:
    void Begin();  // the connection was lost
    double End();  // the player has joined or rejoined. Returns the most points that anybody can have won in this absence
    void Watch();  // once a second
    void NoteBot(int profile) { fromBefore.insert(profile); }  // bots that were there when the player joined

    bool HasJustCome() const;  // for the first time or again: news of earlier events may still arrive
    bool IsNewHere() const;    // for the first time only: what happened before isn't known yet
    bool WasAway() const { return lastSeen.has_value(); }

    // ---- About a player or bot that this game sees for the first time
    bool MayHaveFoughtIn(const PlayerStat& row) const;  // whether they may have won points while this game was away
    double MostPoints() const { return mostPoints; }    // the most that they can have won then

    double MostPointsOfGone() const;  // of all players together who have left

    // What a player can win before their lost connection is noticed.
    static double MostPointsInMoments();
    // Whether a player who was lost at this time can still come back.
    static bool CanComeBackSince(double time);

private:
    void NoteKeptPlaces();

    // On the game's own clock, because another server has another clock.
    std::optional<double> lastSeen;  // when the battle was last heard of before the connection was lost; none if it never was
    double cameAt = -INFINITY;       // when the player last joined, for the first time or again
    double mostPoints = 0;
    double seconds = 0;        // of all absences
    std::set<int> fromBefore;  // by profile: bots that were there first, and players who had dropped by then
};
