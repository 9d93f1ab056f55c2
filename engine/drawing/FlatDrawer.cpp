#include "engine/drawing/FlatDrawer.h"

#include <algorithm>
#include <cstddef>

#include "engine/drawing/View.h"
#include "engine/drawing/chip/PixelArea.h"
#include "engine/drawing/chip/ShaderSources.h"
#include "engine/drawing/chip/Texture.h"

// The locations are those of the attributes in ShaderSources::FlatVertex.
template <class Corner>
static void DescribeCorner() {
    auto attribute = [](GLuint place, GLint size, GLenum type, size_t offset) {
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, size, type, type == GL_UNSIGNED_BYTE, sizeof(Corner), reinterpret_cast<void*>(offset));
    };
    attribute(0, sizeof(Corner::position) / sizeof(float), GL_FLOAT, offsetof(Corner, position));
    attribute(3, 2, GL_FLOAT, offsetof(Corner, texel));
    attribute(4, 4, GL_UNSIGNED_BYTE, offsetof(Corner, colour));
}

FlatDrawer::Program::Program(std::string_view defines) : Gl::Program(ShaderSources::FlatVertex, ShaderSources::FlatFragment, defines) {}

FlatDrawer::FlatDrawer() : textured("#define TEXTURED\n") {
    glGenVertexArrays(2, vertexArrays);
    glGenBuffers(2, vertexBuffers);
    glGenBuffers(1, &indexBuffer);
    for (Kind kind : {Sprites, Particles}) {
        glBindVertexArray(vertexArrays[kind]);
        glBindBuffer(GL_ARRAY_BUFFER, vertexBuffers[kind]);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
        kind == Sprites ? DescribeCorner<SpriteBatch::Corner>() : DescribeCorner<ParticleBatch::Corner>();
    }
}

FlatDrawer::~FlatDrawer() {
    if (!Gl::Ready()) return;
    glDeleteVertexArrays(2, vertexArrays);
    glDeleteBuffers(2, vertexBuffers);
    glDeleteBuffers(1, &indexBuffer);
}

void FlatDrawer::Fill(Kind kind, const void* corners, size_t bytes, size_t quads) {
    glBindVertexArray(vertexArrays[kind]);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffers[kind]);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(bytes), corners, GL_STREAM_DRAW);

    // Every quad has the same six indices, so the buffer is filled once and only grows.
    if (quads > indexedQuads) {
        indexedQuads = std::max(quads, indexedQuads * 2);
        std::vector<uint32_t> indices;
        indices.reserve(indexedQuads * 6);
        for (uint32_t first = 0; first < indexedQuads * 4; first += 4)
            for (uint32_t corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * sizeof(uint32_t)), indices.data(), GL_STATIC_DRAW);
    }

    // Nothing is restored afterwards, because SolidDrawer begins by setting all of this.
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDisable(GL_CULL_FACE);
    glDepthMask(GL_FALSE);
}

void FlatDrawer::DrawQuads(const Texture& texture, const Matrix& camera, size_t first, size_t count) {
    const GLuint handle = texture.Handle();
    if (!handle) return;  // unloaded, with no source to load it from
    const bool white = &texture == &Texture::White();
    if (white && !plain) plain.emplace("");
    const Program& program = white ? *plain : textured;
    program.Use();
    glUniformMatrix4fv(program.camera, 1, GL_FALSE, camera.m);
    glBindTexture(GL_TEXTURE_2D, handle);
    glDrawElements(GL_TRIANGLES, GLsizei(count * 6), GL_UNSIGNED_INT, reinterpret_cast<void*>(first * 6 * sizeof(uint32_t)));
}

void FlatDrawer::Draw(const SpriteBatch& sprites, int width, int height) {
    if (sprites.Runs().empty()) return;
    Fill(Sprites, sprites.Corners().data(), sprites.Corners().size() * sizeof(SpriteBatch::Corner), sprites.Corners().size() / 4);
    glDisable(GL_DEPTH_TEST);
    glEnable(GL_SCISSOR_TEST);

    for (const SpriteBatch::Run& run : sprites.Runs()) {
        // 1. The camera fills its part of the screen and draws nothing outside it.
        const PixelArea screen(run.screen, width, height);
        glViewport(screen.left, screen.bottom, screen.width, screen.height);
        const Rect& v = run.visible;
        const Matrix camera{
            {2 / v.width, 0, 0, 0, 0, 2 / v.height, 0, 0, 0, 0, 0, 0, -1 - 2 * v.x / v.width, -1 - 2 * v.y / v.height, 0, 1}};

        // 2. Clipping cuts that part down further.
        Rect shown = run.screen;
        if (run.clip) {
            const Vec2 from = run.screen.Point(v.ShareOf({run.clip->x, run.clip->y})),
                       to = run.screen.Point(v.ShareOf({run.clip->Right(), run.clip->Top()}));
            const float left = std::max(shown.x, from.x), bottom = std::max(shown.y, from.y);
            shown = {left, bottom, std::min(shown.Right(), to.x) - left, std::min(shown.Top(), to.y) - bottom};
            if (shown.width <= 0 || shown.height <= 0) continue;
        }
        const PixelArea cut(shown, width, height);
        glScissor(cut.left, cut.bottom, cut.width, cut.height);

        DrawQuads(*run.texture, camera, run.first, run.count);
    }
    glDisable(GL_SCISSOR_TEST);
}

void FlatDrawer::Draw(const ParticleBatch& particles, const View& view) {
    particles.Sort(view, particleCorners, particleRuns);
    if (particleRuns.empty()) return;
    Fill(Particles, particleCorners.data(), particleCorners.size() * sizeof(ParticleBatch::Corner), particleCorners.size() / 4);
    glEnable(GL_DEPTH_TEST);
    const Matrix camera = view.Projection();
    for (const ParticleBatch::Run& run : particleRuns) DrawQuads(*run.texture, camera, run.first, run.count);
}
