#include "game/startup/Fullscreen.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/host/Screen.h"
#include "engine/objects/SceneObject.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/texts/LabelLocalizationAgent.h"

SCENE_CLASS(Fullscreen, Component, fullscreenLabelAgent, ChangeState, GoWindow, GoFullscreen)

void Fullscreen::WhenWoken() {
    Dispatcher::Subscribe(EventId::PageChanged, this, &Fullscreen::UpdateButtonState);
    Dispatcher::Subscribe(EventId::WindowModeChanged, this, &Fullscreen::WindowModeChanged);
    UpdateButtonState();
    WindowModeChanged();
}

static bool IsTargetPlatformForShowingButton() {
    return !Device::Handheld();
}

static bool IsCurPageSuitableForShowingButton() {
    return GUIPager::ActivePageName() == "MainMenu";
}

void Fullscreen::UpdateButtonState() {
    object.Active(IsTargetPlatformForShowingButton() && IsCurPageSuitableForShowingButton());
}

void Fullscreen::ChangeState() {
    Screen::FullScreen() ? GoWindow() : GoFullscreen();
}

void Fullscreen::GoWindow() {
    Screen::Resolution(960, 600, false);
}

void Fullscreen::GoFullscreen() {
    Screen::Resolution(Screen::Width(), Screen::Height(), true);  // full screen ignores this size
}

void Fullscreen::WindowModeChanged() {
    if (!fullscreenLabelAgent) return;
    fullscreenLabelAgent->key = Screen::FullScreen() ? "lblWindow" : "lblFullscreen";
    fullscreenLabelAgent->LocalizeLabel();
}
