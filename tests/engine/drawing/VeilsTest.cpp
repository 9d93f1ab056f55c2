#include "engine/drawing/Veils.h"

#include <gtest/gtest.h>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/View.h"
#include "engine/drawing/chip/Material.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/models/Mesh.h"
#include "engine/models/ModelText.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Now.h"
#include "engine/objects/SceneObject.h"

namespace {

// A vehicle 12 m ahead, 4 m wide, and a wall on layer 3.
struct VeilsTest : testing::Test {
    ~VeilsTest() override { Now::time = 0; }

    float OpacityAfter(float seconds, Vec3 at, int layer = 3, Quat turn = {}) {
        for (const double end = Now::time + seconds; Now::time < end;) {
            Now::time += 1 / 60.0;
            solids.Clear();
            solids.thing = this;  // what the wall is part of: anything that is the same in each frame
            solids.layer = layer;
            solids.Add(*wall, material, {at, turn});
            veils.Update(view, solids);
        }
        return solids.Items()[0].veil.opacity;
    }

    Shared<Mesh> wall = ModelText::Read("wall", "box size 9 9 1", "")[0].mesh;
    const Material material{"Lit"};
    View view{.subject = {.middle = {0, 0, 12}, .radius = 2, .layers = 1u << 3}};
    DrawList solids;
    Veils veils;
};

}

TEST_F(VeilsTest, OnlyWhatHidesTheSubjectIsGlass) {
    EXPECT_FLOAT_EQ(OpacityAfter(1, {0, 0, 6}), Veils::Palest);
    EXPECT_EQ(OpacityAfter(1, {0, 0, 14}), 1) << "behind it";
    EXPECT_EQ(OpacityAfter(1, {10, 0, 8}), 1) << "beside it";
    EXPECT_FLOAT_EQ(OpacityAfter(1, {6.5f, 0, 4}), Veils::Palest) << "beside it, but filling a third of the picture";
    EXPECT_FLOAT_EQ(OpacityAfter(1, {0, 0, -2}), Veils::Palest) << "behind the eye, but so near that the eye may enter it";
    EXPECT_EQ(OpacityAfter(1, {0, 0, 6}, 4), 1) << "of no such layer";
    view.subject = {};
    EXPECT_EQ(OpacityAfter(1, {0, 0, 6}), 1);

    // Even without a subject, things near the eye are glass if they aren't too large.
    view.things = {.reach = 10, .layers = 1u << 3, .largest = 10};
    EXPECT_FLOAT_EQ(OpacityAfter(1, {0, 0, 6}), Veils::Palest);
    view.things.largest = 6;
    EXPECT_EQ(OpacityAfter(1, {0, 0, 6}), 1);
}

// If a bridge turned to glass, players who drive over it would seem to float.
TEST_F(VeilsTest, AFloorHidesNothingOnIt) {
    const float slope = 15;  // degrees
    wall = ModelText::Read("ramp", "box size 60 1 60", "")[0].mesh;
    for (const float turn : {0.f, slope, -slope}) {
        const Quat ramp = Quat::Euler(turn, 0, 0);
        view.subject.middle = ramp * Vec3{0, 1, 0};
        view.subject.feet = {};
        view.subject.up = ramp.Up();
        view.camera = {{0, 5, -11}, Quat::Euler(18, 0, 0)};
        EXPECT_EQ(OpacityAfter(1, ramp * Vec3{0, -0.5f, 0}, 3, ramp), 1) << turn;
        EXPECT_FLOAT_EQ(OpacityAfter(1, ramp * Vec3{0, 2.5f, -4}, 3, ramp), Veils::Palest) << turn << ": a roof";
    }
}

// A wall that sways a little at the edge of the picture stays either glass or solid. It doesn't flicker.
TEST_F(VeilsTest, GlassComesAndGoesSmoothlyAndIsNeverHalfClear) {
    const float first = OpacityAfter(1 / 60.f, {0, 0, 6});
    EXPECT_GT(first, 0.85f);
    EXPECT_LT(first, 1);
    int changes = 0;
    bool wasSolid = false;
    for (float x = 8; x < 11; x += 0.05f) {
        const float sways = OpacityAfter(1, {x - 0.05f, 0, 6}), now = OpacityAfter(1, {x, 0, 6});
        for (const float opacity : {sways, now}) {
            const bool isSolid = opacity == 1;
            if (!isSolid) EXPECT_FLOAT_EQ(opacity, Veils::Palest) << x;
            changes += isSolid != std::exchange(wasSolid, isSolid);
        }
    }
    EXPECT_EQ(changes, 1);
}

// On sinking ground, a cactus mustn't be left in the air, and a bird mustn't be pulled down.
TEST_F(VeilsTest, WhatStandsOnSinkingGroundGoesWithIt) {
    const auto ground = ModelText::Read("ground", "ground size 200 200 cell 4 waves 0 tufts 0\nlevel at 0 9 -40 size 100 70", "")[0].mesh;
    const Vec3 places[] = {{0, 13.5f, -20}, {0, 40, -20}, {20, 4.5f, 0}};  // on the hill, high above it, and on the plain
    for (const Vec3& at : places) {
        solids.thing = &at;
        solids.Add(*wall, material, {at});
    }
    solids.thing = &ground;
    solids.Add(*ground, material, {});
    view.subject.sunk = 1;
    veils.Update(view, solids);
    const auto sinksBy = [&](size_t thing) {
        return view.subject.SinksBy(solids.Items()[thing].bounds.Centre(), solids.Items()[thing].veil.ground);
    };
    const Vec3 hilltop{0, 9, -20};
    EXPECT_NEAR(sinksBy(0), view.subject.SinksBy(hilltop, /*ground=*/hilltop.y), 0.1f);
    EXPECT_GT(sinksBy(0), 2);
    EXPECT_EQ(sinksBy(1), 0);
    EXPECT_EQ(sinksBy(2), 0);
}

// An object with a layer of its own, such as this road, is a thing of its own. One without a layer (0) belongs to the thing above it.
TEST_F(VeilsTest, ABridgesRoadStaysWhenItsGirdersAreGlass) {
    const auto bridge = SceneObject::Create("Bridge"), post = SceneObject::Create("Post", bridge), lamp = SceneObject::Create("Lamp", post),
               road = SceneObject::Create("Road", bridge), kerb = SceneObject::Create("Kerb", road);
    bridge->layer = 4;
    road->layer = 3;
    const SceneRenderer* whole = &*bridge->Add<MeshRenderer>();
    EXPECT_EQ(lamp->Add<MeshRenderer>()->whole, whole);
    const SceneRenderer* surface = &*road->Add<MeshRenderer>();
    EXPECT_EQ(surface->whole, surface);
    EXPECT_EQ(kerb->Add<MeshRenderer>()->whole, surface);
    Frame::DestroyEverything();
}
