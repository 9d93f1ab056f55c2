#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/math/Rect.h"

class ClickableItem;
class SpriteBatch;

// The interface's part of a frame. The host calls TakeInput between RawInput::NextFrame and the first hooks, and Draw after the last
// ones, over the world's picture.
namespace Widgets {
Rect VisibleArea();  // what interface cameras see, in their units

// Pixels from the screen's lower left corner, and units of the interface.
Vec2 ToScreen(Vec2 point);
Vec2 FromScreen(Vec2 pixel);

// Where a finger has to touch an item, in pixels: by its object's name or the end of its path. None while it can't be touched.
std::optional<Vec2> FindItem(const std::string& name);
std::string WhyNotFound(const std::string& name);   // what keeps it from being touched
std::multimap<std::string, Vec2> TouchableItems();  // all items and where to touch them, by their paths

void TakeInput();                             // what fingers and the mouse do to items and scroll areas
void TakeRestingFinger(ClickableItem& item);  // a finger that lies on the item already, and presses nothing, presses it from now on
void IgnoreSecondClick();                     // of a double click: the clicked button means something else now
void Draw(SpriteBatch& batch);                // adds everything that the interface cameras see

// What a player can't read well: texts that are cut off, run into each other or stick out of their button or panel, a line for
// each. Those that something covers don't count.
std::vector<std::string> CrowdedTexts();

extern bool inputOn;     // off: no item hears anything
extern bool multiTouch;  // off: only one finger at a time counts
}
