#pragma once

#include "engine/input/RawInput.h"

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

// Plays back an input file, each line at its time. content/input/README.md describes the format.
class InputScript {
public:
    // A command that the owner of the script defines, such as "expect shown btnBuy". It is tried each frame until it has no objection.
    struct Verb {
        int arguments = 0;
        std::function<std::string(const std::vector<std::string>&)> objection;  // why it can't be done yet; empty when it is done
    };
    using Verbs = std::map<std::string, Verb>;  // by name, of one or two words

    // Lines with mistakes are logged and left out.
    InputScript(const std::string& text, std::string file, Verbs verbs = {});

    void Append(const std::string& line);  // throws std::runtime_error for a mistake

    void Play(double seconds);  // call this once a frame; passes everything that is due on to RawInput
    bool Done() const { return next == steps.size() && underWay.empty(); }
    bool Failed() const { return failed; }  // a line has waited too long; later ones aren't played

    // A widget's position on the screen, in pixels; none while it isn't shown. Set by the host program.
    static std::function<std::optional<Vec2>(const std::string& widget)> findWidget;
    static std::function<std::string(const std::string& widget)> whyNotFound;  // a sentence
    // From interface units (1920 by 1080, from the lower left corner) to pixels. Set by the host program.
    static std::function<Vec2(Vec2)> toPixels;

private:
    struct Place {
        std::string widget;  // if empty, `units` counts
        Vec2 units;
        std::optional<Vec2> Find() const { return widget.empty() ? toPixels(units) : findWidget(widget); }
    };
    struct Step {
        int line = 0;
        double time = 0;
        Key key = Key::None;
        std::string text;
        std::optional<Place> from, to;
        double moving = 0, holding = 0;     // seconds
        double patience = 30;               // seconds that it waits for its widget, or for whatever it expects
        std::function<std::string()> verb;  // tries it, and returns its objection
    };
    struct Gesture {  // a key or finger that is down
        RawEvent end;
        Vec2 from, to;
        double start, moving, holding;
    };

    Step Parse(const std::string& line) const;
    std::string Start(const Step& step, double seconds);
    void GoOn(double seconds);

    std::string file;
    Verbs verbs;
    std::vector<Step> steps;
    std::size_t next = 0;
    std::vector<Gesture> underWay;
    double delay = 0;      // seconds spent on waiting for widgets
    bool waiting = false;  // for a widget
    bool failed = false;
    int fingers = 0;
};
