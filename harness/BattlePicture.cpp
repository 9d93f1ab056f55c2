#include "harness/BattlePicture.h"

#include <fstream>
#include <random>
#include <sstream>

#include "engine/drawing/chip/PaintedPictures.h"
#include "engine/drawing/chip/Texture.h"
#include "engine/models/Mesh.h"

BattlePicture::BattlePicture(float aspect) {
    view.aspect = aspect;
    view.camera = {{0, 4.6f, -10}, Quat::Euler(9, 0, 0)};

    materials.emplace("plain", Material("Lit"));
    PlaceCountry();
    const Material& green = Paint("green", 0x6F7D45, 0x8F9558, 0x4A5636);
    const Material& sand = Paint("sand", 0xB98A4E, 0xCFA768, 0x8A5A38);
    const Material& blue = Paint("blue", 0x5D7F96, 0x8FA9B5, 0x3D5468);
    const Material& aimed = Paint("aimed", 0xB98A4E, 0xCFA768, 0x8A5A38, "Camouflaged Outlined");
    PlaceTank(green, {0.3f, 0, 0}, 0, 0);
    PlaceTank(aimed, {2.2f, 0, 20}, 70, 40);
    PlaceTank(sand, {-7.5f, 0, 8}, 55, 20);
    PlaceTank(blue, {9, 0, 8}, -70, 10);
    PlaceTank(sand, {-8.5f, 0, 21}, 110, 10);
    PlaceTank(sand, {7.5f, 0, 26}, -80, -10);
    PlaceTank(sand, {-4, 0, 34}, 160, 0);
    PlaceTank(blue, {-17, 0, 19}, 80, 0);
    PlaceTank(green, {-1, 0, 46}, 170, 10);
    PlaceTank(green, {16, 0, 40}, 200, 0);
    AddSmoke();
    AddScreen();
}

const std::vector<ModelText::Piece>& BattlePicture::Model(const std::string& name) {
    auto& pieces = models[name];
    if (pieces.empty()) {
        const std::string file = "content/models/" + name + ".model";
        std::stringstream text;
        text << std::ifstream(file).rdbuf();
        pieces = ModelText::Read(name, text.str(), file);
    }
    return pieces;
}

const Material& BattlePicture::Paint(const std::string& name, unsigned first, unsigned second, unsigned third, const char* shader) {
    static const auto mask = Shared<Texture>::Make("mask", PaintedPictures::CamouflageMask(), Sampling{.repeats = true, .mipmaps = true});
    Material& paint = materials.emplace(name, Material(shader)).first->second;
    paint.Texture("_MaskTex", mask);
    paint.Colour("_Color1", FromHex(first));
    paint.Colour("_Color2", FromHex(second));
    paint.Colour("_Color3", FromHex(third));
    paint.Colour("_OutlineColor", FromHex(0xFF4A26));
    return paint;
}

void BattlePicture::Place(const std::string& model, Vec3 at, float turn, float size) {
    const bool castsShadow = model != "valley";
    for (const auto& piece : Model(model))
        solids.Add(*piece.mesh, materials.at("plain"), {at, Quat::Euler(0, turn, 0), Vec3::One * size}, /*sortingOrder=*/0, castsShadow);
}

void BattlePicture::PlaceTank(const Material& paint, Vec3 at, float turn, float turretTurn) {
    const auto& pieces = Model("badger");  // hull, turret, gun
    const Pose hull{at, Quat::Euler(0, turn, 0)};
    const Pose turret = hull * Pose{pieces[1].place, Quat::Euler(0, turretTurn, 0)};
    const Pose gun = turret * Pose{pieces[2].place - pieces[1].place, Quat::Euler(-2, 0, 0)};
    solids.Add(*pieces[0].mesh, paint, hull);
    solids.Add(*pieces[1].mesh, paint, turret);
    solids.Add(*pieces[2].mesh, paint, gun);
}

