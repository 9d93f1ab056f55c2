#include "engine/drawing/SolidDrawer.h"

#include <algorithm>
#include <cmath>

#include "engine/drawing/BlindSpots.h"
#include "engine/drawing/Veils.h"
#include "engine/drawing/chip/Cubemap.h"
#include "engine/drawing/chip/Material.h"
#include "engine/drawing/chip/MeshOnChip.h"
#include "engine/drawing/chip/PaintedPictures.h"
#include "engine/drawing/chip/ShaderSources.h"
#include "engine/drawing/chip/Texture.h"
#include "engine/math/Maths.h"
#include "engine/models/Mesh.h"

namespace {

struct Vec4 {
    float x = 0, y = 0, z = 0, w = 0;

    Vec4() = default;
    Vec4(float x, float y, float z, float w = 0) : x(x), y(y), z(z), w(w) {}
    Vec4(Vec3 v, float w = 0) : Vec4(v.x, v.y, v.z, w) {}
};

struct FrameBlock {  // as in shaders/parts/Frame.glsl
    Matrix projection, nearShadow, farShadow;
    Vec4 eye, toSun, sunLight, skyLight, groundLight, horizon, zenith, fog, skyRight, skyUp, skyForward, cloudLight, cloudTurn;
    Vec4 lampPlaces[4], lampLights[4], feet;
};

enum TextureUnit { PictureUnit, MaskUnit, ShadowUnit, CubeUnit };

constexpr float endless = 1e9f;        // metres; shaders can't be trusted with infinity
constexpr float fewestPixels = 12;     // covered by a solid thing; a smaller one would only be a flickering dot
constexpr float hidingPixels = 2000;   // covered by a body; smaller ones hide too little to be worth checking
constexpr float shareAhead = 0.7f;     // depth of a thing in the picture's corner, as a share of its distance; the shader measures depths
constexpr float outlineShare = 0.15f;  // an "_Outline" of 0.04 is 0.6 % of half the picture's height wide, also in zoom

Vec3 Linear(Colour c) {
    return {std::pow(c.r, 2.2f), std::pow(c.g, 2.2f), std::pow(c.b, 2.2f)};
}

bool HasOutline(const DrawList::Item& item) {
    return item.material->Shader()->outlined && item.material->Float("_Outline") > 0;
}

// How a thing is drawn. The subject is the main thing in the picture, usually the player's vehicle.
enum class Look : int8_t {
    Solid,
    Marked,  // with an outline
    Subject,
    Water,          // in which the subject stands, and through which it is seen
    AtTheLens,      // glass right in front of the camera, otherwise solid
    Glass,          // as a whole, so that it hides nothing
    ShinesThrough,  // by its material
    Hidden          // only its shadow is seen
};

Look LookOf(const DrawList::Item& thing, const View& view) {
    const auto& subject = view.subject;
    const Box subjectsPlace = Box::Around(subject.middle, Vec3::One * subject.radius * 2);
    if (thing.material->ShinesThrough()) return Look::ShinesThrough;
    if (HasOutline(thing)) return Look::Marked;
    if (thing.onlyShadow) return Look::Hidden;
    if (thing.veil.opacity < 1) return Look::Glass;
    if (subject.own >> thing.layer & 1) return Look::Subject;
    if ((subject.waters >> thing.layer & 1) && thing.bounds.Overlaps(subjectsPlace)) return Look::Water;
    const bool isSign = thing.material->Shader()->surface == Shader::Surface::Unlit;  // meant to be seen, so never glass
    return !isSign && view.lens.Holds(thing.bounds, thing.layer, view.camera.position) ? Look::AtTheLens : Look::Solid;
}

}

struct SolidDrawer::SurfaceProgram : Gl::Program {
    GLint tint = Place("tint"), mainPlace = Place("mainPlace"), maskPlace = Place("maskPlace"), glow = Place("glow"),
          cutoff = Place("cutoff");
    GLint clearing = Place("clearing"), glass = Place("glass"), ground = Place("ground");
    GLint reflection = Place("reflection"), faded = Place("faded"), fadeIn = Place("fadeIn"), waves = Place("waves");
    GLint paints[3] = {Place("paint1"), Place("paint2"), Place("paint3")};

    SurfaceProgram(std::string_view vertex, std::string_view fragment, const std::string& defines) : Program(vertex, fragment, defines) {
        Use();
        glUniform1i(Place("picture"), PictureUnit);
        glUniform1i(Place("mask"), MaskUnit);
        glUniform1i(Place("shadows"), ShadowUnit);
        glUniform1i(Place("cube"), CubeUnit);
    }
};

