#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/math/Rect.h"

class ClickableItem;
class SpriteBatch;

// The interface's part of a frame. The host calls TakeInput between RawInput::NextFrame and the first hooks, and Draw after the last hooks,
// on top of the world's picture.
namespace Widgets {
Rect VisibleArea();  // what interface cameras see, in their units

// Convert between interface units and pixels from the screen's lower left corner.
Vec2 ToScreen(Vec2 point);
Vec2 FromScreen(Vec2 pixel);

// Where a finger must touch an item, in pixels. `name` is its object's name or the end of its path. None while it can't be touched.
std::optional<Vec2> FindItem(const std::string& name);
std::string WhyNotFound(const std::string& name);   // what keeps it from being touched
std::multimap<std::string, Vec2> TouchableItems();  // all items and where to touch them, by their paths

void TakeInput();                             // applies what fingers and mouse do to items and scroll areas
void TakeRestingFinger(ClickableItem& item);  // if a finger already lies on the item and presses nothing, it presses the item now
void IgnoreSecondClick();                     // of a double click, because the clicked button now means something else
void Draw(SpriteBatch& batch);                // adds everything that the interface cameras see

// A line for each text that a player can't read well, because it is cut off, runs into another or sticks out of its button or panel. Texts
// that something covers don't count.
std::vector<std::string> CrowdedTexts();

extern bool inputOn;     // off: no item reacts
extern bool multiTouch;  // off: only one finger at a time counts
}
