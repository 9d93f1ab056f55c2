#include "game/hud/controls/FireButtonMKN.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"

SCENE_CLASS(FireButtonMKN, FireButtonBase, lblTimer, sprMachineGunIcon, sprMissileIcon, sprBg, normalColor, inactiveColor, alertColor)

void FireButtonMKN::WhenWoken() {
    FireButtonBase::WhenWoken();
    Dispatcher::Subscribe(EventId::SecondaryWeaponUsed, this, &FireButtonMKN::OnSecondaryWeaponUsed);
    Dispatcher::Subscribe(EventId::SACLOSLaunchRequired, this, &FireButtonMKN::OnSACLOSLaunchRequired);
    ShowMachineGun();
}

void FireButtonMKN::OnSACLOSLaunchRequired(bool isRequired) {
    ShowMachineGun();
    if (isRequired) StartBlinking(Blinking());
}

void FireButtonMKN::OnSecondaryWeaponUsed(const SecondaryShot& shot) {
    if (shot.playerId == BattleController::MyPlayerId() && shot.shellType == GunShellInfo::ShellType::Missile_SACLOS) ShowMachineGun();
}

void FireButtonMKN::ShowMachineGun() {
    StopBlinking();
    ShowIcon(sprMachineGunIcon, normalColor);
}

void FireButtonMKN::ShowIcon(const Ref<BaseSprite>& icon, Colour colour) {
    sprMachineGunIcon->object.Active(icon == sprMachineGunIcon);
    sprMissileIcon->object.Active(icon == sprMissileIcon);
    sprBg->colour = icon->colour = colour;
}

Routine FireButtonMKN::Blinking() {
    for (bool lit = false;; lit = !lit) {
        ShowIcon(sprMissileIcon, lit ? alertColor : inactiveColor);
        co_await Seconds(BLINKING_FREQUENCY);
    }
}
