#pragma once

// Game time follows `timeScale` and stands still while the game is paused; real time does neither.
namespace Now {
inline double time = 0;       // seconds of game time since the start
inline double realTime = 0;   // seconds since the start
inline double sceneTime = 0;  // game time since the scene was loaded
inline float frameTime = 0;   // length of this frame, or of the step inside a physics step
inline float realFrameTime = 0;
inline float smoothFrameTime = 0;  // `frameTime`, smoothed
inline float timeScale = 1;
inline int frame = 0;

inline constexpr float physicsStep = 0.02f;
}
