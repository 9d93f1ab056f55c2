#include "game/spare/ScreenShoot.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/host/Screen.h"
#include "engine/input/RawInput.h"
#include "engine/objects/Now.h"
#include "engine/objects/Scenes.h"
#include "engine/widgets/InterfaceCamera.h"
#include "game/foundation/tools/DT.h"

SCENE_CLASS(ScreenShoot, Component, name, scale, instantShotKey, screenOnStart, hideGUI, useTimer, timerSeconds, timerShotKey, slowmoKey,
            slowmoRatio, GetScreenshot)

void ScreenShoot::WhenWoken() {
    if (instance) return object.Destroy();
    instance = this;
    object.KeepAcrossScenes();
}

void ScreenShoot::BeforeFirstFrame() {
    if (instance.Pointer() != this) return;  // a second one, which lives until the frame's end
    Scenes::loaded += {this, &ScreenShoot::FindGuiCameras};
    FindGuiCameras();  // its own scene was loaded before it subscribed
    if (screenOnStart) GetScreenshot();
}

void ScreenShoot::FindGuiCameras() {
    guiCameras = InterfaceCamera::All();
}

void ScreenShoot::EachFrame() {
    if (RawInput::Pressed(KeyNamed(slowmoKey))) Now::timeScale = Now::timeScale == slowmoRatio ? 1 : slowmoRatio;
    if (RawInput::KeyState(KeyNamed(instantShotKey)).released) GetScreenshot();
    if (RawInput::KeyState(KeyNamed(timerShotKey)).released) {
        useTimer = !useTimer;
        shootTime = Now::time + timerSeconds;
    }
    if (useTimer && Now::time > shootTime) {
        shootTime = Now::time + timerSeconds;
        GetScreenshot();
    }
}

Routine ScreenShoot::Shoot() {
    const std::string file = Format("{0}_{1}.png", name, ++index);

    // 1. Hide the interface for this frame. A camera that was already off stays off.
    std::vector<Ref<InterfaceCamera>> hidden;
    for (const auto& camera : guiCameras) {
        if (!hideGUI || !camera || !camera->Enabled()) continue;
        camera->Enabled(false);
        hidden.push_back(camera);
    }
    const Finally showAgain{[hidden] {
        for (const auto& camera : hidden)
            if (camera) camera->Enabled(true);
    }};

    // 2. Take the picture.
    co_await EndOfFrame;
    const Image picture = Screen::Picture(scale);
    if (!picture.Empty() && picture.SavePng(Device::DataFolder() / file))
        DT::Log("{0} taken!", file);
    else
        DT::LogError("{0} can't be taken", file);
}
