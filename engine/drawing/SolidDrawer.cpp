#include "engine/drawing/SolidDrawer.h"

#include <algorithm>
#include <cmath>

#include "engine/drawing/BlindSpots.h"
#include "engine/drawing/Cubemap.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/ShaderSources.h"
#include "engine/drawing/Texture.h"
#include "engine/math/Maths.h"

namespace {

struct Vec4 {
    float x = 0, y = 0, z = 0, w = 0;

    Vec4() = default;
    Vec4(float x, float y, float z, float w = 0) : x(x), y(y), z(z), w(w) {}
    Vec4(Vec3 v, float w = 0) : Vec4(v.x, v.y, v.z, w) {}
};

struct FrameBlock {  // as in ShaderSources::Frame
    Matrix projection, nearShadow, farShadow;
    Vec4 eye, toSun, sunLight, skyLight, groundLight, horizon, zenith, fog, skyRight, skyUp, skyForward, cloudLight, cloudTurn;
    Vec4 lampPlaces[4], lampLights[4];
    Vec4 subject;
};

enum TextureUnit { PictureUnit, MaskUnit, ShadowUnit, CubeUnit };

constexpr float FewestPixels = 12;     // in the bounds of a solid thing; of a smaller one only a flickering dot would be seen
constexpr float HidingPixels = 2000;   // in the bounds of a body that hides enough to ask it about all things
constexpr float OutlineShare = 0.15f;  // an "_Outline" of 0.04 is 0.6 % of half the picture's height wide, also in zoom

Vec3 Linear(Colour c) {
    return {std::pow(c.r, 2.2f), std::pow(c.g, 2.2f), std::pow(c.b, 2.2f)};
}

bool Marked(const DrawList::Item& item) {
    return item.material->Shader()->outlined && item.material->Float("_Outline") > 0;
}

}

// Which clearing a thing is in; -1: none. There are two more: what hides the view's subject, and the water over it.
enum { Things, Own, AtTheLens, BeforeSubject, OverSubject, Clearings };
static_assert(BeforeSubject == std::tuple_size_v<decltype(View::clearings)>);

constexpr float WaterOverSubject = 0.5f;  // opacity

// How far the hole round the subject reaches, as a share of the way to it. Water is clear on all sides of what stands in it.
static float Hole(size_t clearing) {
    return clearing == OverSubject ? 2 : 0;
}

static bool MayHideSubject(const DrawList::Item& item, const View& view) {
    const auto& [middle, radius, layers, waters, aim] = view.subject;
    if (radius == 0 || !(layers >> item.layer & 1) || item.mesh->ground) return false;
    const Vec3 margin = Vec3::One * radius, eye = view.camera.position;
    float distance = 0;
    return Box{item.bounds.min - margin, item.bounds.max + margin}.Ray(eye, middle - eye, &distance) && distance < 1;
}

// Signs hang before the camera in order to be seen. They are unlit, and so are a vehicle's own lamps.
static int ClearingOf(const DrawList::Item& item, const View& view) {
    const Shader::Surface surface = item.material->Shader()->surface;
    if (view.orthographic || surface > Shader::Surface::Unlit) return -1;
    const Vec3 forward = view.camera.rotation.Forward(), half = item.bounds.Size() / 2;
    const float nearest = Dot(item.bounds.Centre() - view.camera.position, forward) - std::abs(forward.x) * half.x -
                          std::abs(forward.y) * half.y - std::abs(forward.z) * half.z;
    const auto found = std::ranges::find_if(view.clearings, [&](const View::Clearing& clearing) {
        if (nearest >= clearing.reach || !(clearing.layers >> item.layer & 1)) return false;
        const Vec3 size = item.mesh->Bounds().Size() * item.pose.scale;
        return std::min({std::max(size.x, size.y), std::max(size.y, size.z), std::max(size.z, size.x)}) <= clearing.largest;
    });
    const int clearing = found == view.clearings.end() ? -1 : int(found - view.clearings.begin());
    if (clearing != Things && MayHideSubject(item, view)) {
        if (view.subject.waters >> item.layer & 1) return OverSubject;
        if (view.SubjectHiddenBy(*item.mesh, item.pose) > 0) return BeforeSubject;
    }
    return surface == Shader::Surface::Unlit && clearing != Own ? -1 : clearing;
}