SolidDrawer::SolidDrawer()
    : outline(ShaderSources::OutlineVertex, ShaderSources::OutlineFragment),
      sky(ShaderSources::SkyVertex, ShaderSources::SkyFragment),
      cloudySky(ShaderSources::SkyVertex, ShaderSources::SkyFragment, "#define CUBE\n"),
      outlineWidth(outline.Place("width")),
      outlineTint(outline.Place("tint")),
      outlineGround(outline.Place("ground")) {
    cloudySky.Use();
    glUniform1i(cloudySky.Place("cube"), CubeUnit);
    glGenBuffers(1, &frameBlock);
    glGenBuffers(1, &poseBuffer);
    glGenVertexArrays(1, &noVertices);
}

SolidDrawer::~SolidDrawer() {
    if (!Gl::Ready()) return;
    glDeleteBuffers(1, &frameBlock);
    glDeleteBuffers(1, &poseBuffer);
    glDeleteVertexArrays(1, &noVertices);
}

SolidDrawer::SurfaceProgram& SolidDrawer::ProgramFor(int variant) {
    auto& program = programs[variant];
    if (program) return *program;
    std::string defines;
    if (variant & Shadowed) defines += "#define SHADOWS\n";
    if (variant & Camouflaged) defines += "#define CAMOUFLAGE\n";
    if (variant & Reflective) defines += "#define REFLECTIVE\n";
    if (variant & WithCube) defines += "#define CUBE\n";
    if (variant & Textured) defines += "#define TEXTURED\n";
    if (variant & CutOut) defines += "#define CUT_OUT\n";
    if (variant & Waves) defines += "#define WAVES\n";
    if (variant & Cleared) defines += "#define CLEARED\n";
    if (variant & FadesIn) defines += "#define FADES_IN\n";
    if (variant & Vapour) defines += "#define VAPOUR\n";
    using namespace ShaderSources;
    program = variant & Plain ? std::make_unique<SurfaceProgram>(PlainVertex, PlainFragment, defines)
                              : std::make_unique<SurfaceProgram>(SolidVertex, SolidFragment, defines);
    return *program;
}

