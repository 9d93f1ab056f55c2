#pragma once

// The clocks. Game time stands still while the game is paused and follows `timeScale`; real time never does.
namespace Now {
inline double time = 0;       // seconds of game time since the start
inline double realTime = 0;   // seconds since the start
inline double sceneTime = 0;  // game time since the scene was loaded
inline float frameTime = 0;   // length of this frame; inside a physics step the step's length
inline float realFrameTime = 0;
inline float smoothFrameTime = 0;  // follows `frameTime` without its jumps
inline float timeScale = 1;
inline int frame = 0;

inline constexpr float physicsStep = 0.02f;
}
