#include <GLES3/gl3.h>
#include <SDL.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cstdlib>

#include "engine/device/UnexpectedErrors.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Veils.h"
#include "engine/drawing/chip/PaintedPictures.h"
#include "engine/drawing/chip/Texture.h"
#include "engine/drawing/chip/Window.h"
#include "harness/BattlePicture.h"

namespace {

constexpr int width = 640, height = 360;

struct Picture : testing::Test {
    Window window{{.title = "Test", .width = width, .height = height, .inMemory = true, .samples = 0}};
    Renderer renderer{window};
};

int Brightness(const Image& image, int x, int y) {
    return image.At(x, y)[0] + image.At(x, y)[1] + image.At(x, y)[2];
}

bool Near(const uint8_t* pixel, unsigned rgb) {
    return std::abs(pixel[0] - int(rgb >> 16)) + std::abs(pixel[1] - int(rgb >> 8 & 255)) + std::abs(pixel[2] - int(rgb & 255)) < 40;
}

}

// Shadows, sprites and whole objects can vanish without any error, so this looks at a few places. With PICTURE=file.png in the environment,
// it keeps the picture.
TEST_F(Picture, BattleShowsEverything) {
    BattlePicture battle;
    renderer.Begin();
    renderer.Draw(battle.view, battle.solids, battle.particles);
    renderer.Draw(battle.sprites);
    const Image picture = renderer.Screenshot();
    if (const char* file = std::getenv("PICTURE")) picture.SavePng(file);

    EXPECT_EQ(glGetError(), 0u);
    const uint8_t* sky = picture.At(320, 10);
    EXPECT_GT(sky[2], sky[0] + 20) << "the sky is blue";
    EXPECT_LT(Brightness(picture, 440, 325), Brightness(picture, 490, 325) * 0.75) << "the own tank's shadow lies on the road";
    EXPECT_TRUE(Near(picture.At(260, 345), 0x6CBF4A)) << "the bar of sprites";
    EXPECT_TRUE(Near(picture.At(328, 190), 0xFFFFF0)) << "the flash of the gun";
    int outline = 0;
    for (int y = 140; y < 190; y++)
        for (int x = 295; x < 400; x++) outline += Near(picture.At(x, y), 0xFF4A26);
    EXPECT_GT(outline, 60) << "the aimed tank's outline";
}

TEST_F(Picture, ComesBackAfterThePhoneTookItsContextAway) {
    BattlePicture battle;
    auto draw = [&] {
        renderer.Begin();
        renderer.Draw(battle.view, battle.solids, battle.particles);
        renderer.Draw(battle.sprites);
        return renderer.Screenshot().pixels;
    };
    const auto before = draw();
    const SDL_GLContext other = SDL_GL_CreateContext(SDL_GL_GetCurrentWindow());  // its textures get the ids that those of the lost one had
    SDL_Event lost{.type = SDL_RENDER_DEVICE_RESET};
    SDL_PushEvent(&lost);
    window.TakeEvents();
    EXPECT_EQ(draw(), before);
    SDL_GL_DeleteContext(other);
}

TEST_F(Picture, WaitsForTheScreenOnlyWhereThePlayerLooksAtIt) {
    for (const auto& [what, interval] : {std::pair(SDL_WINDOWEVENT_FOCUS_LOST, 0), {SDL_WINDOWEVENT_FOCUS_GAINED, 1}}) {
        SDL_Event event{.type = SDL_WINDOWEVENT};
        event.window.event = Uint8(what);
        SDL_PushEvent(&event);
        window.TakeEvents();
        EXPECT_EQ(SDL_GL_GetSwapInterval(), interval);
    }
}