struct SolidDrawer::SurfaceProgram : Gl::Program {
    GLint tint = Place("tint"), mainPlace = Place("mainPlace"), maskPlace = Place("maskPlace"), glow = Place("glow"),
          cutoff = Place("cutoff");
    GLint clearing = Place("clearing"), glass = Place("glass");
    GLint reflection = Place("reflection"), faded = Place("faded"), fadeIn = Place("fadeIn"), waves = Place("waves");
    GLint paints[3] = {Place("paint1"), Place("paint2"), Place("paint3")};

    SurfaceProgram(std::string_view vertex, std::string_view fragment, const std::string& defines)
        : Program(vertex, fragment, defines + std::string(ShaderSources::Frame)) {
        Use();
        glUniform1i(Place("picture"), PictureUnit);
        glUniform1i(Place("mask"), MaskUnit);
        glUniform1i(Place("shadows"), ShadowUnit);
        glUniform1i(Place("cube"), CubeUnit);
    }
};

SolidDrawer::SolidDrawer()
    : outline(ShaderSources::OutlineVertex, ShaderSources::OutlineFragment, ShaderSources::Frame),
      sky(ShaderSources::SkyVertex, ShaderSources::SkyFragment, ShaderSources::Frame),
      cloudySky(ShaderSources::SkyVertex, ShaderSources::SkyFragment, "#define CUBE\n" + std::string(ShaderSources::Frame)),
      outlineWidth(outline.Place("width")),
      outlineTint(outline.Place("tint")) {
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
    using namespace ShaderSources;
    program = variant & Plain ? std::make_unique<SurfaceProgram>(PlainVertex, PlainFragment, defines)
                              : std::make_unique<SurfaceProgram>(SolidVertex, SolidFragment, defines);
    return *program;
}

