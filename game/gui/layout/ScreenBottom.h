#pragma once

#include <optional>

#include "engine/objects/Tracked.h"

class LayoutBox;

// The lower edge of what interface cameras see. On screens that are less wide than 16:9 it lies lower, and lists reach down to it.
class ScreenBottom {
public:
    static float Height();  // in the world

    // Moves the lower edge of a box to that height and leaves the upper one where it is.
    static void StretchTo(float height, LayoutBox& box);

    // By a whole unit; also true for the first call. It tells so a frame late, when all that stands at the screen's edges has followed.
    bool HasMoved();

private:
    std::optional<int> last, told;  // the height at the last call, and the one that was told
};
