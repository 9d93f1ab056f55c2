#include "engine/host/Host.h"

#include "engine/content/Resources.h"
#include "engine/data/ContentCheck.h"
#include "engine/device/Device.h"
#include "engine/device/Log.h"
#include "engine/device/Preferences.h"
#include "engine/device/ServerSettings.h"
#include "engine/host/FrameLoop.h"
#include "engine/input/InputMap.h"
#include "engine/input/WindowInput.h"
#include "engine/objects/Coroutine.h"
#include "engine/objects/Frame.h"
#include "engine/sound/RecordedDevice.h"
#include "engine/sound/Sound.h"

#include <SDL.h>

#include <algorithm>
#include <cassert>
#include <cstdio>

namespace Host {
constinit Event<> NetworkStage;

namespace {
HostOptions options;
bool failed = false;

std::filesystem::path UsualDataFolder(const std::string& title) {
    char* folder = SDL_GetPrefPath("", title.c_str());
    const std::filesystem::path path = folder ? folder : ".";
    SDL_free(folder);
    return path;
}

void PrepareDevice(const std::string& title) {
    Device::ProductName(title);
    Device::DataFolder(options.data.empty() ? UsualDataFolder(title) : options.data);
    if (options.handheld) Device::Handheld(true);
    if (options.touch) {
        Device::TouchControls(true);
        RawInput::mouseIsFinger = true;
    }
    if (options.asRelease) Device::DebugBuild(false);
    if (!options.window) Device::OnlyLogLinks();
    Preferences::Open(Device::DataFolder() / "preferences.json");
    if (!options.settings.empty() && !ServerSettings::Load(options.settings)) throw std::runtime_error("the settings can't be used");
}

// Without its resources, the game can't even show what is wrong, so this uses Fail().
bool OpenContent(const std::string& content) try {
    if (!content.empty()) Resources::Open(Device::ContentFolder() / "resources");  // tests have none, or open it themselves
    const auto controls = Resources::Read("Input/Controls", "xml");
    if (!controls) Log::Error("The resources have no Input/Controls.xml: no key does anything");
    InputMap::Load(controls.value_or("<controls/>"), "Input/Controls.xml");
    return true;
} catch (const std::exception& error) {
    Fail(std::string("The game's files are damaged. Please install the game again.\n") + error.what());
    return false;
}
}

const HostOptions& Options() {
    return options;
}

void Quit() {
    if (FrameLoop::current && FrameLoop::current->ending == FrameLoop::Ending::No) FrameLoop::current->ending = FrameLoop::Ending::Asked;
}

void CancelQuit() {
    if (FrameLoop::current && FrameLoop::current->ending == FrameLoop::Ending::Asked) FrameLoop::current->ending = FrameLoop::Ending::No;
}

void Fail(const std::string& message) {
    Log::Error(message);
    if (std::exchange(failed, true)) return;
    const bool isWatched = options.window && options.input.empty() && !options.seconds && !options.checkContent;
    if (isWatched) SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, Device::ProductName().c_str(), message.c_str(), nullptr);
    if (FrameLoop::current) FrameLoop::current->ending = FrameLoop::Ending::Certain;
}

int Run(int argc, char** argv, const Game& game) {
    assert(argc > 0);
    assert(!game.title.empty());
    if (std::find(argv + 1, argv + argc, std::string_view("--help")) != argv + argc) {
        std::printf("%s", HostOptions::usage);
        return 0;
    }
    try {
        options = HostOptions::Parse({argv + 1, argv + argc});
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s: %s\n%s", argv[0], error.what(), HostOptions::usage);
        return 2;
    }
    try {
        SDL_SetHint(SDL_HINT_APP_NAME, game.title.c_str());    // a desktop names the program that keeps its screen awake
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");         // FrameLoop has its own
        SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // otherwise composed text arrives in pieces of ten characters
        SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");
        SDL_SetHint(SDL_HINT_ANDROID_BLOCK_ON_PAUSE, "0");    // the connection must go on while the game is paused
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");        // RawInput itself turns the mouse into a finger; this would add a second one
        SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");  // Back closes messages and pages, and leaves the game only on the first one
        SDL_SetHint(SDL_HINT_TV_REMOTE_AS_JOYSTICK, "0");     // as a gamepad button, a remote's Back key would use a consumable
        PrepareDevice(game.title);
        Device::ContentFolder(game.content);
        if (!OpenContent(game.content)) return 1;
        if (options.checkContent) return CheckAllContent(Device::ContentFolder(), game.checkContent) ? 0 : 1;

        FrameLoop loop(options, game.title, game.scriptVerbs);
        const Finally cleanUp{[] {
            Frame::DestroyEverything();
            Preferences::Flush();
            Sound::Close();
        }};
        Device::ScreenDpi(loop.window.Dpi());
        if (options.soundRecord.empty())
            Sound::Open(/*audible=*/options.window && !options.fast);
        else
            Sound::Open(std::make_unique<RecordedDevice>(options.soundRecord, Sound::devicesVoices));
        if (options.window) OpenInputDevices();
        game.start();
        std::printf("%s is ready\n", game.title.c_str());
        std::fflush(stdout);
        loop.Run();
        return loop.ScriptFailed() || failed ? 1 : 0;
    } catch (const std::exception& error) {
        Log::Error(error.what());
        return 1;
    }
}
}
