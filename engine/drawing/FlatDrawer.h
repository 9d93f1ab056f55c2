#pragma once

#include <optional>
#include <vector>

#include "engine/drawing/ParticleBatch.h"
#include "engine/drawing/SpriteBatch.h"
#include "engine/drawing/chip/Gl.h"

struct Matrix;
struct View;

// Draws sprites and particles. Both are flat quads, so they share a shader and the indices; the corners are sent again each time.
class FlatDrawer {
public:
    FlatDrawer();
    ~FlatDrawer();

    void Draw(const SpriteBatch& sprites, int width, int height);
    void Draw(const ParticleBatch& particles, const View& view);

private:
    enum Kind { Sprites, Particles };

    void Fill(Kind kind, const void* corners, size_t bytes, size_t quads);
    void DrawQuads(const Texture& texture, const Matrix& camera, size_t first, size_t count);

    struct Program : Gl::Program {
        explicit Program(std::string_view defines);
        GLint camera = Place("camera");
    };
    Program textured;
    std::optional<Program> plain;  // without a picture, for Texture::White; made when first needed
    GLuint vertexArrays[2] = {}, vertexBuffers[2] = {}, indexBuffer = 0;
    size_t indexedQuads = 0;                             // how many quads have indices
    std::vector<ParticleBatch::Corner> particleCorners;  // reused, which saves allocations
    std::vector<ParticleBatch::Run> particleRuns;
};