TEST_F(Picture, WhatIsOutOfSightStillThrowsItsShadow) {
    const auto floor = ModelText::Read("floor", "box size 200 1 200", "")[0].mesh,
               roof = ModelText::Read("roof", "box size 6 1 6", "")[0].mesh;
    const Material stone("Lit");
    const Vec3 toSun = renderer.surroundings.toSun;
    for (const float ahead : {8.f, 60.f}) {  // in the near shadow map and in the far one
        const View view{.camera = {{0, 6, 0}, Quat::Look({0, -6, ahead})}, .fieldOfView = 10};
        const auto brightness = [&](Vec3 roofAt) {
            DrawList solids;
            solids.Add(*floor, stone, {{0, -0.5f, 0}}, /*sortingOrder=*/0, /*castsShadow=*/false);
            solids.Add(*roof, stone, {roofAt});
            renderer.Begin();
            renderer.Draw(view, solids, {});
            return Brightness(renderer.Screenshot(), width / 2, height / 2);
        };
        const Vec3 spot{0, 0, ahead};  // in the middle of the picture; the roof is first between it and the sun, then 12 m beside that
        EXPECT_LT(brightness(spot + toSun * 40), brightness(spot + toSun * 40 + Vec3{0, 0, 12}) * 0.9) << ahead;
    }
}

// A wall in front of the followed vehicle turns to glass, and shows everything behind it, even smoke.
TEST_F(Picture, ThroughGlassOneSeesWhatIsBehindIt) {
    const auto wall = ModelText::Read("wall", "box size 9 9 1", "")[0].mesh;
    const Material white("Unlit");
    Material dark("Lit");
    dark.Colour("_Color", {0, 0, 0, 1});
    const auto brightness = [&](float opacity, bool smoke) {
        DrawList solids;
        solids.Add(*wall, white, {{0, 0, 30}});
        solids.Add(*wall, dark, {{0, 0, 4}});
        solids.Items().back().veil.opacity = opacity;
        ParticleBatch particles;
        if (smoke) particles.Add(Texture::White(), {{0, 0, 10}, 4, 0, Rect::Unit, {0, 0, 0, 255}});
        renderer.Begin();
        renderer.Draw({.background = View::Background::Colour}, solids, particles);
        return Brightness(renderer.Screenshot(), width / 2, height / 2);
    };
    const int hidden = brightness(1, /*smoke=*/false), seen = brightness(0.2f, /*smoke=*/false);
    EXPECT_GT(seen, hidden + 300);
    EXPECT_LT(brightness(0.2f, /*smoke=*/true), seen - 200);
}

// A camera inside a cliff must see ground below it, not a hole. Here it is at a height of 5 m, in a plateau that is 9 m high.
TEST_F(Picture, GroundThatHidesTheSubjectSinksToItsFeet) {
    const auto ground = ModelText::Read("ground", "ground size 200 200 cell 4 waves 0 tufts 0\nlevel at 0 9 -33 size 100 70", "")[0].mesh;
    const Material earth("Lit");
    DrawList solids;
    solids.Add(*ground, earth, {});
    View view{.camera = {{0, 5, -13}, Quat::Euler(20, 0, 0)}, .background = View::Background::Colour, .backgroundColour = {1, 0, 1, 1}};
    const auto isHole = [&](float sunk) {
        view.subject.sunk = sunk;
        Veils().Update(view, solids);
        renderer.Begin();
        renderer.Draw(view, solids, {});
        return Near(renderer.Screenshot().At(width / 2, height - 20), 0xFF00FF);
    };
    EXPECT_TRUE(isHole(/*sunk=*/0));
    EXPECT_FALSE(isHole(/*sunk=*/1));
}

