#pragma once

#include <functional>
#include <memory>

#include "engine/drawing/Surroundings.h"
#include "engine/drawing/chip/Image.h"

class DrawList;
class Material;
class ParticleBatch;
class SpriteBatch;
class Window;
struct View;

// Draws frames into the window. Each frame is a Begin, any number of worlds and sprite batches, and a Window::Show.
class Renderer {
public:
    struct Quality {
        bool shadows = true;
        float shadowDistance = 150;  // metres
        // A multiple of 3, the number of columns in the map for near shadows. Not a multiple of a high power of 2, because the map's rows
        // would then compete for the same cache lines.
        int shadowMapLines = 1512;
        bool clouds = true;
        float sharpness = 1;  // below 1, the world is drawn that much smaller and then enlarged; the interface stays sharp
    };

    Surroundings surroundings;
    Quality quality;

    explicit Renderer(const Window& window);
    ~Renderer();

    void Begin();
    // Draws a world. With a `pass`, the finished picture goes through that material, such as the glow of a scan.
    void Draw(const View& view, const DrawList& solids, const ParticleBatch& particles, const Material* pass = nullptr);
    void Draw(const SpriteBatch& sprites);
    Image Screenshot() const;  // what was drawn since Begin; call it before Window::Show

    // Returns what `draw` draws, beginning with its own Begin, at `scale` times the window's width and height. The window keeps its
    // picture. The image is empty if it would be too large for the graphics chip.
    Image Enlarged(int scale, const std::function<void()>& draw);

private:
    void MakeDrawers();
    void ClearOnce() const;
    int Width() const;  // of whatever is drawn into
    int Height() const;

    const Window& window;
    int context = 0;                                       // Gl::context when the drawers below were made
    std::unique_ptr<class SampledPicture> sampledPicture;  // none without smooth edges
    std::unique_ptr<SampledPicture> smallPicture;          // for a sharpness below 1
    std::unique_ptr<class ImagePass> imagePass;            // made when first needed
    int enlargement = 1;
    mutable bool stale = false;  // the window still holds the last frame and must be cleared
    bool hasWorld = false;       // a world was drawn since Begin
    std::unique_ptr<class SolidDrawer> solidDrawer;
    std::unique_ptr<class FlatDrawer> flatDrawer;
};
