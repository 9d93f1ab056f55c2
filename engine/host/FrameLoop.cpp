#include "engine/host/FrameLoop.h"

#include "engine/base/OutsideWork.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Log.h"
#include "engine/device/Preferences.h"
#include "engine/device/Uptime.h"
#include "engine/drawing/ScreenArea.h"
#include "engine/drawing/scene/SceneDrawing.h"
#include "engine/drawing/scene/ShaderWarmUp.h"
#include "engine/host/FramePace.h"
#include "engine/host/Host.h"
#include "engine/input/InputMap.h"
#include "engine/input/WindowInput.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Handler.h"
#include "engine/objects/Now.h"
#include "engine/physics/Physics.h"
#include "engine/sound/Sound.h"
#include "engine/widgets/Curtain.h"
#include "engine/widgets/InterfaceCamera.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Widgets.h"

#include <SDL.h>

#include <algorithm>
#include <cassert>
#include <chrono>
#include <csignal>
#include <thread>

namespace {
volatile std::sig_atomic_t interrupted = 0;
void Interrupt(int signal) {
    interrupted = 1;
    std::signal(signal, SIG_DFL);  // a second signal kills the program
}
}

FrameLoop* FrameLoop::current = nullptr;

FrameLoop::FrameLoop(const HostOptions& options, const std::string& title, InputScript::Verbs gameVerbs)
    : window({.title = title, .width = options.width, .height = options.height, .inMemory = !options.window}),
      options(options),
      renderer(window) {
    assert(!current && "there is one window, and so one loop");
    current = this;
    std::signal(SIGINT, Interrupt);
    std::signal(SIGTERM, Interrupt);

    window.Listen([this](const SDL_Event& event) { Take(event); });
    ScreenArea::Size(window.Width(), window.Height());
    InputScript::toPixels = &Widgets::ToScreen;
    InputScript::findWidget = &Widgets::FindItem;
    InputScript::whyNotFound = &Widgets::WhyNotFound;
    if (options.input.empty()) return;
    const auto text = Files::Read(options.input);
    if (!text) throw std::runtime_error("can't read " + options.input.string());
    gameVerbs.merge(verbs.emplace().All());
    script.emplace(*text, options.input, std::move(gameVerbs));
}

FrameLoop::~FrameLoop() {
    current = nullptr;
}

void FrameLoop::Take(const SDL_Event& event) {
    TakeWindowInput(event, window.Width(), window.Height());

    if (event.type == SDL_APP_WILLENTERBACKGROUND) Pause(true);
    if (event.type == SDL_APP_DIDENTERFOREGROUND) Pause(false);
    if (event.type != SDL_WINDOWEVENT) return;
    if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) Frame::Focused(true);
    if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) Frame::Focused(false);
}

void FrameLoop::Pause(bool on) {
    if (std::exchange(paused, on) == on) return;
    Sound::Paused(on);
    Frame::Paused(on);
    if (on) Preferences::Flush();  // a phone may kill a paused program without warning
}

// The other players go on. Their messages are still handled, and realTime still advances, because messages are checked against it.
void FrameLoop::WaitPaused() {
    if (!window.TakeEvents()) ending = Ending::Certain;
    Now::realTime += TakePassed();
    Host::NetworkStage();
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
}

bool FrameLoop::BeAway(double seconds) {
    if (std::exchange(isBack, false)) return true;
    absence = seconds;
    return false;
}

void FrameLoop::SpendAbsence() {
    const double seconds = *std::exchange(absence, std::nullopt);
    Frame::Focused(false);
    Pause(true);
    if (options.fast)
        Now::realTime += seconds;
    else
        for (const double end = Device::Uptime() + seconds; Device::Uptime() < end && !interrupted;) WaitPaused();
    Pause(false);
    Frame::Focused(true);
    isBack = true;
}

// Device::Uptime also runs while the device sleeps. Otherwise everything that waits for the server's time would be late afterwards.
double FrameLoop::TakePassed() {
    const double now = Device::Uptime();
    return now - std::exchange(lastLook, now);
}

// The shortest time from one picture to the next, in seconds. If the screen refreshes about as often as pictures are wanted, or
// less often, Window::Show waits for it, and the loop must be done a little earlier. Otherwise it was often late, and the screen
// showed a picture twice.
static double LeastLength(double picturesASecond, int screensPicturesASecond) {
    const bool screenKeepsTime = screensPicturesASecond > 0 && screensPicturesASecond < picturesASecond * 1.1;
    return (screenKeepsTime ? 0.9 : 1) / picturesASecond;
}

