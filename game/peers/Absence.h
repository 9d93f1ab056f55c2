#pragma once

#include <cmath>
#include <optional>
#include <set>

struct PlayerStat;

// What this game has missed of a battle: before its player came, and while his line was cut. It can only guess what the others have won
// meanwhile, and believes each of them the most that can be.
class Absence {
public:
    void Begin();  // his line is cut
    double End();  // he is in a room, for the first time or again. Gives the most points that one can have won in this absence
    void Watch();  // once a second
    void NoteBot(int profile) { fromBefore.insert(profile); }  // that was there when he came

    bool HasJustCome() const;  // for the first time or again: news of what happened before may still follow
    bool IsNewHere() const;    // for the first time only: he has yet to learn what happened before
    bool WasAway() const { return lastSeen.has_value(); }

    // ---- Of somebody whom this game sees for the first time
    bool MayHaveFoughtIn(const PlayerStat& row) const;
    double MostPoints() const { return mostPoints; }

    double MostPointsOfGone() const;  // of all together who have left

    // What one can win until his lost line is noticed.
    static double MostPointsInMoments();
    // Whether somebody whom the room has lost then can still come back.
    static bool CanComeBackSince(double time);

private:
    void NoteKeptPlaces();

    // On the game's own clock, since another server's begins anew.
    std::optional<double> lastSeen;  // when the battle was last heard of before the connection was lost; none: it never was
    double cameAt = -INFINITY;       // for the first time, or back
    double mostPoints = 0;
    double seconds = 0;        // of all absences
    std::set<int> fromBefore;  // by profile: bots, and those whose line was cut when he came
};
