#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/ParticleBatch.h"
#include "engine/drawing/SpriteBatch.h"
#include "engine/drawing/View.h"
#include "engine/drawing/chip/Material.h"
#include "engine/models/ModelText.h"

// A battle as a player sees it: ten tanks in a village among trees, one of them aimed at and one burning. Tests check its colours, and
// benchmarks measure how fast it is drawn.
class BattlePicture {
public:
    View view;
    DrawList solids;
    ParticleBatch particles;
    SpriteBatch sprites;

    explicit BattlePicture(float aspect = 16 / 9.f);

private:
    const std::vector<ModelText::Piece>& Model(const std::string& name);
    const Material& Paint(const std::string& name, unsigned first, unsigned second, unsigned third, const char* shader = "Camouflaged");
    void Place(const std::string& model, Vec3 at, float turn = 0, float size = 1);
    void PlaceTank(const Material& paint, Vec3 at, float turn, float turretTurn);
    void PlaceCountry();
    void AddSmoke();
    void AddScreen();

    std::map<std::string, std::vector<ModelText::Piece>> models;
    std::map<std::string, Material> materials;
};