void BattlePicture::PlaceCountry() {
    Place("valley", {});
    Place("cottage", {-23, 0, 23}, 60);
    Place("cottage", {-13, 0, 45}, 170);
    Place("cottage", {9, 0, 46}, 190);
    Place("cottage", {19, 0, 31}, -20);
    Place("barn", {23, 0, 15}, -75);
    Place("barn", {-14, 0, 34}, 10);
    Place("rock", {-4.5f, 0, 28}, 30, 0.8f);
    for (float x : {-30.f, -26.f, 12.f, 16.f}) Place("fence", {x, 0, 12}, 0);
    Place("crate", {12, 0, 18}, 20);
    Place("crate", {13.2f, 0, 18.3f}, -10);

    for (Vec3 at : {Vec3{-9, 0, 9}, Vec3{-5, 0, 16}, Vec3{7.6f, 0, 6.4f}, Vec3{-12, 0, 22}})
        Place("fir", at, /*turn=*/at.x * 40);  // turned differently

    // A wood behind the village and on both sides, with a clearing along the middle.
    std::minstd_rand random(3);
    auto between = [&](float low, float high) { return low + (high - low) * float(random() % 1000) / 1000; };
    for (int i = 0; i < 280; i++) {
        const Vec3 at{between(-72, 72), 0, between(30, 75)};
        const float turn = between(0, 360), size = between(0.6f, 1.1f);
        if (std::abs(at.x) > 6 && (std::abs(at.x) > 26 || at.z > 52)) Place(i % 12 ? "fir" : "rock", at, turn, size);
    }
}

void BattlePicture::AddSmoke() {
    const Texture& pictures = PaintedPictures::Particles();
    const Rect smoke = PaintedPictures::Particle("smoke"), glow = PaintedPictures::Particle("glow");
    std::minstd_rand random(5);
    auto between = [&](float low, float high) { return low + (high - low) * float(random() % 1000) / 1000; };

    // A burning tank under its column of smoke.
    const Vec3 fire{-8.5f, 1.6f, 21};
    for (int i = 0; i < 260; i++) {
        const float age = between(0, 1), spread = 0.5f + 1.6f * age;
        const Vec3 at = fire + Vec3{between(-spread, spread) + 2.5f * age * age, 13 * age, between(-spread, spread)};
        const float shade = between(0.14f, 0.26f);
        particles.Add(pictures, {at, 1.5f + 3 * age, between(0, 360), smoke,
                                 PackedColour::Premultiplied({shade * 1.1f, shade, shade * 0.95f, 0.2f * (1 - age)})});
    }
    for (int i = 0; i < 60; i++) {
        const float age = between(0, 1);
        particles.Add(pictures, {fire + Vec3{between(-1, 1), 1.6f * age, between(-1, 1)}, 1.1f * (1.2f - age), between(0, 360), smoke,
                                 PackedColour::Glowing({1, 0.55f - 0.3f * age, 0.15f, 0.5f})});
    }

    // The muzzle flash of the player's gun.
    const Vec3 muzzle{0.3f, 1.75f, 5.2f};
    for (int i = 0; i < 30; i++) {
        const Vec3 off{between(-0.35f, 0.35f), between(-0.35f, 0.35f), between(0, 1)};
        particles.Add(pictures,
                      {muzzle + off, between(0.5f, 1.1f), between(0, 360), smoke, PackedColour::Glowing({1, 0.65f, 0.25f, 0.5f})});
    }
    particles.Add(pictures, {muzzle, 2.4f, 0, glow, PackedColour::Glowing({1, 0.8f, 0.5f, 1})});
}

// The armour bar, nearly full.
void BattlePicture::AddScreen() {
    sprites.Camera({0, 0, 1920, 1080});
    sprites.Quad(Texture::White(), {720, 30, 480, 30}, Rect::Unit, {0, 0, 0, 0.6f});
    sprites.Quad(Texture::White(), {723, 33, 400, 24}, Rect::Unit, FromHex(0x6CBF4A));
}
