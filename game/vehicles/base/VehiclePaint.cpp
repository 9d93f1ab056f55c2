#include "game/vehicles/base/VehiclePaint.h"

#include <algorithm>
#include <map>
#include <optional>

#include "engine/data/SceneClass.h"
#include "engine/drawing/MeshRenderer.h"
#include "game/battle/course/BattleController.h"
#include "game/bots/brain/BotSettings.h"
#include "game/foundation/options/Game.h"
#include "game/foundation/options/GameData.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(PaintBox, Component, paints)

const Material& PaintBox::Choice() {
    const auto wearers = [](const Shared<Material>& paint) {
        return std::ranges::count_if(BattleController::allVehicles, [&](const auto& other) {
            const auto box = other.second ? other.second->object.template Get<PaintBox>() : nullptr;
            return box && box->choice == paint;
        });
    };
    if (!choice) choice = *std::ranges::min_element(paints, {}, wearers);
    return *choice;
}

namespace {
constexpr std::string_view PAINTED = ", painted ";  // and with what: so a material is called that has been
constexpr std::string_view COLOURS[] = {"_Color1", "_Color2", "_Color3"};

struct Paint {
    std::string name;
    std::vector<Colour> colours;
};

bool IsPainted(const std::string& name) {
    return name.find(PAINTED) != std::string::npos;
}

// Vehicles that were alike and are painted alike share the copy, so that they are still drawn together.
Shared<Material> Copy(const Shared<Material>& plain, const Paint& paint) {
    static std::map<std::string, std::weak_ptr<Material>> copies;
    const std::string name = plain->name + std::string(PAINTED) + paint.name;
    auto& known = copies[name];
    if (const auto copy = known.lock()) return copy;
    const auto copy = Shared<Material>::Make(*plain);
    copy->name = name;
    for (size_t i = 0; i < std::size(COLOURS); i++) copy->Colour(COLOURS[i], paint.colours[i]);
    known = copy.Pointer();
    return copy;
}
}

static bool WearsTeamColours(VehicleController& vehicle) {
    if (GameData::IsTeamMode()) return vehicle.IsBot();
    return GameData::IsGame(Game::Zentrik | Game::Orvalis) && !vehicle.IsMain() && !vehicle.HasCamouflage();
}

static std::optional<Paint> PaintFor(VehicleController& vehicle) {
    if (WearsTeamColours(vehicle)) {
        const auto& settings = BotSettings::InForce();
        return vehicle.IsMainsFriend() ? Paint{"friend", settings.friendColours} : Paint{"enemy", settings.enemyColours};
    }
    const auto box = vehicle.object.Get<PaintBox>();
    if (!box || box->paints.empty() || vehicle.HasCamouflage()) return std::nullopt;
    const Material& choice = box->Choice();
    Paint paint{choice.name, {}};
    for (const auto colour : COLOURS) paint.colours.push_back(choice.Colour(colour));
    return paint;
}

void PaintByRole(VehicleController& vehicle) {
    if (!BattleController::MyVehicle()) return;
    const auto paint = PaintFor(vehicle);
    if (!paint || paint->colours.size() < std::size(COLOURS)) return;
    for (const auto& renderer : vehicle.object.GetBelow<MeshRenderer>(true))
        for (auto& material : renderer->sharedMaterials)
            if (material && material->Texture("_MaskTex") && !IsPainted(material->name)) material = Copy(material, *paint);
}
