#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"

class AudioClip;

// Scenery that breaks once. Derived classes decide how; sounds and particles are the same for all.
class CrashableObjectBase : public Component {
public:
    static constexpr float SOUND_VOLUME_RATIO = 0.5f;

    float soundVolume = 1;
    std::vector<Shared<AudioClip>> sounds;            // one of them, at random
    std::vector<Ref<SceneObject>> particleTemplates;  // all of them
    Ref<SceneObject> effectPoint;                     // if not set, the object's position

    bool IsCrashed() const { return isCrashed; }
    void Crash(Ref<Collider> collider);  // `collider` is what ran into it; null for a shot
    void ShowBroken();                   // leaves only what remains of it, as if it had been broken for a while

    // Spare: nothing calls this.
    void Restore();

protected:
    // What remains of a broken object is at first its hidden child. When the object disappears, that child is shown below another parent.
    struct Remains {
        void Show(const Ref<SceneObject>& remains, const Ref<SceneObject>& parent);
        void PutBack();

        Ref<SceneObject> shown, beforeCrashParent;
        Vec3 beforeCrashPosition;
        Quat beforeCrashRotation;
    };

    virtual void CrashItself(Ref<Collider> collider) = 0;
    virtual void RestoreItself() = 0;

    void PlayCrashEffects();
    void WarnOfMissing(std::string_view what);

    bool brokeLongAgo = false;

private:
    bool isCrashed = false;
};
