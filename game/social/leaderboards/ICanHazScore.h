#pragma once

#include <optional>

// A row with a score. Setting a score displays it; setting none leaves the text as it was.
struct ICanHazScore {
    virtual ~ICanHazScore() = default;
    virtual std::optional<int> Score() const = 0;
    virtual void Score(std::optional<int> value) = 0;
};
