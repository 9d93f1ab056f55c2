#pragma once

#include <map>

class DrawList;
struct View;

// Turns to glass what hides the subject of a camera's picture, what fills the picture before it, and what the camera is about to enter:
// each thing as a whole. It fades, and stays glass until it hides nothing any more: so a leaf that sways before the subject doesn't
// flicker.
class Veils {
public:
    static constexpr float Palest = 0.12f;  // the opacity of glass

    void Update(const View& view, DrawList& solids);  // sets the veil of each item in the list

private:
    std::map<const void*, float> glass;  // by DrawList::Item::thing: 1 is as clear as glass gets; what isn't here is solid
    double lastTime = 0;
};
