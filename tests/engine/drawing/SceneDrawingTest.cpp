#include <gtest/gtest.h>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/ParticleBatch.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/View.h"
#include "engine/drawing/chip/Window.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/drawing/scene/ParticleSystem.h"
#include "engine/drawing/scene/SceneDrawing.h"
#include "engine/drawing/scene/Trail.h"
#include "engine/models/MeshBuilder.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"

namespace {

struct SceneDrawingTest : testing::Test {
    ~SceneDrawingTest() override { Frame::DestroyEverything(); }

    static Ref<MeshRenderer> AddBox(Vec3 at, const char* shader) {
        MeshBuilder builder;
        builder.Add(Shapes::Box({2, 2, 2}), {}, {.lightAtFoot = 1});
        auto box = SceneObject::Create("Box")->Add<MeshRenderer>();
        box->mesh = builder.Build("box");
        box->sharedMaterials = {Shared<Material>::Make(shader)};
        box->object.pose.position = at;
        return box;
    }
    static Ref<Camera> AddCamera() {
        auto camera = SceneObject::Create("Camera")->Add<Camera>();
        camera->object.tag = "MainCamera";
        return camera;
    }
};

}

TEST_F(SceneDrawingTest, CamerasTellWhereThingsAre) {
    auto camera = AddCamera();
    EXPECT_EQ(Camera::Main(), camera);
    camera->object.pose = {{0, 5, 0}, Quat::Euler(0, 90, 0)};  // looks along x

    const Vec3 ahead = camera->WorldToViewport({10, 5, 0}), left = camera->WorldToViewport({10, 5, 2});
    EXPECT_TRUE(Near(ahead, {0.5f, 0.5f, 10}));
    EXPECT_LT(left.x, 0.5f);
    EXPECT_LT(camera->WorldToViewport({-3, 5, 0}).z, 0);
    for (bool orthographic : {false, true}) {
        camera->orthographic = orthographic;
        const Vec3 point{7, 6, -1.5f};
        EXPECT_LT(Distance(camera->ViewportToWorld(camera->WorldToViewport(point)), point), 0.001f);
        EXPECT_LT(Distance(camera->ScreenToWorld(camera->WorldToScreen(point)), point), 0.001f);
    }
    camera->object.Active(false);
    EXPECT_FALSE(Camera::Main());
}

TEST_F(SceneDrawingTest, ShowsWhatIsEnabledAndOnItsLayers) {
    Window window({.title = "Test", .width = 64, .height = 36, .inMemory = true});
    Renderer renderer(window);
    auto camera = AddCamera();
    camera->background = View::Background::Colour;
    auto box = AddBox({0, 0, 5}, "Unlit");
    box->object.layer = 4;
    auto shows = [&] {
        renderer.Begin();
        SceneDrawing::Draw(renderer);
        return renderer.Screenshot().At(32, 18)[0] > 200;
    };
    EXPECT_TRUE(shows());
    EXPECT_TRUE(box->Seen());
    camera->hiddenLayers = 1 << 4;
    EXPECT_FALSE(shows());
    EXPECT_FALSE(box->Seen());
    camera->hiddenLayers = 0;
    box->Enabled(false);
    EXPECT_FALSE(shows());
    box->Enabled(true);
    EXPECT_TRUE(shows());
    box->object.pose.position.z = -5;
    EXPECT_FALSE(shows());
    EXPECT_FALSE(box->Seen());
}

TEST_F(SceneDrawingTest, OwnMaterialsLeaveSharedOnesAlone) {
    auto first = AddBox({}, "Camouflaged"), second = AddBox({}, "Lit");
    const Shared<Material> shared = first->sharedMaterials[0];
    shared->name = "hull";
    second->sharedMaterials = first->sharedMaterials;

    first->OwnMaterial()->Colour("_Color1", {1, 0, 0, 1});
    EXPECT_EQ(first->OwnMaterial()->name, "hull (Instance)") << "copied once only";
    EXPECT_EQ(first->sharedMaterials[0], first->OwnMaterial());
    EXPECT_EQ(second->sharedMaterials[0], shared);
    EXPECT_EQ(shared->Colour("_Color1"), Colour());
    EXPECT_TRUE(shared->Has("_MaskTex"));  // its shader, "Camouflaged", has one
    EXPECT_FALSE(Material("Lit").Has("_MaskTex"));
}

TEST_F(SceneDrawingTest, ParticlesFinishTheirLifeAfterStop) {
    auto smoke = SceneObject::Create("Smoke")->Add<ParticleSystem>();
    auto sparks = SceneObject::Create("Sparks", &smoke->object)->Add<ParticleSystem>();
    smoke->emissionRate = 1000;
    smoke->limit = 50;
    sparks->loop = false;
    sparks->duration = 0.1f;
    sparks->lifetime = {0.2f, 0.2f};
    auto step = [](int frames) {
        while (frames-- > 0) StepFrame(0.1);
    };
    step(5);
    EXPECT_TRUE(smoke->IsPlaying());
    EXPECT_GT(smoke->Bounds().Size().z, 0.1f);  // it flies along z
    EXPECT_FALSE(sparks->IsPlaying()) << "it doesn't loop";

    sparks->loop = true;
    smoke->Play();
    EXPECT_TRUE(sparks->IsPlaying()) << "a child of the smoke";
    step(1);
    smoke->Stop();  // its particles live for a second
    step(2);
    EXPECT_TRUE(smoke->IsPlaying());
    step(9);
    EXPECT_FALSE(smoke->IsPlaying());
    EXPECT_FALSE(sparks->IsPlaying());
}

TEST_F(SceneDrawingTest, ParticlesThatFollowAnObjectGrowWithIt) {
    const auto halo = SceneObject::Create("Halo")->Add<ParticleSystem>();
    halo->followsObject = true;
    halo->burst = 1;
    halo->emissionRate = 0;
    halo->speed = {};
    halo->object.pose.position.z = 100;
    StepFrame(0.1);
    const auto width = [&] {
        DrawList solids;
        ParticleBatch particles;
        halo->AddTo(solids, particles);
        std::vector<ParticleBatch::Corner> corners;
        std::vector<ParticleBatch::Run> runs;
        particles.Sort(View(), corners, runs);
        return corners.empty() ? 0 : Distance(corners[0].position, corners[1].position);
    };
    const float before = width();
    EXPECT_GT(before, 0);
    halo->object.pose.scale *= 3;
    EXPECT_NEAR(width() / before, 3, 0.1f);
}

TEST_F(SceneDrawingTest, TrailsFollowAndFade) {
    auto trail = SceneObject::Create("Shell")->Add<Trail>();
    for (int i = 0; i < 10; i++) {
        trail->object.pose.position.x += 1;
        StepFrame(0.1);
    }
    EXPECT_NEAR(trail->Bounds().Size().x, 9, 1.5f);  // ten points, a metre apart, give or take one
    for (int i = 0; i < 12; i++) StepFrame(0.1);     // each point lasts for a second
    EXPECT_LT(trail->Bounds().Size().x, 0.5f);
}
