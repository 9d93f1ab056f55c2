/*
 * Random draws, a rounding and a pulsing value for the whole game. All draws here take their
 * numbers from the one generator in Random, so each of them moves the sequence on for the others.
 */
#include "game/foundation/tools/MiscTools.h"

#include <chrono>
#include <cmath>
#include <ctime>
#include <numeric>

#include "engine/objects/Now.h"

std::mt19937& MiscTools::Random() {
    static std::mt19937 random(unsigned(std::chrono::system_clock::now().time_since_epoch().count()));
    return random;
}

int MiscTools::RandomBetween(int first, int last) {
    return std::uniform_int_distribution(first, last)(Random());
}

// The end must be at least 1, or the range would be empty.
int MiscTools::RandomBelow(int end) {
    return RandomBetween(0, end - 1);
}

float MiscTools::RandomBetween(float first, float last) {
    return std::uniform_real_distribution(first, last)(Random());
}

int MiscTools::GetRandomIndex(std::span<const int> probabilities) {
    const int total = std::accumulate(probabilities.begin(), probabilities.end(), 0);
    if (total <= 0) return 0;
    // With the weights 1, 0 and 3, a draw of 1 gives index 0 and 2 to 4 give index 2. Starting at
    // 1 keeps a weight of 0 from being drawn.
    int draw = RandomBetween(1, total);
    for (size_t i = 0; i < probabilities.size(); ++i)
        if ((draw -= probabilities[i]) <= 0) return int(i);
    return int(probabilities.size()) - 1;
}

int MiscTools::GetRandomPlace(std::span<const int> probabilities) {
    if (std::accumulate(probabilities.begin(), probabilities.end(), 0) > 0) return GetRandomIndex(probabilities);
    // Searching from the back finds the last of equal weights.
    const auto heaviest = std::max_element(probabilities.rbegin(), probabilities.rend());
    if (heaviest == probabilities.rend() || *heaviest < 0) return -1;
    return int(probabilities.rend() - heaviest) - 1;
}

int MiscTools::Round(int value, int step, bool alwaysDown) {
    if (step == 0) return 0;
    const int half = step / 2;
    // With step 5, 19 becomes 17 and goes down to 15, while 15 becomes 13 and returns to 15.
    if (alwaysDown) value -= half;
    const int remainder = value % step;
    return value - remainder + (remainder > half ? step : 0);
}

float MiscTools::GetFadingAlpha(float interval, float minValue, float initialTime) {
    const float x = (float(Now::time) / interval - initialTime) * 2 + 1;
    return 1 - (1 - minValue) * 0.5f + (1 - minValue) * (std::cos(x) * 0.5f);
}
