#pragma once

#include <vector>

class Camera;
class Renderer;
class SceneRenderer;

// Brings what the scene's components show to the renderer.
namespace SceneDrawing {
void Draw(Renderer& renderer);  // the picture of every camera, for the host to call before the interface is drawn

// What is shown just now. Cameras stand in the order in which they draw.
std::vector<Camera*>& Cameras();
std::vector<SceneRenderer*>& Renderers();
}
