#pragma once

#include <algorithm>
#include <vector>

// Returns the median of the last four values (the larger one of the middle two), so that a single outlier doesn't get through.
class MedianFilter {
public:
    float Add(float value) {
        if (latest.size() == 4) latest.erase(latest.begin());
        latest.push_back(value);
        std::vector<float> sorted = latest;
        std::ranges::sort(sorted);
        return sorted[sorted.size() / 2];
    }
    void Clear() { latest.clear(); }

private:
    std::vector<float> latest;
};
