#pragma once

#include <vector>

class Camera;
class Renderer;
class SceneRenderer;

// Passes what the scene's components show to the renderer.
namespace SceneDrawing {
void Draw(Renderer& renderer);  // draws the picture of every camera

// Those that are shown at the moment.
std::vector<Camera*>& Cameras();
std::vector<SceneRenderer*>& Renderers();
}
