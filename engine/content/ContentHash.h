#pragma once

#include <compare>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

// A 128-bit hash that identifies an asset's bytes, or a whole bundle.
struct ContentHash {
    uint64_t high = 0, low = 0;

    static ContentHash Of(std::string_view bytes);
    static ContentHash OfBlocks(const std::function<std::string()>& next);  // of all blocks that `next` returns, up to an empty one
    static ContentHash Parse(std::string_view text);                        // throws std::invalid_argument unless it is 32 hex digits
    std::string Text() const;

    auto operator<=>(const ContentHash&) const = default;
};
