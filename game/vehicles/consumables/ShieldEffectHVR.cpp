#include "game/vehicles/consumables/ShieldEffectHVR.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/drawing/scene/ParticleSystem.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/tools/MiscToolsScene.h"

SCENE_CLASS(ShieldEffectHVR, Component, startEffectTemplate, endEffectTemplate)

void ShieldEffectHVR::Play() {
    SetEffects(startEffects, startEffectTemplate);
    SetEffects(endEffects, endEffectTemplate);
    SetActive(true);
}

void ShieldEffectHVR::SetEffects(std::vector<Ref<ParticleSystem>>& list, const Ref<ParticleSystem>& effectTemplate) {
    if (!list.empty() || !effectTemplate) return;
    for (const auto& part : object.Root()->GetBelow<MeshRenderer>()) {
        if (!CheckLODLevel(*part) || !CheckParts(*part)) continue;
        const auto effect = effectTemplate->object.Copy(&part->object)->Get<ParticleSystem>();
        effect->object.pose = {};
        effect->object.Active(false);
        effect->mesh = part->mesh;
        list.push_back(effect);
    }
}

// Coarser copies of a part have names that end in a number above 0.
bool ShieldEffectHVR::CheckLODLevel(const MeshRenderer& part) {
    const std::string& name = part.object.name;
    const size_t numberAtEnd = name.find_last_not_of("0123456789") + 1;
    return name.find_first_not_of('0', numberAtEnd) == std::string::npos;
}

bool ShieldEffectHVR::CheckParts(const MeshRenderer& part) {
    const std::string name = Lowered(part.object.name);
    return std::ranges::none_of(std::array{"rotor", "propeller", "sticker"},
                                [&](auto word) { return name.find(word) != std::string::npos; });
}

void ShieldEffectHVR::SetActive(bool value) {
    isActive = value;
    MiscTools::SetObjectsActivityByComponents(startEffects, value);
    MiscTools::SetObjectsActivityByComponents(endEffects, false);
}

// Uses the template's duration, because the effects don't exist yet when the first shield calls this.
void ShieldEffectHVR::SetEndEffectDelay(float duration) {
    if (endEffectTemplate) CallAfter(std::max(0.f, duration - endEffectTemplate->duration), &ShieldEffectHVR::PlayEndEffect);
}

void ShieldEffectHVR::PlayEndEffect() {
    if (!isActive) return;
    MiscTools::SetObjectsActivityByComponents(startEffects, false);
    MiscTools::SetObjectsActivityByComponents(endEffects, true);
}

void ShieldEffectHVR::WhenDisabled() {
    CancelCalls();  // or the end effect would cut the next shield short
    SetActive(false);
}