void SolidDrawer::Draw(const View& view, const DrawList& list, const Surroundings& air, const Renderer::Quality& quality,
                       const PixelArea& area) {
    const Vec3 eye = view.camera.position;

    // 1. Find what is seen, from the camera and from the sun.
    batches.Clear();
    using Order = MeshBatches::Order;
    const auto shines = [](const DrawList::Item& item) { return item.material->ShinesThrough(); };
    std::vector<int8_t> clearingsOfItems;
    clearingsOfItems.reserve(list.Items().size());
    bool holdsAny[Clearings] = {};
    for (const DrawList::Item& item : list.Items())
        if (clearingsOfItems.push_back(int8_t(ClearingOf(item, view))); clearingsOfItems.back() >= 0)
            holdsAny[clearingsOfItems.back()] = true;
    const auto clearingOf = [&](const DrawList::Item& item) { return clearingsOfItems[size_t(&item - list.Items().data())]; };
    const SeenSize size(view, area.height);
    BlindSpots blind(view);
    for (const DrawList::Item& item : list.Items())
        if (item.onlyShadow && !view.orthographic && clearingOf(item) < 0 && size.Pixels(item.bounds) >= HidingPixels)
            blind.AddBehind(*item.mesh, item.pose);
    const auto plain = [&](const DrawList::Item& item) {
        return !item.onlyShadow && size.Pixels(item.bounds) >= FewestPixels && !shines(item) && !Marked(item) && clearingOf(item) < 0 &&
               !blind.Hide(item.bounds);
    };
    const auto solid = batches.Collect(list, view, area.height, Order::NearToFar, true, plain);
    const auto marked = batches.Collect(list, view, area.height, Order::NearToFar, true, [&](auto& i) { return !shines(i) && Marked(i); });
    const auto glassy = batches.Collect(list, view, area.height, Order::FarToNear, true, shines);
    const View::Clearing clearings[Clearings] = {
        view.clearings[Things], view.clearings[Own], view.clearings[AtTheLens], {.whole = true}, {.opacity = WaterOverSubject}};
    Batches cleared[Clearings];
    for (size_t i = 0; i < std::size(cleared); i++)
        if (holdsAny[i])
            cleared[i] = batches.Collect(list, view, area.height, Order::NearToFar, true, [&](auto& item) {
                return !item.onlyShadow && !shines(item) && !Marked(item) && clearingOf(item) == int(i);
            });
    // The more of the subject a thing hides, the clearer it is. So each has a batch of its own.
    std::vector<std::pair<Batches, View::Clearing>> veils;
    if (holdsAny[BeforeSubject])
        for (const DrawList::Item& item : list.Items())
            if (clearingOf(item) == BeforeSubject && !item.onlyShadow && !shines(item) && !Marked(item)) {
                const float opacity = Lerp(1.f, view.clearings[AtTheLens].opacity, 4 * view.SubjectHiddenBy(*item.mesh, item.pose));
                const auto isIt = [&](const DrawList::Item& other) { return &other == &item; };
                veils.push_back(
                    {batches.Collect(list, view, area.height, Order::NearToFar, true, isIt), {.opacity = opacity, .whole = true}});
            }
    Box lit;
    for (const Batches* some :
         std::initializer_list<const Batches*>{&solid, &marked, &cleared[0], &cleared[1], &cleared[2], &cleared[3], &cleared[4]})
        for (const auto& batch : *some)
            for (const Box& box : batches.Bounds(batch)) lit.Hold(box);
    shadows.Plan(view, size, lit, list, air.toSun, quality, batches);
    SendPoses();

    // 2. Tell all shaders about light and air.
    const float half = view.HalfHeightAt(1);
    const float cloudTurn = air.sky ? air.sky->Float("_Rotation") * Radians : 0;
    FrameBlock frame{view.Projection(),
                     shadows.Near(),
                     shadows.Far(),
                     eye,
                     air.toSun,
                     Linear(air.sun) * air.sunBrightness,
                     Linear(air.above) * air.ambient,
                     Linear(air.below) * air.ambient,
                     Linear(air.horizon),
                     Linear(air.zenith),
                     {air.fogDensity, air.fogStart, air.mostFog},
                     view.camera.rotation.Right() * (half * view.aspect),
                     view.camera.rotation.Up() * half,
                     view.camera.rotation.Forward(),
                     Linear(air.sky ? air.sky->Colour("_Color") : Colour()),
                     {std::cos(cloudTurn), std::sin(cloudTurn), 0}};
    auto lamps = air.lamps;
    std::ranges::sort(lamps, {}, [&](const Surroundings::Lamp& lamp) { return Distance(lamp.at, eye); });
    for (size_t i = 0; i < std::min(lamps.size(), std::size(frame.lampPlaces)); i++) {
        frame.lampPlaces[i] = {lamps[i].at, lamps[i].range};
        frame.lampLights[i] = Linear(lamps[i].colour) * lamps[i].brightness;
    }
    if (const auto& [middle, radius, layers, waters, aim] = view.subject; radius > 0) {
        const Vec3 seen = view.ToViewport(middle);
        frame.subject = {float(area.left) + seen.x * float(area.width), float(area.bottom) + seen.y * float(area.height),
                         radius / view.HalfHeightAt(seen.z) * float(area.height) / 2, seen.z};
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

    // 4. The background. Over an earlier camera's picture only the depth starts anew.
    glViewport(area.left, area.bottom, area.width, area.height);
    glScissor(area.left, area.bottom, area.width, area.height);
    glEnable(GL_SCISSOR_TEST);
    const Colour back = view.backgroundColour;
    glClearColor(back.r, back.g, back.b, back.a);
    glClear(GL_DEPTH_BUFFER_BIT | (view.background == View::Background::Kept ? 0 : GL_COLOR_BUFFER_BIT));
    glDisable(GL_SCISSOR_TEST);

    // 5. Solid things. The outline is drawn over them and under its own vehicle, so only a rim of it stays.
    DrawSurfaces(solid);
    for (size_t i = 0; i < std::size(cleared); i++)
        if (!clearings[i].whole) DrawSurfaces(cleared[i], {&clearings[i], Hole(i), false});
    DrawOutlines(marked, view);
    DrawSurfaces(marked);

    // 6. The sky, only where nothing else is.
    if (view.background == View::Background::Sky) DrawSky(quality.clouds ? air.sky.Pointer().get() : nullptr);

    // 7. What shines through, far to near.
    glDisable(GL_CULL_FACE);
    glDepthMask(GL_FALSE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    DrawSurfaces(glassy);
    glEnable(GL_CULL_FACE);
    for (const size_t i : {OverSubject, Things, Own, AtTheLens, BeforeSubject}) {  // the water first, as it lies lowest
        const Glass glass{&clearings[i], Hole(i), true};
        if (glass.clearing->whole) {  // only its outside is seen, not what is inside it
            glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
            glDepthMask(GL_TRUE);
            DrawSurfaces(cleared[i], glass);
            glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
            glDepthMask(GL_FALSE);
        }
        if (i != BeforeSubject) DrawSurfaces(cleared[i], glass);
    }
    for (const auto& [surfaces, clearing] : veils) DrawSurfaces(surfaces, {&clearing, 0, true});
    glDisable(GL_CULL_FACE);
}

void SolidDrawer::SendPoses() {
    glBindBuffer(GL_ARRAY_BUFFER, poseBuffer);
    const auto& poses = batches.Poses();
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(poses.size() * sizeof(MeshBatches::PoseRows)), poses.data(), GL_STREAM_DRAW);
}

void SolidDrawer::DrawBatch(const MeshBatches::Batch& batch) {
    glBindVertexArray(batch.mesh->Handle());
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
    waves.resize(5, {0, 0, 0, 1});  // those that it doesn't name are over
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

// Copies stand near to far, and the far ones mostly have nothing between themselves and the sun. Seen from the air, hardly any has.
void SolidDrawer::DrawSurfaces(const Batches& surfaces, Glass glass) {
    for (const auto& batch : surfaces) {
        const auto bounds = batches.Bounds(batch);
        size_t shaded = batch.material->Shader()->surface < Shader::Surface::Unlit ? batch.count : 0;
        while (shaded > 0 && !shadows.MayShade(bounds[shaded - 1])) shaded--;
        if (shaded > 0) DrawSurface({batch.mesh, batch.material, batch.first, shaded}, true, glass);
        if (shaded < batch.count) DrawSurface({batch.mesh, batch.material, batch.first + shaded, batch.count - shaded}, false, glass);
    }
}

void SolidDrawer::DrawSurface(const MeshBatches::Batch& batch, bool shaded, Glass glass) {
    const Material& material = *batch.material;
    const Shader::Surface surface = material.Shader()->surface;
    const Texture* picture = material.Texture("_MainTex").Pointer().get();
    const bool lit = surface <= Shader::Surface::Camouflaged, camouflaged = surface == Shader::Surface::Camouflaged;
    const bool reflective = surface == Shader::Surface::Reflective;

    // 1. The program has only what this surface needs.
    const bool cutOut = lit && picture && material.Sets("_Cutoff");
    const bool fadesIn = material.ShinesThrough() && material.Sets("_FadeIn");
    const bool waves = !lit && material.Has("_Array"), withCube = reflective && material.Cubemap("_Cube");
    const int variant = (lit ? 0 : Plain) | (waves ? Waves : 0) | (shaded ? Shadowed : 0) | (camouflaged ? Camouflaged : 0) |
                        (picture ? Textured : 0) | (cutOut ? CutOut : 0) | (reflective ? Reflective : 0) | (withCube ? WithCube : 0) |
                        (glass.clearing ? Cleared : 0) | (fadesIn ? FadesIn : 0);
    const SurfaceProgram& program = ProgramFor(variant);
    program.Use();

    // 2. Colours and pictures.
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
    if (withCube) BindCube(material);
    if (reflective) glUniform1f(program.reflection, material.Float("_Reflection"));
    if (waves) SetWaves(program.waves, material);
    if (fadesIn) {
        const Colour heights = material.Colour("_FadeIn");
        glUniform2f(program.fadeIn, heights.r, heights.g);
    }
    if (cutOut) glUniform1f(program.cutoff, material.Float("_Cutoff"));
    if (glass.clearing) {
        glUniform3f(program.clearing, glass.clearing->whole ? 1e9f : std::max(glass.clearing->reach, 0.01f), glass.clearing->opacity,
                    glass.hole);
        glUniform1i(program.glass, glass.drawn);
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

    DrawBatch(batch);
}

void SolidDrawer::DrawOutlines(const Batches& marked, const View& view) {
    if (marked.empty()) return;
    const float halfHeight = std::tan(view.fieldOfView / 2 * Radians);  // that is seen a metre ahead
    outline.Use();
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glCullFace(GL_FRONT);
    glDepthMask(GL_FALSE);
    for (const auto& batch : marked) {
        const Colour tint = batch.material->Colour("_OutlineColor");
        glUniform4f(outlineTint, tint.r, tint.g, tint.b, tint.a);
        glUniform1f(outlineWidth, batch.material->Float("_Outline") * OutlineShare * halfHeight);
        DrawBatch(batch);
    }
    glDepthMask(GL_TRUE);
    glCullFace(GL_BACK);
    glDisable(GL_BLEND);
}
