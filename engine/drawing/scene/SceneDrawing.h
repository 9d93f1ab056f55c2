#pragma once

#include <vector>

class Camera;
class Renderer;
class SceneRenderer;

// Brings what the scene's components show to the renderer.
namespace SceneDrawing {
void Draw(Renderer& renderer);  // the picture of every camera

// What is shown just now.
std::vector<Camera*>& Cameras();
std::vector<SceneRenderer*>& Renderers();
}