// The part of a vehicle that is under water stays visible, but the ground around it doesn't.
TEST_F(Picture, WaterLetsThroughOnlyTheVehicleInIt) {
    const auto box = ModelText::Read("box", "box size 2 2 2", "")[0].mesh, plane = ModelText::Read("plane", "box size 40 1 40", "")[0].mesh;
    const auto paint = [](Colour colour) {
        Material material("Unlit");
        material.Colour("_Color", colour);
        return material;
    };
    const Material red = paint({1, 0, 0, 1}), green = paint({0, 1, 0, 1}), blue = paint({0, 0, 1, 1});
    DrawList solids;
    solids.Add(*plane, green, {{0, -2, 0}});
    solids.layer = 1;
    solids.Add(*plane, blue, {{0, -0.5f, 0}});
    solids.layer = 2;
    solids.Add(*box, red, {});
    View view{.camera = {{0, 10, 0}, Quat::Look({0, -1, 0.001f})}, .background = View::Background::Colour};
    view.subject = {.radius = 2, .own = 1 << 2, .waters = 1 << 1};
    const auto colourAt = [&](Vec3 place) {
        renderer.Begin();
        renderer.Draw(view, solids, {});
        const Vec3 seen = view.ToViewport(place);
        const Image picture = renderer.Screenshot();
        const uint8_t* pixel = picture.At(int(seen.x * width), int((1 - seen.y) * height));
        return pixel[0] << 16 | pixel[1] << 8 | pixel[2];
    };
    EXPECT_EQ(colourAt({0, 1, 0}), 0xFF0000) << "above the water";
    EXPECT_EQ(colourAt({3, 0, 0}), 0x0000FF) << "beside it";

    view.camera = {{0, 2, -8}, Quat::Look({0, -2, 8})};
    solids.Items().back().pose.position.y = -1.5f;  // under water
    const int sunk = colourAt({0, -0.5f, -0.5f});
    EXPECT_GT(sunk >> 16, 100) << "the red vehicle";
    EXPECT_GT(sunk & 255, 100) << "through blue water";
}

// Flying into a cloud must look like flying into mist, not against a boulder.
TEST_F(Picture, VapourIsClearAtItsRimAndBeforeTheCamera) {
    const auto cloud = ModelText::Read("cloud", "puff size 100 100 100  colour #FFFFFF", "")[0].mesh;
    const Material vapour("Vapour");
    const auto brightness = [&](float distance, int aside) {
        DrawList solids;
        solids.Add(*cloud, vapour, {{0, 0, distance}});
        renderer.Begin();
        renderer.Draw({.background = View::Background::Colour}, solids, {});
        return Brightness(renderer.Screenshot(), width / 2 + aside, height / 2);
    };
    const int dense = brightness(200, 0);
    EXPECT_GT(dense, 300);
    EXPECT_LT(brightness(200, 90), dense * 0.5);
    EXPECT_LT(brightness(40, 0), dense * 0.2);  // the camera is inside the cloud, which reaches 50 m from its middle
}

TEST_F(Picture, ParticlesLoseNothingByBeingCutToTheirOvals) {
    for (const char* name : {"glow", "smoke", "spark", "ring", "fire", "clod"}) {
        const auto picture = [&](Vec2 oval) {
            ParticleBatch particles;
            for (const Vec3 at : {Vec3{1, 0, 10}, Vec3{-50, 0, 200}})
                particles.Add(PaintedPictures::Particles(), {at, 6, 30, PaintedPictures::Particle(name), {}, oval});
            renderer.Begin();
            renderer.Draw({.background = View::Background::Colour}, {}, particles);
            return renderer.Screenshot().pixels;
        };
        const auto close = [](int a, int b) { return std::abs(a - b) <= 8; };
        EXPECT_TRUE(std::ranges::equal(picture({}), picture(PaintedPictures::ParticleOval(name)), close)) << name;
    }
}

TEST_F(Picture, AFinePatternSeenSmallIsItsMeanColour) {
    Image stripes(4096, 1);
    for (int x = 0; x < stripes.width; x++) std::ranges::copy(std::array{x % 8 < 2 ? 255 : 0, 0, 0, 255}, stripes.At(x, 0));
    const Texture texture("stripes", stripes, {.mipmaps = true});
    SpriteBatch batch;
    batch.Quad(texture, {0, 0, 0.25f, 1}, Rect::Unit, {});
    renderer.Begin();
    renderer.Draw(batch);
    const Image picture = renderer.Screenshot();
    for (int x = 10; x < 20; x++) EXPECT_NEAR(picture.At(x, 10)[0], 255 / 4.0, 2);  // two of eight stripes are red
}

