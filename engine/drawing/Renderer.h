#pragma once

#include <memory>

#include "engine/drawing/Image.h"
#include "engine/drawing/Surroundings.h"

class DrawList;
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
        int shadowMapSize = 2048;    // texels on a side
        bool clouds = true;
        float sharpness = 1;  // below 1 the world is drawn that much smaller and stretched; the interface stays sharp
    };

    Surroundings surroundings;
    Quality quality;

    explicit Renderer(const Window& window);
    ~Renderer();

    void Begin();
    void Draw(const View& view, const DrawList& solids, const ParticleBatch& particles);
    void Draw(const SpriteBatch& sprites);
    Image Screenshot() const;  // what was drawn since Begin; call it before Window::Show

private:
    void MakeDrawers();

    const Window& window;
    int context = 0;                                       // in which they were made
    std::unique_ptr<class SampledPicture> sampledPicture;  // none without smooth edges
    std::unique_ptr<SampledPicture> smallPicture;
    bool hasWorld = false;  // since Begin
    std::unique_ptr<class SolidDrawer> solidDrawer;
    std::unique_ptr<class FlatDrawer> flatDrawer;
};
