#include "game/hud/panels/IECell.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/hud/panels/IEPanel.h"
#include "game/options/GameDataEditions.h"
#include "game/vehicles/consumables/IEIcon.h"

SCENE_CLASS(IECell, Component, sprite, timerTextMesh, countTextMesh, isEffect, bonusesData)

void IECell::WhenWoken() {
    ApplyKind();
    for (const auto& data : bonusesData) MiscTools::SetObjectsActivity(data.objectsToActivate, false);
}

void IECell::CheckContent() {
    for (const EnumEntry& icon : EnumEntries(IEIcon{}))
        if (icon.value && !std::ranges::count(bonusesData, icon.name, &Notifier::BonusData::name))
            DT::LogError(&object, "It has no picture for the effect {0}", static_cast<IEIcon>(icon.value));
}

void IECell::IsEffect(bool value) {
    if (std::exchange(isEffect, value) != value) ApplyKind();
}

void IECell::ApplyKind() {
    timerTextMesh->object.Active(isEffect);
    countTextMesh->object.Active(!isEffect);
}

void IECell::Timer(int seconds) {
    timer = std::max(seconds, 0);
    timerTextMesh->text = std::to_string(timer);
}

void IECell::Count(int value) {
    count = std::max(value, 0);
    countTextMesh->text = std::to_string(count);
}

void IECell::IconName(const std::string& name) {
    iconName = name;
    const auto data = std::ranges::find(bonusesData.rbegin(), bonusesData.rend(), name, &Notifier::BonusData::name);
    if (data == bonusesData.rend()) {
        const bool framed = IEPanel::Instance && IEPanel::Instance->useSpritesWithFrame;
        sprite->picture = framed ? name + GameData::CONSUMABLES_SPRITE_FRAMED_VERSION_SUFFIX : name;
        return;
    }
    sprite->picture = data->sprite;
    sprite->scale = data->spriteScale;
    MiscTools::SetObjectsActivity(data->objectsToActivate, true);  // never undone: a cell gets one icon, and is removed with its effect
}
