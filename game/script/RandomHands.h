#pragma once

#include <map>
#include <random>
#include <string>

#include "engine/input/InputScript.h"

// Plays like a small child, for the script's lines `roam` and `go home`: taps, drags, types and presses keys at random, and prefers what it
// hasn't touched yet. Each action is logged as the script line that repeats it. It never agrees to quit.
class RandomHands {
public:
    // Both are called once a frame, and return the reason why they aren't done yet.
    std::string Roam(double seconds);
    std::string GoHome();  // to the main menu, from anywhere

private:
    bool TakeTurn(double pause);  // continues the last action; returns whether it is time for another, `pause` seconds later
    void Do(const std::string& action, const std::string& remark = {});
    enum class Items { Any, WaysOut };
    bool TapItem(Items among);  // returns false if there is none
    void DoAnything();
    std::string AnyPlace();
    int Below(int limit);

    InputScript hands{"", "random hands"};
    std::optional<std::mt19937> random;  // its own, so that it doesn't affect the game's random numbers
    std::map<std::string, int> taps;     // by the item's path
    std::string whereabouts;
    double nextAction = 0;
    std::optional<double> began;  // when the script's current line began
};
