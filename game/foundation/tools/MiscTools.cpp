#include "game/foundation/tools/MiscTools.h"

#include <openssl/evp.h>

#include <chrono>
#include <cmath>
#include <ctime>
#include <numeric>
#include <stdexcept>

#include "engine/objects/Now.h"

std::mt19937& MiscTools::Random() {
    static std::mt19937 random(unsigned(std::chrono::system_clock::now().time_since_epoch().count()));
    return random;
}

int MiscTools::RandomBetween(int first, int last) {
    return std::uniform_int_distribution(first, last)(Random());
}

int MiscTools::RandomBelow(int end) {
    return RandomBetween(0, end - 1);
}

float MiscTools::RandomBetween(float first, float last) {
    return std::uniform_real_distribution(first, last)(Random());
}

int MiscTools::GetRandomIndex(std::span<const int> probabilities) {
    const int total = std::accumulate(probabilities.begin(), probabilities.end(), 0);
    if (total <= 0) return 0;
    int draw = RandomBetween(1, total);
    for (size_t i = 0; i < probabilities.size(); ++i)
        if ((draw -= probabilities[i]) <= 0) return int(i);
    return int(probabilities.size()) - 1;
}

int MiscTools::GetRandomPlace(std::span<const int> probabilities) {
    if (std::accumulate(probabilities.begin(), probabilities.end(), 0) > 0) return GetRandomIndex(probabilities);
    const auto heaviest = std::max_element(probabilities.rbegin(), probabilities.rend());
    if (heaviest == probabilities.rend() || *heaviest < 0) return -1;
    return int(probabilities.rend() - heaviest) - 1;
}

int MiscTools::Round(int value, int step, bool alwaysDown) {
    if (step == 0) return 0;
    const int half = step / 2;
    if (alwaysDown) value -= half;
    const int remainder = value % step;
    return value - remainder + (remainder > half ? step : 0);
}

std::string MiscTools::Base64Encode(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // the library ends it with a zero
    const int length = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), reinterpret_cast<const unsigned char*>(bytes.data()),
                                       int(bytes.size()));
    text.resize(size_t(length));
    return text;
}

std::string MiscTools::Base64Decode(std::string_view text) {
    std::string bytes(text.size() / 4 * 3, '\0');
    const int length = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), reinterpret_cast<const unsigned char*>(text.data()),
                                       int(text.size()));
    // The padding is decoded as zeros.
    const auto padding = text.size() - std::min(text.find_last_not_of('=') + 1, text.size());
    if (length < 0 || padding > size_t(length)) throw std::invalid_argument("not Base64");
    bytes.resize(size_t(length) - padding);
    return bytes;
}

float MiscTools::GetFadingAlpha(float interval, float minValue, float initialTime) {
    const float x = (float(Now::time) / interval - initialTime) * 2 + 1;
    return 1 - (1 - minValue) * 0.5f + (1 - minValue) * (std::cos(x) * 0.5f);
}
