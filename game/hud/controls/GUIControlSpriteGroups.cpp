#include "game/hud/controls/GUIControlSpriteGroups.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/link/profile/ProfileOperations.h"

SCENE_CLASS(GUIControlSpriteGroups, Component, moveJoystickSprites, upDownJoystickSprites, primaryFireBtnSprites, secondaryFireBntSprites,
            throttleLevelSprites, gunSightCircleSprites, zoomSprites)

void GUIControlSpriteGroups::WhenWoken() {
    instance = this;
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &GUIControlSpriteGroups::OnMainTankAppeared);
}

void GUIControlSpriteGroups::OnMainTankAppeared() {
    if (!ProfileInfo::IsBattleTutorial()) SetActiveSpriteGroups(gunSightCircleSprites, true);  // in the tutorial a lesson does this
}

std::vector<GUIControlSpriteGroups::Group> GUIControlSpriteGroups::Everything() {
    return {MoveJoystickSprites(),
            UpDownJoystickSprites(),
            PrimaryFireBtnSprites(),
            SecondaryFireBntSprites(),
            ThrottleLevelSprites(),
            GunSightCircleSprites(),
            ZoomSprites()};
}

void GUIControlSpriteGroups::SetActiveSpriteGroups(const Group& sprites, bool active) {
    MiscTools::SetObjectsActivityByComponents(sprites, active);
}

void GUIControlSpriteGroups::SetActiveSpriteGroups(const std::vector<Group>& groups, bool active) {
    for (const Group& sprites : groups) SetActiveSpriteGroups(sprites, active);
}
