#pragma once

#include <array>
#include <string>

#include "engine/drawing/Image.h"
#include "engine/objects/Shared.h"

// What is seen in every direction, on the six faces of a cube: a sky's clouds, what water mirrors. Where it is clear the scene's own
// air shows. It reaches the graphics chip when it is first drawn.
class Cubemap {
public:
    const std::string name;

    explicit Cubemap(std::string name) : name(std::move(name)) {}
    ~Cubemap();
    Cubemap(const Cubemap&) = delete;

    // A picture of the content with six squares side by side: towards +x, -x, +y, -y, +z, -z. Or "clouds40", painted by the game,
    // which cover about so many hundredths of the sky. A missing one is logged and stays clear.
    static Shared<Cubemap> Load(const std::string& name);
    static const Cubemap& Clear();

    unsigned Handle() const;  // for the renderer: the chip's name of the texture

private:
    Image Faces() const;

    mutable unsigned handle = 0;
    mutable int context = 0;  // in which the handle is known
};