void SolidDrawer::Draw(const View& view, const DrawList& list, const Surroundings& air, const Renderer::Quality& quality,
                       const PixelArea& area) {
    const Vec3 eye = view.camera.position;

    // 1. Find what the camera and the sun see. The simple bodies that cast the shadows of houses also tell what the houses hide, unless a
    // house is glass.
    using Order = MeshBatches::Order;
    std::vector<Look> looks;
    for (const DrawList::Item& item : list.Items()) looks.push_back(LookOf(item, view));
    const SeenSize size(view, area.height);
    BlindSpots blind(view);
    for (const DrawList::Item& item : list.Items())
        if (item.onlyShadow && item.veil.opacity == 1 && !view.orthographic && size.Pixels(item.bounds) >= hidingPixels)
            blind.AddBehind(*item.mesh, item.pose);

    batches.Clear();
    const auto collect = [&](Look look, Order order = Order::NearToFar) {
        if (std::ranges::find(looks, look) == looks.end()) return Batches();
        return batches.Collect(list, view, area.height, order, MeshBatches::Alike::MeshAndMaterial, [&](const DrawList::Item& item) {
            return looks[size_t(&item - list.Items().data())] == look &&
                   (look != Look::Solid || (size.Pixels(item.bounds) >= fewestPixels && !blind.Hide(item.bounds)));
        });
    };
    const Batches solid = collect(Look::Solid), marked = collect(Look::Marked), subject = collect(Look::Subject),
                  water = collect(Look::Water), shining = collect(Look::ShinesThrough, Order::FarToNear);
    atTheLens = collect(Look::AtTheLens);
    glass = collect(Look::Glass);
    lens = view.lens.reach * shareAhead;
    Box lit;  // around everything on which a shadow may be seen
    for (const Batches* some : {&solid, &marked, &subject, &water, &std::as_const(atTheLens), &std::as_const(glass)})
        for (const auto& batch : *some)
            for (const Box& box : batches.Bounds(batch)) lit.Hold(box);
    shadows.Plan(view, size, lit, list, air.toSun, quality, batches);
    SendPoses();

    // 2. Send light and air to all shaders.
    const float half = view.HalfHeightAt(1);
    const float cloudTurn = air.sky ? air.sky->Float("_Rotation") * Radians : 0;
    FrameBlock frame{view.Projection(),
                     shadows.Near(),
                     shadows.Far(),
                     eye,
                     air.toSun,
                     Linear(air.sun) * air.sunBrightness,
                     Linear(air.above) * air.ambient,
                     {Linear(air.below) * air.ambient, air.hasGround ? 1.f : 0.f},
                     Linear(air.horizon),
                     Linear(air.zenith),
                     {air.fogDensity, air.fogStart, air.mostFog},
                     view.camera.rotation.Right() * (half * view.aspect),
                     view.camera.rotation.Up() * half,
                     view.camera.rotation.Forward(),
                     Linear(air.sky ? air.sky->Colour("_Color") : Colour()),
                     {std::cos(cloudTurn), std::sin(cloudTurn), 0}};
    frame.feet = {view.subject.feet, view.subject.sunk};  // the ground sinks towards these, and has gone this share of the way
    auto lamps = air.lamps;
    std::ranges::sort(lamps, {}, [&](const Surroundings::Lamp& lamp) { return Distance(lamp.at, eye); });
    for (size_t i = 0; i < std::min(lamps.size(), std::size(frame.lampPlaces)); i++) {
        frame.lampPlaces[i] = {lamps[i].at, lamps[i].range};
        frame.lampLights[i] = Linear(lamps[i].colour) * lamps[i].brightness;
    }
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, frameBlock);
    glBufferData(GL_UNIFORM_BUFFER, sizeof frame, &frame, GL_STREAM_DRAW);

    // 3. Shadows.
    glDisable(GL_BLEND);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glDepthMask(GL_TRUE);
    glEnable(GL_CULL_FACE);
    glFrontFace(GL_CW);  // z points away from the viewer, which mirrors what OpenGL expects
    glActiveTexture(GL_TEXTURE0 + ShadowUnit);
    shadows.Draw([this](const MeshBatches::Batch& batch) { DrawBatch(batch); });
    glActiveTexture(GL_TEXTURE0);

    // 4. Clear the background. Over an earlier camera's picture, clear only the depth.
    glViewport(area.left, area.bottom, area.width, area.height);
    glScissor(area.left, area.bottom, area.width, area.height);
    glEnable(GL_SCISSOR_TEST);
    const Colour back = view.backgroundColour;
    glClearColor(back.r, back.g, back.b, back.a);
    glClear(GL_DEPTH_BUFFER_BIT | (view.background == View::Background::Kept ? 0 : GL_COLOR_BUFFER_BIT));
    glDisable(GL_SCISSOR_TEST);

    // 5. Draw solid things. An outline is drawn over them and under its own vehicle, so that only its rim stays.
    DrawSurfaces(solid);
    DrawSurfaces(atTheLens, Part::Solid);
    DrawOutlines(marked, view);
    DrawSurfaces(marked);
    DrawInWater(subject, water);

    // 6. Draw the sky, only where nothing else is.
    if (view.background == View::Background::Sky) DrawSky(quality.clouds ? air.sky.Pointer().get() : nullptr);

    // 7. Draw transparent things from far to near. Nothing is restored afterwards, because whatever draws next sets all that it needs.
    glDisable(GL_CULL_FACE);
    glDepthMask(GL_FALSE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    DrawSurfaces(shining);
}

// Water is half transparent, but only for the subject, whose pixels are marked by their alpha.
void SolidDrawer::DrawInWater(const Batches& subject, const Batches& water) {
    if (water.empty()) return DrawSurfaces(subject);
    glEnable(GL_BLEND);
    glBlendColor(0, 0, 0, 0.5f);
    glBlendFuncSeparate(GL_ONE, GL_ZERO, GL_CONSTANT_ALPHA, GL_ZERO);
    DrawSurfaces(subject);
    glBlendFunc(GL_DST_ALPHA, GL_ONE_MINUS_DST_ALPHA);
    DrawSurfaces(water);
    glDisable(GL_BLEND);

    // Remove the marks, so that the picture is opaque again.
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_TRUE);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
}

void SolidDrawer::DrawGlass() {
    if (glass.empty() && atTheLens.empty()) return;
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDepthMask(GL_TRUE);

    // Glass is drawn twice, first only its depth, so that its outside is seen and not what is inside it. Things that are still fading come
    // first, so that they show through clearer ones.
    const auto opacity = [](const auto& batch) { return batch.veil.opacity; };
    std::ranges::sort(glass, std::greater(), opacity);
    for (auto next = glass.begin(); next != glass.end();) {
        const auto first =
            std::exchange(next, std::find_if(next, glass.end(), [&](const auto& one) { return opacity(one) != opacity(*next); }));
        const Batches alike(first, next);
        glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
        DrawSurfaces(alike, Part::Glass);
        glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
        DrawSurfaces(alike, Part::Glass);
    }
    DrawSurfaces(atTheLens, Part::Glass);
}

