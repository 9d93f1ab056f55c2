#pragma once

#include <map>

class DrawList;
struct View;

// What hides the subject of a camera's picture, fills the picture before it, or is about to hold the camera turns to glass, each thing as a
// whole. It fades, and stays until it hides nothing any more: so a leaf that sways before the subject doesn't flicker.
class Veils {
public:
    static constexpr float Palest = 0.12f;  // the opacity of glass

    void Update(const View& view, DrawList& solids);  // tells each part of a thing how opaque it is by now

private:
    std::map<const void*, float> glass;  // things, and how clear: 1 is all; what isn't here is solid
    double lastTime = 0;
};
