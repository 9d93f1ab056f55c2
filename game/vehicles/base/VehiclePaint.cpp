#include "game/vehicles/base/TeamPaint.h"

#include <map>

#include "engine/drawing/Material.h"
#include "engine/drawing/MeshRenderer.h"
#include "game/battle/course/BattleController.h"
#include "game/bots/brain/BotSettings.h"
#include "game/foundation/options/Game.h"
#include "game/foundation/options/GameData.h"
#include "game/vehicles/base/VehicleController.h"

namespace {
constexpr const char* PAINTED[] = {" (friend)", " (enemy)"};
constexpr std::string_view COLOURS[] = {"_Color1", "_Color2", "_Color3"};

bool IsPainted(const std::string& name) {
    return name.ends_with(PAINTED[0]) || name.ends_with(PAINTED[1]);
}

// Vehicles of the same paint and side share the copy, so that they are still drawn together.
Shared<Material> Copy(const Shared<Material>& plain, bool isFriend, const std::vector<Colour>& colours) {
    static std::map<std::string, std::weak_ptr<Material>> copies;
    const std::string name = plain->name + PAINTED[isFriend ? 0 : 1];
    auto& known = copies[name];
    if (const auto copy = known.lock()) return copy;
    const auto copy = Shared<Material>::Make(*plain);
    copy->name = name;
    for (size_t i = 0; i < std::size(COLOURS); i++) copy->Colour(COLOURS[i], colours[i]);
    known = copy.Pointer();
    return copy;
}
}

static bool WearsTeamColours(VehicleController& vehicle) {
    if (GameData::IsTeamMode()) return vehicle.IsBot();
    return GameData::IsGame(Game::Zentrik | Game::Orvalis) && !vehicle.IsMain() && !vehicle.HasCamouflage();
}

void PaintInTeamColours(VehicleController& vehicle) {
    if (!WearsTeamColours(vehicle) || !BattleController::MyVehicle()) return;
    const bool isFriend = vehicle.IsMainsFriend();
    const auto& colours = isFriend ? BotSettings::InForce().friendColours : BotSettings::InForce().enemyColours;
    if (colours.size() < std::size(COLOURS)) return;
    for (const auto& renderer : vehicle.object.GetBelow<MeshRenderer>(true))
        for (auto& material : renderer->sharedMaterials)
            if (material && material->Texture("_MaskTex") && !IsPainted(material->name)) material = Copy(material, isFriend, colours);
}
