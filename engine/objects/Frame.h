#pragma once

// The pieces of a frame, for the host to call in this order:
//     Begin; input; network messages; FirstFrameHooks; for each physics step { PhysicsStepHooks; physics; AfterPhysicsStep };
//     FrameHooks; drawing; End
class SceneObject;

namespace Frame {
void Begin(double seconds, bool shown = true);  // sets the clocks
void FirstFrameHooks();
void PhysicsStepHooks();
void AfterPhysicsStep();  // resumes what waits for it
void FrameHooks();        // EachFrame, timed calls, waits that are over, EachFrameLate
void End();               // end-of-frame waits, destruction

// What is shown again in the middle of a frame gets its frame hooks only from the next one on, and would be drawn as it was when it was
// hidden. This calls them at once, for all components below.
void CatchUp(const SceneObject& below);

void Paused(bool paused);  // tells all components
void Focused(bool focused);
void Quit();

// Where pictures take long, several frames are played for each, and the last is shown.
inline bool isShown = true;
inline double pictureTime = 0;  // real seconds since the last picture

void DestroyEverything();  // at the program's end: all objects, then all that still waits
}

// One whole frame with all hooks, also those of one physics step, but without input, network, physics or picture.
void StepFrame(double seconds = 1.0 / 60);
