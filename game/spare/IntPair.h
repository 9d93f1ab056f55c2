#pragma once

// Spare.
struct IntPair {
    int x = 0, y = 0;
    constexpr bool operator==(const IntPair&) const = default;
};
