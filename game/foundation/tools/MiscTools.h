#pragma once

#include <algorithm>
#include <cstdint>
#include <random>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// Tools that the whole game shares: random numbers and roundings. MiscToolsNumbers.h has those for numbers that players read,
// MiscToolsScene.h those for objects and screens, MiscToolsLooks.h those for texts and sprites.
namespace MiscTools {
inline constexpr double unixOrigin = 0;  // when the VIP status of players who have none is said to have ended

// The only source of random numbers on the main thread.
std::mt19937& Random();
int RandomBelow(int end);                // from 0
int RandomBetween(int first, int last);  // both included
float RandomBetween(float first, float last);
int GetRandomIndex(std::span<const int> probabilities);  // by weight; 0 when all weights are 0

// Draws `count` values. The chance of each is the weight at the same index. If all weights are 0, each draw gives the last
// value, while GetRandomIndex gives the first index. Without weights, each draw gives an empty value.
template <class T>
std::vector<T> GetRandomFromSeveral(std::span<const int> probabilities, std::span<const T> values, int count = 1);
// Draws an index in the same way: the last one if all weights are 0, and -1 if there are no weights or all are negative.
int GetRandomPlace(std::span<const int> probabilities);

template <class List>
void Shuffle(List& list) {
    for (int n = int(list.size()); n > 1;) {
        const int k = RandomBelow(n--);
        std::swap(list[k], list[n]);
    }
}

// Rounds to a multiple of the step; an exact half goes down. With `alwaysDown`, even an exact multiple of an even step goes one step lower.
// Without it, values below 0 are always rounded up.
int Round(int value, int step, bool alwaysDown = false);

// Swings with the game's time between `minValue` and 1, once in about three `interval`s. `initialTime` only shifts the phase.
float GetFadingAlpha(float interval, float minValue, float initialTime);
}

template <class T>
std::vector<T> MiscTools::GetRandomFromSeveral(std::span<const int> probabilities, std::span<const T> values, int count) {
    std::vector<T> drawn;
    for (int i = 0; i < count; ++i) {
        const int place = GetRandomPlace(probabilities);
        drawn.push_back(place >= 0 && place < std::ssize(values) ? values[place] : T{});
    }
    return drawn;
}
