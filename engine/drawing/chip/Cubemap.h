#pragma once

#include <array>
#include <string>

#include "engine/drawing/chip/Image.h"
#include "engine/objects/Shared.h"

// A picture of every direction on the six faces of a cube: a sky's clouds, or what water mirrors. The scene's own sky shows through its
// transparent parts. It is sent to the graphics chip when it is first drawn.
class Cubemap {
public:
    const std::string name;

    explicit Cubemap(std::string name) : name(std::move(name)) {}
    ~Cubemap();
    Cubemap(const Cubemap&) = delete;

    // Loads a picture with six squares side by side, for +x, -x, +y, -y, +z and -z, or one from PaintedPictures, such as "clouds40". A
    // missing one is logged and transparent.
    static Shared<Cubemap> Load(const std::string& name);
    static const Cubemap& Clear();  // transparent everywhere

    unsigned Handle() const;  // for the renderer: the texture's OpenGL name

private:
    Image Faces() const;

    mutable unsigned handle = 0;
    mutable int context = 0;  // Gl::context when the handle was made
};
