#pragma once

#include "engine/base/Enum.h"
#include "engine/objects/Component.h"

// Sends an event when the screen's size or full-screen mode changes. On screens wider than 16:9, the game is drawn only in the middle, so
// they count as 16:9.
class ScreenExtensions : public Component {
public:
    INNER_ENUM(State, Fullscreen, Window)
    INNER_ENUM(AspectRatio, SixteenToNine, FourToThree, SixteenToTen)

    static AspectRatio Aspect();  // any other ratio counts as SixteenToNine

    void WhenWoken() override;
    void EachFrame() override;

    // Spare: nothing calls these.
    static constexpr float THE_MOST_NARROW_RESOLUTION = 16 / 9.f;
    static bool IsNarrowScreen();  // wider than 16:9: it is the height that is "narrow"

private:
    Routine ChangeResolution();

    int width = 0, height = 0;
    State state = State::Window;
    Routine changing;  // while it runs, the screen isn't checked
};
