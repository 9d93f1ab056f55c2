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
    InputScript(const std::string& text, std::string file);

    void Play(double seconds);  // once a frame: hands to RawInput what is due by now
    bool Done() const { return next == steps.size() && underWay.empty(); }

    // Where on the screen a widget stands, in pixels; none while it isn't shown. Filled by the 2D toolkit.
    static std::function<std::optional<Vec2>(const std::string& widget)> findWidget;
    // From interface units (1920 by 1080, from the lower left corner) to pixels. Filled by the host program.
    static std::function<Vec2(Vec2)> toPixels;

private:
    struct Place {
        std::string widget;  // or, when empty:
        Vec2 units;
        std::optional<Vec2> Find() const { return widget.empty() ? toPixels(units) : findWidget(widget); }
    };
    struct Step {
        int line = 0;
        double time = 0;
        Key key = Key::None;
        std::string text;
        std::optional<Place> from, to;
        double moving = 0, holding = 0;  // seconds
    };
    struct Gesture {  // a key or finger that is down
        RawEvent end;
        Vec2 from, to;
        double start, moving, holding;
    };

    Step Parse(const std::string& line) const;
    bool Start(const Step& step, double seconds);
    void GoOn(double seconds);

    std::string file;
    std::vector<Step> steps;
    std::size_t next = 0;
    std::vector<Gesture> underWay;
    double delay = 0;      // spent on waiting for widgets
    bool waiting = false;  // for one
    int fingers = 0;
};
