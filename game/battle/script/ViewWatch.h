#pragma once

#include <filesystem>
#include <fstream>

#include "engine/drawing/DrawList.h"
#include "engine/objects/Component.h"

// Writes down, for each frame of a scripted battle, what the player sees of his own vehicle and of his enemies.
class ViewWatch : public Component {
public:
    void Begin(const std::filesystem::path& file);

private:
    Routine Watch();
    void WriteLine();
    void Look();

    std::ofstream lines;
    DrawList solids;   // as the last picture would have shown them
    float inPlay = 0;  // seconds since it came into play or left the zoom
    int firstFrame = 0;
};
