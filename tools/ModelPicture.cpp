// model_picture OUT.png FILE.model...: draws models side by side, from the front and from behind.
#include <filesystem>
#include <fstream>
#include <iostream>
#include <sstream>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/ParticleBatch.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/View.h"
#include "engine/drawing/chip/Material.h"
#include "engine/drawing/chip/PaintedPictures.h"
#include "engine/drawing/chip/Texture.h"
#include "engine/drawing/chip/Window.h"
#include "engine/models/Mesh.h"
#include "engine/models/ModelText.h"

// Lays out all models once in a single draw list, then draws that list twice into one window in
// memory, so both halves show the same row. Returns 2 without a model to draw, and 1 if the
// picture can't be saved.
int main(int count, char** arguments) {
    if (count < 3) {
        std::cerr << "model_picture OUT.png FILE.model...\n";
        return 2;
    }
    Window window({.title = "Models", .width = 1280, .height = 1280, .inMemory = true, .samples = 4});
    Renderer renderer(window);

    // Every piece of every model gets this one paint.
    Material paint("Camouflaged");
    paint.Texture("_MaskTex", Shared<Texture>::Make("mask", PaintedPictures::CamouflageMask(), Sampling{.repeats = true, .mipmaps = true}));
    paint.Colour("_Color1", FromHex(0x6F7D45));
    paint.Colour("_Color2", FromHex(0x8F9558));
    paint.Colour("_Color3", FromHex(0x4A5636));

    // 1. Put the models in a row.
    std::vector<ModelText::Piece> pieces;  // holds the meshes that `solids` refers to
    DrawList solids;
    Box all;
    float right = 0;
    for (int i = 2; i < count; i++) {
        const std::filesystem::path file = arguments[i];
        std::stringstream text;
        text << std::ifstream(file).rdbuf();
        const auto model = ModelText::Read(file.stem(), text.str(), file);
        Box bounds;
        size_t triangles = 0;
        // The bounds of the whole model have to be known before its first piece is placed, hence
        // two passes over the pieces.
        for (const auto& piece : model) {
            bounds.Hold(piece.mesh->Bounds().Moved({piece.place}));
            triangles += piece.mesh->Indices().size() / 3;
        }
        for (const auto& piece : model) {
            // Moves the model's lowest x to `right`. One that reaches from x = -2 to 2 moves by 2
            // when it comes first, and so covers 0 to 4; the next one then starts at 4.8.
            solids.Add(*piece.mesh, paint, {piece.place + Vec3{right - bounds.min.x, 0, 0}});
            all.Hold(solids.Items().back().bounds);
            pieces.push_back(piece);
        }
        right += bounds.Size().x * 1.2f;
        const Vec3 size = bounds.Size();
        std::cout << file.stem().string() << ": " << triangles << " triangles, " << size.x << " x " << size.y << " x " << size.z << "\n";
    }

    // 2. Look at them from two sides.
    renderer.Begin();
    for (float turn : {200.f, 30.f}) {  // degrees: the upper half shows the fronts, the lower one the backs
        View view;
        view.screen = {0, turn > 90 ? 0.5f : 0, 1, 0.5f};
        // Half of the square picture is 1280 x 640 pixels.
        view.aspect = 2;
        view.fieldOfView = 30;
        view.camera.rotation = Quat::Euler(20, turn, 0);
        // Steps back from the row's centre, against the direction of view. The distance grows with
        // the diagonal of the whole row, so a longer row makes each model look smaller.
        view.camera.position = all.Centre() - view.camera.rotation.Forward() * (all.Size().Length() * 1.35f);
        view.background = View::Background::Colour;
        view.backgroundColour = FromHex(0x8FA3B0);
        renderer.Draw(view, solids, {});
    }
    return renderer.Screenshot().SavePng(arguments[1]) ? 0 : 1;
}
