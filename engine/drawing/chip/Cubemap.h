#pragma once

#include <array>
#include <string>

#include "engine/drawing/chip/Image.h"
#include "engine/objects/Shared.h"

// What is seen in every direction, on the six faces of a cube: a sky's clouds, what water mirrors. Where it is transparent the scene's
// own air shows. It reaches the graphics chip when it is first drawn.
class Cubemap {
public:
    const std::string name;

    explicit Cubemap(std::string name) : name(std::move(name)) {}
    ~Cubemap();
    Cubemap(const Cubemap&) = delete;

    // A picture of the content with six squares side by side: towards +x, -x, +y, -y, +z, -z. Or one that PaintedPictures make, such as
    // "clouds40". A missing one is logged and is transparent.
    static Shared<Cubemap> Load(const std::string& name);
    static const Cubemap& Clear();  // transparent everywhere

    unsigned Handle() const;  // for the renderer: the chip's name of the texture

private:
    Image Faces() const;

    mutable unsigned handle = 0;
    mutable int context = 0;  // Gl::context when the handle was made
};