void FrameLoop::Run() {
    const double pictureLength = 1 / options.pictures;
    lastLook = Device::Uptime();
    FramePace pace;
    FramePace::Frame frame;
    while (!TryToEnd()) {
        if (absence) SpendAbsence();
        if (paused) {
            WaitPaused();
            continue;
        }
        if (options.fast && OutsideWork::Any() && !interrupted) {  // game time stands still until the work is done
            std::this_thread::sleep_for(std::chrono::microseconds(100));
            continue;
        }
        const double passed = TakePassed(), now = lastLook;  // TakePassed has just set it
        // With --fast, the whole time to the next picture passes right after a picture, and the frames until then add none.
        frame = pace.Next(!options.fast ? passed : frame.shown ? pictureLength : 0);
        Step(frame.seconds, frame.shown);
        if (!options.fast && frame.shown)
            std::this_thread::sleep_for(
                std::chrono::duration<double>(now + LeastLength(options.pictures, window.PicturesASecond()) - Device::Uptime()));
    }
}

void FrameLoop::Step(double seconds, bool shown) {
    // 1. Everything that came in since the last frame. Messages describe the present, which the game reaches only in a shown frame.
    Frame::Begin(seconds, shown);
    TakeInput();
    if (shown) Host::NetworkStage();

    // 2. The game.
    Frame::FirstFrameHooks();
    for (; physicsTime + Now::physicsStep <= Now::time; physicsTime += Now::physicsStep) {
        Frame::PhysicsStepHooks();
        Physics::Step();
        Frame::AfterPhysicsStep();
    }
    Frame::FrameHooks();
    Sound::Update(Now::realFrameTime);

    // 3. The picture, if anybody sees it.
    drawn = false;  // a script may have drawn it before the game moved
    if (options.window && shown && !window.IsMinimised()) Draw();
    TakeScreenshots();
    Frame::End();
    if (std::exchange(drawn, false)) window.Show();
}

void FrameLoop::TakeInput() {
    if (!window.TakeEvents()) ending = Ending::Certain;
    if (script) PlayScript();
    RawInput::NextFrame();

    // Widgets first, so that the on-screen controls reach the input library in the same frame.
    ScreenArea::Size(window.Width(), window.Height());
    Widgets::TakeInput();
    InputMap::Update();

    FollowTextInput();
}

// Tells the system whether and where text is being typed. A phone then shows its keyboard and keeps that place visible, and an input method
// shows its suggestions there.
void FrameLoop::FollowTextInput() {
    auto line = TextInput::Active();
    if (line && isWriting && !SDL_IsTextInputActive()) {  // the phone's Back key has closed the keyboard
        line->IsFocused(false);
        line = {};
    }
    if (std::exchange(isWriting, bool(line)) == bool(line)) return;
    if (!line) {
        RawInput::Take({RawEvent::Kind::Composition, 0, {}, ""});  // nothing is being composed any more
        return SDL_StopTextInput();
    }
    if (const auto camera = InterfaceCamera::Main()) {
        const Vec3 middle = camera->WorldToViewport(line->object.Position());
        const int height = window.Height() / 12;  // about that of a text field
        const SDL_Rect area{int(middle.x * float(window.Width())), int((1 - middle.y) * float(window.Height())) - height / 2, 1, height};
        SDL_SetTextInputRect(&area);
    }
    SDL_StartTextInput();

    // An input method may only now deliver what it was composing when the last text field ended. That field already has it, so drop it.
    SDL_PumpEvents();
    SDL_FlushEvents(SDL_TEXTEDITING, SDL_TEXTINPUT);
}

void FrameLoop::PlayScript() {
    script->Play(Now::realTime);
    if (!script->Failed()) return;
    const auto picture = Device::DataFolder() / "failure.png";
    if (Picture().SavePng(picture)) Log::Info("What the screen showed: " + picture.string());
    ending = Ending::Certain;
}

void FrameLoop::Draw() {
    renderer.Begin();
    try {
        // Behind a curtain nobody sees the world. It isn't drawn, and the time is used to compile shaders.
        Curtain::Highest() ? ShaderWarmUp::Step(renderer) : SceneDrawing::Draw(renderer);
    } catch (...) {
        LogHandlerFailure(nullptr);  // a world that can't be drawn must not end the battle
    }
    sprites.Clear();
    Widgets::Draw(sprites);
    renderer.Draw(sprites);
    drawn = true;
}

Image FrameLoop::Picture(int scale) {
    if (!drawn) Draw();
    if (scale <= 1) return renderer.Screenshot();

    const Finally restore{[this] { ScreenArea::Size(window.Width(), window.Height()); }};
    return renderer.Enlarged(scale, [&] {
        ScreenArea::Size(window.Width() * scale, window.Height() * scale);  // so that text is as sharp as the rest
        Draw();
    });
}

void FrameLoop::TakeScreenshots() {
    for (; screenshotsTaken < options.screenshots.size(); ++screenshotsTaken) {
        const auto& [seconds, file] = options.screenshots[screenshotsTaken];
        if (seconds > Now::realTime) return;
        if (!Picture().SavePng(file)) Log::Error(file.string() + ": can't write the screenshot");
    }
}

bool FrameLoop::TryToEnd() {
    if (interrupted || (options.seconds && Now::realTime >= *options.seconds)) ending = Ending::Certain;
    if (ending == Ending::No) return false;
    Frame::Quit();  // a component may still cancel what was only asked for
    return ending != Ending::No;
}
