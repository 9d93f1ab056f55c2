#pragma once

#include <filesystem>
#include <fstream>

#include "engine/drawing/DrawList.h"
#include "engine/objects/Component.h"

// Records, for each frame of a scripted battle, what players see of their own vehicle and of their enemies.
class ViewWatch : public Component {
public:
    void Begin(const std::filesystem::path& file);

private:
    Routine Watch();
    void WriteLine();
    void Look();

    std::ofstream lines;
    DrawList solids;   // as the last picture would have shown them
    float inPlay = 0;  // seconds since the vehicle came into play or left the zoom
    int firstFrame = 0;
};