TEST(SmoothPicture, HasInBetweenColoursOnItsEdges) {
    Window window({.title = "Test", .width = 64, .height = 64, .inMemory = true, .samples = 4});
    Renderer renderer(window);
    const auto box = ModelText::Read("box", "box size 2 2 2 turn 0 0 20", "")[0].mesh;
    const Material white("Unlit");
    DrawList solids;
    solids.Add(*box, white, {{0, 0, 5}});
    renderer.Begin();
    renderer.Draw({.aspect = 1, .background = View::Background::Colour}, solids, {});
    const Image picture = renderer.Screenshot();
    int between = 0;
    for (int x = 0; x < 64; x++) between += picture.At(x, 32)[0] > 40 && picture.At(x, 32)[0] < 215;
    EXPECT_GT(between, 0);
}

TEST_F(Picture, SpritesKeepTheirOrderCameraAndClipRectangle) {
    Image left(2, 1);  // a red pixel, and a blue one that is transparent
    left.pixels = {255, 0, 0, 255, 0, 0, 255, 0};
    Texture texture("texture", left, {.smooth = false});

    SpriteBatch batch;
    batch.Camera({0, 0, 100, 100});
    batch.Quad(Texture::White(), {0, 0, 100, 100}, Rect::Unit, {0, 1, 0, 1});
    batch.Quad(texture, {0, 0, 100, 100}, Rect::Unit, {});
    batch.Clip(Rect{0, 50, 100, 50});
    batch.Quad(Texture::White(), {0, 0, 25, 100}, Rect::Unit, {0, 0, 1, 1});
    batch.Camera({-1, -1, 2, 2}, {0.75f, 0, 0.25f, 1});  // it draws into the right quarter of the screen
    const PackedColour white;
    const SpriteBatch::Corner triangle[] = {{{-1, -1}, {}, white}, {{-1, 1}, {}, white}, {{1, -1}, {}, white}};
    batch.Triangles(Texture::White(), triangle);
    renderer.Begin();
    renderer.Draw(batch);
    const Image picture = renderer.Screenshot();

    EXPECT_TRUE(Near(picture.At(10, 10), 0x0000FF)) << "upper left: clipped to the upper half";
    EXPECT_TRUE(Near(picture.At(10, 350), 0xFF0000)) << "lower left";
    EXPECT_TRUE(Near(picture.At(400, 180), 0x00FF00)) << "through the transparent pixel";
    EXPECT_TRUE(Near(picture.At(485, 350), 0xFFFFFF)) << "the second camera's triangle";
    EXPECT_TRUE(Near(picture.At(630, 10), 0x00FF00)) << "beside the triangle";
}

TEST_F(Picture, TexturesComeBackAndShowTheirDamage) {
    Log::MayTell({"Picture 'damaged' is damaged or missing"});
    int asked = 0;
    Texture source("source", [&] {
        asked++;
        Image image(1, 1);
        image.pixels = {255, 255, 0, 255};
        return image;
    });
    Texture damaged("damaged", Image::Decode(std::as_bytes(std::span("\x89PNG\r\n\x1a\n but no more"))));
    Texture gone("gone", Image(1, 1));
    EXPECT_TRUE(damaged.Damaged());
    EXPECT_EQ(asked, 0);

    auto colourOf = [&](const Texture& texture) {
        SpriteBatch batch;
        batch.Quad(texture, Rect::Unit, {0, 0, 0.1f, 0.1f}, {});
        renderer.Begin();
        renderer.Draw(batch);
        const Image picture = renderer.Screenshot();
        const uint8_t* pixel = picture.At(10, 10);
        return pixel[0] << 16 | pixel[1] << 8 | pixel[2];
    };
    EXPECT_EQ(colourOf(source), 0xFFFF00);
    source.Unload();
    EXPECT_EQ(colourOf(source), 0xFFFF00);
    EXPECT_EQ(asked, 2);
    EXPECT_EQ(colourOf(damaged), 0xFF00C8) << "pink, which nobody overlooks";
    gone.Unload();
    EXPECT_EQ(colourOf(gone), 0) << "nobody can bring it back";

    Image block(3, 3);
    for (auto& channel : block.pixels) channel = 255;
    source.Write(-1, -1, block);  // reaches over every edge
    EXPECT_EQ(colourOf(source), 0xFFFFFF);
}
