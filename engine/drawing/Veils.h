#pragma once

#include <map>

class DrawList;
struct View;

// Turns things to glass that hide the subject of a camera's picture, fill the picture in front of it, or are about to be entered by
// the camera. A thing fades as a whole, and stays glass until it hides nothing any more. So a leaf that sways in front of the
// subject doesn't flicker.
class Veils {
public:
    static constexpr float Palest = 0.12f;  // the opacity of glass

    void Update(const View& view, DrawList& solids);  // sets the veil of each item in the list

private:
    std::map<const void*, float> glass;  // by DrawList::Item::thing; 1 is as clear as glass gets, and things that aren't here are solid
    double lastTime = 0;
};
