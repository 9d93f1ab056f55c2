#include "game/vehicles/consumables/ShieldDV.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/tanks/TankControllerDV.h"

SCENE_CLASS(ShieldDV, Component, shieldOnSound, shieldWorkSound, shieldOffSound)

Ref<SceneObject> ShieldDV::Place() {
    const auto tank = owner.As<TankControllerDV>();
    return tank && tank->MiddleBottomPoint ? tank->MiddleBottomPoint : owner->Body();
}

void ShieldDV::Show(bool shown) {
    constexpr float usualHeight = 2.6f;  // metres; the dome is made for vehicles of this height, and taller ones would stick out
    if (shown) object.pose.scale.y = std::max(1.f, (owner->GetEntireAimBounds().max.y - object.Position().y) / usualHeight);
    object.Active(shown);
    if (!IsMine()) return;
    // Hiding the object ends all sounds on it, even the loop. So the last sound is played where the object was.
    if (!shown) return AudioDispatcher::PlayClipAtPosition(shieldOffSound, object.Position());
    AudioDispatcher::PlayClipAtPosition(shieldOnSound, &object);
    AudioDispatcher::PlayClipAtPosition(shieldWorkSound, /*volume=*/1, &object, /*needLoop=*/true);
}
