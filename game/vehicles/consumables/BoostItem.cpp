#include "game/vehicles/consumables/BoostItem.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "game/sound/AudioDispatcher.h"

SCENE_CLASS(BoostItem, Component, startSound, leastDuration, token, tokenSpin)

float BoostItem::Duration() const {
    return std::max(WornItem::Duration(), leastDuration);
}

void BoostItem::Show(bool shown) {
    object.Active(shown);
    if (shown) AudioDispatcher::PlayClipAtPosition(startSound, object.Parent());
}

void BoostItem::EachFrame() {
    if (token) token->pose.rotation = (Quat::AngleAxis(tokenSpin * Now::frameTime, Vec3::Up) * token->pose.rotation).Normalised();
}
