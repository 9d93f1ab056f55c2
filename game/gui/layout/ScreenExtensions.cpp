#include "game/gui/layout/ScreenExtensions.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Log.h"
#include "engine/host/Screen.h"
#include "engine/widgets/Widgets.h"
#include "game/foundation/events/Dispatcher.h"

SCENE_CLASS(ScreenExtensions, Component)

bool ScreenExtensions::IsNarrowScreen() {
    return Screen::Width() * 9 > Screen::Height() * 16;
}

ScreenExtensions::AspectRatio ScreenExtensions::Aspect() {
    const Rect seen = Widgets::VisibleArea();
    const float aspect = seen.width / seen.height;
    if (std::abs(aspect - 1.33f) <= 0.01f) return AspectRatio::FourToThree;
    return std::abs(aspect - 1.6f) <= 0.01f ? AspectRatio::SixteenToTen : AspectRatio::SixteenToNine;
}

void ScreenExtensions::WhenWoken() {
    width = Screen::Width();
    height = Screen::Height();
}

void ScreenExtensions::EachFrame() {
    if (changing.Running()) return;
    if (width != Screen::Width() || height != Screen::Height()) {
        width = Screen::Width();
        height = Screen::Height();
        changing = Run(ChangeResolution());
    }
    const State now = Screen::FullScreen() ? State::Fullscreen : State::Window;
    if (std::exchange(state, now) != now) Dispatcher::Send(EventId::WindowModeChanged);
}

Routine ScreenExtensions::ChangeResolution() {
    co_await NextFrame;  // by then, cameras and layouts have adapted
    co_await NextFrame;
    Log::Info("The screen has " + std::to_string(Screen::Width()) + "x" + std::to_string(Screen::Height()) + " pixels now");
    Dispatcher::Send(EventId::ResolutionChanged);
}
