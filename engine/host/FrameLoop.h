#pragma once

#include "engine/drawing/Renderer.h"
#include "engine/drawing/SpriteBatch.h"
#include "engine/drawing/chip/Window.h"
#include "engine/host/HostOptions.h"
#include "engine/host/ScriptVerbs.h"
#include "engine/input/InputScript.h"

#include <optional>

union SDL_Event;

// Runs a game frame by frame in a window.
class FrameLoop {
public:
    static FrameLoop* current;  // the one that exists, if any

    FrameLoop(const HostOptions& options, const std::string& title, InputScript::Verbs gameVerbs = {});
    ~FrameLoop();

    void Run();  // until the program ends
    bool ScriptFailed() const { return script && script->Failed(); }

    enum class Ending { No, Asked, Certain };  // Asked can still be cancelled
    Ending ending = Ending::No;

    // Simulates a player who switches to another application after this frame. Returns false at first, and true when it is called again
    // after the player is back.
    bool BeAway(double seconds);

    Window window;
    Image Picture(int scale = 1);  // of this frame

private:
    void Step(double seconds, bool shown);
    void TakeInput();
    void FollowTextInput();
    void PlayScript();
    void Draw();
    void TakeScreenshots();
    void Take(const SDL_Event& event);
    void Pause(bool on);
    void WaitPaused();
    double TakePassed();  // seconds of real time since the last call
    void SpendAbsence();
    bool TryToEnd();

    const HostOptions& options;
    Renderer renderer;
    SpriteBatch sprites;
    std::optional<ScriptVerbs> verbs;
    std::optional<InputScript> script;
    bool paused = false;
    std::optional<double> absence;  // seconds, if BeAway was called
    bool isBack = false;
    bool isWriting = true;   // text input is on, as it is when SDL starts
    bool drawn = false;      // this frame
    double lastLook = 0;     // when TakePassed last read the clock
    double physicsTime = 0;  // game time up to which physics has run
    size_t screenshotsTaken = 0;
};