void SolidDrawer::SendPoses() {
    glBindBuffer(GL_ARRAY_BUFFER, poseBuffer);
    const auto& poses = batches.Poses();
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(poses.size() * sizeof(MeshBatches::PoseRows)), poses.data(), GL_STREAM_DRAW);
}

void SolidDrawer::DrawBatch(const MeshBatches::Batch& batch) {
    glBindVertexArray(MeshOnChip::HandleOf(*batch.mesh));
    glBindBuffer(GL_ARRAY_BUFFER, poseBuffer);
    for (GLuint row = 0; row < 3; row++) {
        const size_t offset = batch.first * sizeof(MeshBatches::PoseRows) + row * 4 * sizeof(float);
        glVertexAttribPointer(Gl::FirstPoseRow + row, 4, GL_FLOAT, GL_FALSE, sizeof(MeshBatches::PoseRows),
                              reinterpret_cast<void*>(offset));
    }
    glDrawElementsInstanced(GL_TRIANGLES, GLsizei(batch.mesh->Indices().size()), GL_UNSIGNED_INT, nullptr, GLsizei(batch.count));
}

static void Bind(TextureUnit unit, const Texture& texture) {
    glActiveTexture(GLenum(GL_TEXTURE0 + unit));
    glBindTexture(GL_TEXTURE_2D, texture.Handle());
}

static void BindCube(const Material& material) {
    const auto& cube = material.Cubemap("_Cube");
    glActiveTexture(GL_TEXTURE0 + CubeUnit);
    glBindTexture(GL_TEXTURE_CUBE_MAP, (cube ? *cube : Cubemap::Clear()).Handle());
    glActiveTexture(GL_TEXTURE0);
}

