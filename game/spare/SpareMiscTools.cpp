#include "game/spare/SpareMiscTools.h"

#include "engine/device/Log.h"
#include "engine/drawing/chip/Texture.h"
#include "engine/objects/Layers.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/time/Clock.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/gui/pages/IActivated.h"
#include "game/gui/tools/MiscToolsLooks.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/link/profile/Price.h"
#include "game/options/GameDataClock.h"

bool MiscTools::Try(float probability) {
    return RandomBetween(0.f, 1.f) <= probability;
}

double MiscTools::ConvertToUnixTimestamp(DateTime date) {
    return Clock::DateTimeToUnixTimeStamp(date) - GameData::TIME_BUGFIX_1970_SECONDS;
}

DateTime MiscTools::ConvertFromUnixTimestamp(double timestamp) {
    return Clock::UnixTimeStampToDateTime(timestamp + GameData::TIME_BUGFIX_1970_SECONDS);
}

DateTime MiscTools::TimestampToDate(double timestamp, bool toUTC) {
    const DateTime universal = ConvertFromUnixTimestamp(timestamp);
    if (toUTC) return universal;
    const std::time_t moment = std::chrono::floor<std::chrono::seconds>(universal).time_since_epoch().count();
    std::tm local{};
    localtime_r(&moment, &local);
    return universal + std::chrono::seconds(local.tm_gmtoff);
}

void MiscTools::SetActiveActivatedObjectsCollection(const std::vector<Ref<IActivated>>& objects, bool active) {
    for (auto& object : objects)
        if (object) object->Activated(active);
}

unsigned MiscTools::GetLayerMask(const std::vector<std::string>& layerNames) {
    unsigned mask = 0;
    for (auto& name : layerNames) mask |= Layers::Bit(Layers::Named(name));
    return mask;
}

unsigned MiscTools::ExcludeLayersFromMask(unsigned layerMask, const std::vector<std::string>& layersToExclude) {
    return layerMask & ~GetLayerMask(layersToExclude);
}

void MiscTools::ShowMaskLayers(const std::string& maskName, unsigned mask) {
    std::string layers;
    for (int layer = 0; layer < 32; ++layer)
        if (CheckIfLayerInMask(mask, layer))
            layers += (layers.empty() ? "" : ", ") + std::string(Layers::Name(layer)) + "(" + std::to_string(layer) + ")";
    Log::Info("Mask '" + maskName + "': " + layers);
}

std::string MiscTools::GetSceneObjectPath(const Ref<SceneObject>& obj) {
    return "/" + obj->Path();
}

Ref<SceneObject> MiscTools::GetTopParentTransform(const Ref<SceneObject>& tr) {
    return tr ? tr->Root() : Ref<SceneObject>();
}

Box MiscTools::SumBounds(const Box& first, const Box& second) {
    Box both = first;
    both.Hold(second);
    return both;
}

Rect MiscTools::GetScreenRectOfSprite(const Ref<BaseSprite>& sprite) {
    return GetScreenRectOfRenderer(sprite);
}

void MiscTools::SetMoneySpecificColorForLabelIfCan(const Ref<TextMesh>& lbl, const std::optional<ProfileInfo::Price>& price,
                                                   float customAlpha) {
    SetMoneySpecificColorIfCan(lbl, price, customAlpha);
}

bool MiscTools::isErrorImage(const Texture& tex) {
    return tex.Damaged();
}
