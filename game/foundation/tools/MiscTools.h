#pragma once

#include <algorithm>
#include <cstdint>
#include <random>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "game/foundation/time/DateTime.h"

// Tools that the whole game shares: time stamps, chance, numbers. MiscToolsScene.h has those for objects and screens,
// MiscToolsLooks.h those for texts and sprites.
namespace MiscTools {
inline constexpr double unixOrigin = 0;  // long past: the VIP status of who has none ended then

// The one source of chance on the main thread.
std::mt19937& Random();
int RandomBelow(int end);                // from 0
int RandomBetween(int first, int last);  // both included
float RandomBetween(float first, float last);
int GetRandomIndex(std::span<const int> probabilities);  // by weight; 0 when all weights are 0

// `count` values, each drawn by the weight at its place. When all weights are 0 it is the last value, not the first as above;
// without weights it is an empty one.
template <class T>
std::vector<T> GetRandomFromSeveral(std::span<const int> probabilities, std::span<const T> values, int count = 1);
// The same draw: the last place when all weights are 0, and -1 without a weight of 0 or more.
int GetRandomPlace(std::span<const int> probabilities);

template <class List>
void Shuffle(List& list) {
    for (int n = static_cast<int>(list.size()); n > 1;) {
        const int k = RandomBelow(n--);
        std::swap(list[k], list[n]);
    }
}

// To a multiple of the step; an exact half goes down. `alwaysDown` takes even an exact multiple of an even step one lower.
// Without it, what is below 0 goes up.
int Round(int value, int step, bool alwaysDown = false);
std::string GetCultureSpecificFormatOfNumber(long long number);  // for the player: "1,234,567"

std::string Base64Encode(std::string_view bytes);
std::string Base64Decode(std::string_view text);  // throws std::invalid_argument

// Swings with the game's time between `minValue` and 1, once in about three `interval`s. `initialTime` only shifts the swing.
float GetFadingAlpha(float interval, float minValue, float initialTime);

// Spare: nothing calls these.
// Stamps count seconds from 1971.
double ConvertToUnixTimestamp(DateTime date);  // whole seconds, rounded down
DateTime ConvertFromUnixTimestamp(double timestamp);
DateTime TimestampToDate(double timestamp, bool toUTC = false);  // otherwise as the clocks of the device's time zone read
inline float InvertSign(float value) {
    return -value;
}
template <class Pointer>
std::string CheckIfNull(const Pointer& obj, const std::string& name) {  // for debugging
    return name + (obj ? " is NOT NULL" : " is NULL");
}
inline bool IsDeviceAppleIphone() {
    return false;
}
template <class Predicate>
int FindFirstInString(std::string_view str, const Predicate& predicate) {  // -1 when no character is such
    const auto found = std::find_if(str.begin(), str.end(), predicate);
    return found == str.end() ? -1 : static_cast<int>(found - str.begin());
}
bool Try(float probability);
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
