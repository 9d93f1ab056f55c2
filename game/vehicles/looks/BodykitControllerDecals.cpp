#include "engine/content/Assets.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/Format.h"
#include "game/foundation/tools/TransformExtensions.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/options/Edition.h"
#include "game/options/GameDataEditions.h"
#include "game/options/Interface.h"
#include "game/vehicles/looks/BodykitController.h"
#include "game/vehicles/looks/StickerKit.h"
#include "game/vehicles/looks/StickerKitNG.h"

using ContentBundles::ContentBundleManager;

namespace {
struct StickersParent {
    const char *name, *path;
};
constexpr StickersParent STICKERS_PARENT_PAIRS[] = {{"Stickers_Body", "Body/Stickers_Body"},
                                                    {"Stickers_Turret", "Body/Turret/Stickers_Turret"}};

// The template for this place on this vehicle, "01_DV_Stickers_Body_3", otherwise the one that fits every place, "Stickers_3".
Task<Ref<SceneObject>> LoadStickers(std::string vehicle, std::string place, int decalId) {
    const std::string bundle = co_await ContentBundleManager::LoadContentBundle(HelpTools::GameBundle("stickers"));
    if (bundle.empty()) co_return Ref<SceneObject>();
    for (const std::string& name : {Format("{0}_{1}_{2}", vehicle, place, decalId), Format("Stickers_{0}", decalId)})
        if (Assets::Has(bundle + ":" + name, "template")) co_return co_await ContentBundleManager::LoadTemplateAsync(bundle, name);
    co_return Ref<SceneObject>();
}
}

void BodykitController::DrawDecal(int decalId) {
    switch (Edition::Current().models.decals) {
        case Decals::AreLoaded:
            DrawDecalBase(decalId);
            break;
        case Decals::HaveKits:
            DrawDecalLegacy(decalId);
            break;
        case Decals::HaveNames:
            DrawDecalNG(decalId);
    }
    currentDecalId = decalId;  // only now, because DrawDecalBase compares it with the new one
}

Task<> BodykitController::DrawDecalBase(int decalId) {
    if (decalId == currentDecalId) co_return;
    const int drawing = ++decalDrawings;
    const auto vehicle = VehicleInfo();
    if (!GameData::decalInfos.contains(decalId) || !vehicle) {
        for (const StickersParent& place : STICKERS_PARENT_PAIRS)
            if (const auto parent = object.Child(place.path)) TransformExtensions::DestroyChildren(parent);
        co_return;
    }

    for (const StickersParent& place : STICKERS_PARENT_PAIRS) {
        const auto parent = object.Child(place.path);
        if (!parent) continue;
        const auto stickers = co_await LoadStickers(vehicle->TemplateName(), place.name, decalId);
        if (!Alive() || !parent || drawing != decalDrawings) co_return;
        if (!stickers) continue;  // not available: keep the present stickers

        // In Drovane's templates, and in those that fit every place, the pose is relative to the place, otherwise to the vehicle.
        const bool fromPlace = GameData::CurInterface() == Interface::Drovane || stickers->name.starts_with("Stickers_");
        TransformExtensions::DestroyChildren(parent);
        const Pose origin = fromPlace ? parent->World() : object.World();
        stickers->Copy(origin * stickers->pose, parent);
    }
    TellBattle(EventId::BattleStickerDrawn, decalId);
}

std::vector<StickerKitNG> BodykitController::StickerKitsNG() const {
    return StickerKitNG::ParseList(&object);
}

void BodykitController::DrawDecalNG(int decalId) {
    constexpr const char* path = "Body/NG_Obves_stickers";
    // A vehicle that is coming soon is shown as another model, without stickers.
    if (!Alive() || !object.Child("Body") || !VehicleInfo() || VehicleInfo()->isComingSoon) return;
    const auto group = object.Child(path);
    if (!group) return DT::LogError(Ref<SceneObject>(&object), "'{0}' not found!", path);
    group->Active(GameData::decalInfos.contains(decalId));
    for (const StickerKitNG& kit : StickerKitsNG()) kit.TryActivate(decalId);
}

void BodykitController::DrawDecalLegacy(int decalId) {
    for (const auto& kit : object.GetBelow<StickerKit>(HiddenToo)) kit->TryActivate(decalId);
}
