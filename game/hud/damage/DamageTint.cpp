#include "game/hud/damage/DamageTint.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/foundation/events/Dispatcher.h"

SCENE_CLASS(DamageTint, Component, sprDamageEffectScreen, startColor, endColor)

void DamageTint::WhenWoken() {
    Dispatcher::Subscribe(EventId::TankDamageApplied, this, &DamageTint::OnVehicleTakesDamage);
    Fading(false);
}

void DamageTint::ShowStrength(float strength) {
    sprDamageEffectScreen->colour = Lerp(startColor, endColor, strength);
}

void DamageTint::Fading(bool on) {
    isFading = on;
    sprDamageEffectScreen->object.Active(on);
}
