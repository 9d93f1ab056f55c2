#pragma once

#include <compare>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

// 128 bits that tell one content from another: an asset's bytes, or a whole bundle.
struct ContentHash {
    uint64_t high = 0, low = 0;

    static ContentHash Of(std::string_view bytes);
    static ContentHash OfBlocks(const std::function<std::string()>& next);  // of all that it gives, up to an empty block
    static ContentHash Parse(std::string_view text);                        // throws std::invalid_argument unless it is 32 hex digits
    std::string Text() const;

    auto operator<=>(const ContentHash&) const = default;
};
