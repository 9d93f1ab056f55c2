/*
 * Runs the breaking of scenery: Crash lets the first call through to the derived CrashItself,
 * which plays the shared effects and may show remains. ShowBroken takes the same path, but
 * silently. Remains moves a hidden child out of its object and can put it back.
 */
#include "game/world/crash/CrashableObjectBase.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/SceneObjectExtensions.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/sound/AudioDispatcher.h"
#include "game/world/effects/EffectPoolDispatcher.h"

SCENE_CLASS(CrashableObjectBase, Component, soundVolume, sounds, particleTemplates, effectPoint)

void CrashableObjectBase::Crash(Ref<Collider> collider) {
    // The flag is set before CrashItself runs, so several triggers or repeated touches break the
    // object once, until Restore clears it.
    if (!std::exchange(isCrashed, true)) CrashItself(collider);
}

void CrashableObjectBase::ShowBroken() {
    if (isCrashed) return;
    // Must be set before Crash, because CrashItself and PlayCrashEffects read it to leave out
    // sounds and particles.
    brokeLongAgo = true;
    Crash({});
}

void CrashableObjectBase::Restore() {
    isCrashed = false;
    RestoreItself();
}

void CrashableObjectBase::PlayCrashEffects() {
    if (brokeLongAgo) return;
    if (!sounds.empty()) {
        // With a device volume of 0.8 and a soundVolume of 1, this gives 0.8 * 0.5 * 1 = 0.4.
        const float volume = DeviceSettings::SoundVolume() * SOUND_VOLUME_RATIO * soundVolume;
        if (const auto& clip = CollectionExtensions::GetRandomItem(sounds))
            AudioDispatcher::PlayClipAtPosition(clip, volume, AudioDispatcher::Channel::Crash, object.Position());
        else
            WarnOfMissing("AudioClip");
    }

    const Pose at = effectPoint ? effectPoint->World() : Pose{object.Position()};
    for (const auto& effect : particleTemplates) {
        if (effect)
            EffectPoolDispatcher::GetFromPool(effect, at.position, at.rotation);
        else
            WarnOfMissing("effect template");
    }
}

void CrashableObjectBase::WarnOfMissing(std::string_view what) {
    DT::LogWarning("Missing {0} reference! Path: '{1}'.", std::string(what), GOExtensions::GetPath(&object));
}

void CrashableObjectBase::Remains::Show(const Ref<SceneObject>& remains, const Ref<SceneObject>& parent) {
    *this = {remains, remains->Parent(), remains->Position(), remains->Rotation()};
    // Hiding the object would hide its children too, so the remains have to leave it. The old
    // parent and pose were saved just before.
    remains->Parent(parent, /*keepWorldPose=*/true);
    remains->Active(true);
}

void CrashableObjectBase::Remains::PutBack() {
    // Emptying `shown` makes a second call, or one without an earlier Show, do nothing.
    const auto remains = std::exchange(shown, {});
    if (!remains) return;
    remains->Active(false);
    remains->Parent(beforeCrashParent, /*keepWorldPose=*/true);
    remains->Position(beforeCrashPosition);
    remains->Rotation(beforeCrashRotation);
}
