#pragma once

#include <optional>

#include "engine/objects/Tracked.h"

class LayoutBox;

// The lower edge of what the interface cameras see. It is lower on screens narrower than 16:9, and lists extend down to it.
class ScreenBottom {
public:
    static float Height();  // the edge's y, in world units

    // Moves a box's lower edge to that height. Its upper edge stays in place.
    static void StretchTo(float height, LayoutBox& box);

    // Whether the edge has moved by a whole unit; also true on the first call. Reports a move one frame late, when everything anchored to
    // the screen's edges has followed.
    bool HasMoved();

private:
    std::optional<int> last, reported;  // the height at the last call, and the one last reported
};
