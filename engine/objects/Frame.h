#pragma once

// The parts of a frame, which the host calls in this order:
//     Begin; input; network messages; FirstFrameHooks; for each physics step { PhysicsStepHooks; physics; AfterPhysicsStep };
//     FrameHooks; drawing; End
class SceneObject;

namespace Frame {
void Begin(double seconds, bool shown = true);  // sets the clocks
void FirstFrameHooks();
void PhysicsStepHooks();
void AfterPhysicsStep();  // resumes coroutines that wait for it
void FrameHooks();        // EachFrame, timed calls, coroutines whose wait is over, EachFrameLate
void End();               // end-of-frame waits, destruction, change of scene

// An object that is shown again in the middle of a frame gets its frame hooks only from the next frame on, and until then would be drawn in
// its old state. This calls the hooks at once, for the object and everything below it.
void CatchUp(const SceneObject& below);

void Paused(bool paused);  // tells all components
void Focused(bool focused);
void Quit();

// If drawing takes long, several frames are played for each picture, and only the last one is shown.
inline bool isShown = true;
inline double pictureTime = 0;  // real seconds since the last picture

void DestroyEverything();  // at the program's end: all objects, then all waiting coroutines
}

// Plays one frame with all hooks, including those of one physics step, but without input, network, physics or drawing.
void StepFrame(double seconds = 1.0 / 60);
