#pragma once

#include "engine/input/RawInput.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

// A file of input that is played back at its times; content/input/README.md describes it.
class InputScript {
public:
    // Mistakes are logged with `file` and line, and their lines left out.
    InputScript(const std::string& text, const std::string& file);

    void PlayUntil(double seconds);  // hands all steps up to this time to RawInput
    bool Done() const;

    // Where on the screen a widget stands, by its name; filled by the 2D toolkit. None when it isn't shown.
    static std::function<std::optional<Vec2>(const std::string& widget)> findWidget;
    // From interface units (1920 by 1080, from the lower left corner) to pixels.
    static std::function<Vec2(Vec2)> toPixels;

private:
    struct Step {
        double time;
        RawEvent event;
        std::string widget;
    };
    std::vector<Step> steps;
    std::size_t next = 0;
};
