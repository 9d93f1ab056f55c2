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

// Draws one frame after the other into the window: Begin, any number of worlds and sprite batches, Window::Show.
class Renderer {
public:
    struct Quality {
        bool shadows = true;
        float shadowDistance = 150;  // world units
        // A multiple of 3, the columns of the map for near shadows; but of no high power of 2, or its rows would compete for lines of the
        // cache.
        int shadowMapLines = 1512;
        bool clouds = true;
        float sharpness = 1;  // below 1 the world is drawn that much smaller and stretched; the interface stays sharp
    };

    Surroundings surroundings;
    Quality quality;

    explicit Renderer(const Window& window);
    ~Renderer();

    void Begin();
    // A world. With a `pass` its finished picture goes through that material, such as the glow of a scan.
    void Draw(const View& view, const DrawList& solids, const ParticleBatch& particles, const Material* pass = nullptr);
    void Draw(const SpriteBatch& sprites);
    Image Screenshot() const;  // what was drawn since Begin; call it before Window::Show

    // What `draw` draws, from its Begin on, `scale` times as wide and high as the window, which keeps its picture.
    // Empty when the graphics chip can't hold so much.
    Image Enlarged(int scale, const std::function<void()>& draw);

private:
    void MakeDrawers();
    void ClearOnce() const;
    int Width() const;  // of what is drawn into
    int Height() const;

    const Window& window;
    int context = 0;                                       // Gl::context when the drawers below were made
    std::unique_ptr<class SampledPicture> sampledPicture;  // none without smooth edges
    std::unique_ptr<SampledPicture> smallPicture;          // for a sharpness below 1
    std::unique_ptr<class ImagePass> imagePass;            // made when first needed
    int enlargement = 1;
    mutable bool stale = false;  // the window still holds the last frame and wants clearing
    bool hasWorld = false;       // a world was drawn since Begin
    std::unique_ptr<class SolidDrawer> solidDrawer;
    std::unique_ptr<class FlatDrawer> flatDrawer;
};
