#pragma once

#include <map>
#include <random>
#include <string>

#include "engine/input/InputScript.h"

// Plays like a small child, for the script's lines `roam` and `go home`: taps, drags, types and presses keys by chance, and likes best
// what it hasn't touched yet. Each deed is logged as the script's line that does it. It never agrees to quit.
class RandomHands {
public:
    // Both are called once a frame, and say why they aren't done.
    std::string Roam(double seconds);
    std::string GoHome();  // to the main menu, from wherever it is

private:
    bool TakeTurn(double pause);  // goes on with the last deed; true when it is time for another, `pause` seconds later
    void Do(const std::string& deed, const std::string& remark = {});
    enum class Items { Any, WaysOut };
    bool TapItem(Items among);  // false: there is none
    void DoAnything();
    std::string AnyPlace();
    int Below(int limit);

    InputScript hands{"", "random hands"};
    std::optional<std::mt19937> random;  // its own, so that it doesn't change the game's luck
    std::map<std::string, int> taps;     // by the item's path
    std::string whereabouts;
    double nextDeed = 0;
    std::optional<double> began;  // when the script's present line did
};