void SolidDrawer::DrawSky(const Material* clouds) {
    if (clouds) BindCube(*clouds);
    (clouds ? cloudySky : sky).Use();
    glDisable(GL_CULL_FACE);
    glBindVertexArray(noVertices);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

static void SetPlace(GLint uniform, const Material& material, std::string_view key) {
    const Vec2 scale = material.TextureScale(key), offset = material.TextureOffset(key);
    glUniform4f(uniform, scale.x, scale.y, offset.x, offset.y);
}

static void SetWaves(GLint uniform, const Material& material) {
    std::vector<Colour> waves = material.Vectors("_Array");
    waves.resize(5, {0, 0, 0, 1});  // as many as the shader expects; those that the material lacks count as over
    glUniform4fv(uniform, GLsizei(waves.size()), &waves[0].r);
}

// Without a mask a surface has its first colour everywhere.
static const Texture& FirstColourOnly() {
    static const Texture mask("first colour only", [] {
        Image image(1, 1);
        image.pixels = {255, 0, 0, 255};
        return image;
    });
    return mask;
}

// Copies are sorted from near to far. Usually, no shadow falls on the last ones, so they are drawn without reading the shadow maps. No
// shadow falls on vapour, either, though it is lit.
void SolidDrawer::DrawSurfaces(const Batches& surfaces, Part part) {
    for (const auto& batch : surfaces) {
        const auto bounds = batches.Bounds(batch);
        size_t shaded = batch.material->Shader()->surface < Shader::Surface::Unlit ? batch.count : 0;  // the surfaces before Unlit are lit
        while (shaded > 0 && !shadows.MayShade(bounds[shaded - 1])) shaded--;
        if (shaded > 0) DrawSurface({batch.mesh, batch.material, batch.first, shaded, batch.veil}, /*shaded=*/true, part);
        if (shaded < batch.count)
            DrawSurface({batch.mesh, batch.material, batch.first + shaded, batch.count - shaded, batch.veil}, /*shaded=*/false, part);
    }
}

void SolidDrawer::DrawSurface(const MeshBatches::Batch& batch, bool shaded, Part part) {
    const Material& material = *batch.material;
    const Shader::Surface surface = material.Shader()->surface;
    const Texture* picture = material.Texture("_MainTex").Pointer().get();
    const bool vapour = surface == Shader::Surface::Vapour, camouflaged = surface == Shader::Surface::Camouflaged;
    const bool lit = vapour || surface <= Shader::Surface::Camouflaged, reflective = surface == Shader::Surface::Reflective;

    // 1. Choose a program with only what this surface needs. `Has` tells whether the shader has a property, `Sets` whether the
    // material sets it.
    const bool cutOut = lit && picture && material.Sets("_Cutoff");
    const bool fadesIn = material.ShinesThrough() && material.Sets("_FadeIn");
    const bool waves = !lit && material.Has("_Array"), withCube = reflective && material.Cubemap("_Cube");
    const int variant = (lit ? 0 : Plain) | (waves ? Waves : 0) | (shaded ? Shadowed : 0) | (camouflaged ? Camouflaged : 0) |
                        (picture ? Textured : 0) | (cutOut ? CutOut : 0) | (reflective ? Reflective : 0) | (withCube ? WithCube : 0) |
                        (part != Part::All ? Cleared : 0) | (fadesIn ? FadesIn : 0) | (vapour ? Vapour : 0);
    const SurfaceProgram& program = ProgramFor(variant);
    program.Use();
    // The height of the ground under this thing. Ground that hides the subject sinks, and the thing with it.
    glUniform1f(program.ground, Clamp(batch.veil.ground, -endless, endless));

    // 2. Set colours and textures.
    const Colour tint = material.Colour("_Color");
    const Vec3 linear = Linear(tint);
    if (lit) {
        glUniform4f(program.tint, linear.x, linear.y, linear.z, tint.a);
    } else {
        glUniform4f(program.tint, tint.r, tint.g, tint.b, surface == Shader::Surface::Unlit ? 1 : tint.a);
        glUniform1f(program.glow, surface == Shader::Surface::Glowing);
        glUniform1f(program.faded, surface == Shader::Surface::Faded);
    }
    if (picture) {
        Bind(PictureUnit, *picture);
        SetPlace(program.mainPlace, material, "_MainTex");
    }
    if (vapour) {
        const Rect smoke = PaintedPictures::Particle("smoke");
        Bind(PictureUnit, PaintedPictures::Particles());
        glUniform4f(program.mainPlace, smoke.width, smoke.height, smoke.x, smoke.y);
    }
    if (withCube) BindCube(material);
    if (reflective) glUniform1f(program.reflection, material.Float("_Reflection"));
    if (waves) SetWaves(program.waves, material);
    if (fadesIn) {
        const Colour heights = material.Colour("_FadeIn");  // each stands for the distance at which the view is that many metres high
        glUniform4f(program.fadeIn, heights.r, heights.g, heights.b, heights.a);
    }
    if (cutOut) glUniform1f(program.cutoff, material.Float("_Cutoff"));
    if (part != Part::All) {
        const bool whole = batch.veil.opacity < 1;  // otherwise, only the part right in front of the lens is glass
        glUniform2f(program.clearing, whole ? endless : lens, whole ? batch.veil.opacity : Veils::Palest);
        glUniform1i(program.glass, part == Part::Glass);
    }
    if (camouflaged) {
        const Texture* mask = material.Texture("_MaskTex").Pointer().get();
        Bind(MaskUnit, mask ? *mask : FirstColourOnly());
        SetPlace(program.maskPlace, material, "_MaskTex");
        for (int i = 0; i < 3; i++) {
            constexpr std::string_view keys[] = {"_Color1", "_Color2", "_Color3"};
            const Vec3 paint = Linear(material.Colour(keys[i]));
            glUniform3f(program.paints[i], paint.x, paint.y, paint.z);
        }
    }
    glActiveTexture(GL_TEXTURE0);

    const bool fromInside = material.ShinesThrough() && material.Sets("_FromInside");
    if (fromInside) {
        glEnable(GL_CULL_FACE);
        glCullFace(GL_FRONT);
    }
    DrawBatch(batch);
    if (fromInside) {
        glDisable(GL_CULL_FACE);
        glCullFace(GL_BACK);
    }
}

void SolidDrawer::DrawOutlines(const Batches& marked, const View& view) {
    if (marked.empty()) return;
    const float halfHeight = std::tan(view.fieldOfView / 2 * Radians);  // of the picture, a metre ahead
    outline.Use();
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glCullFace(GL_FRONT);
    glDepthMask(GL_FALSE);
    for (const auto& batch : marked) {
        const Colour tint = batch.material->Colour("_OutlineColor");
        glUniform4f(outlineTint, tint.r, tint.g, tint.b, tint.a);
        glUniform1f(outlineGround, Clamp(batch.veil.ground, -endless, endless));
        glUniform1f(outlineWidth, batch.material->Float("_Outline") * outlineShare * halfHeight);
        DrawBatch(batch);
    }
    glDepthMask(GL_TRUE);
    glCullFace(GL_BACK);
    glDisable(GL_BLEND);
}
