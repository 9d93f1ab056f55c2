#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"

class AudioClip;

// Scenery that breaks, once. Its kinds say how; the noise and the dust are the same for all.
class CrashableObjectBase : public Component {
public:
    static constexpr float SOUND_VOLUME_RATIO = 0.5f;

    float soundVolume = 1;
    std::vector<Shared<AudioClip>> sounds;            // one of them, by chance
    std::vector<Ref<SceneObject>> particleTemplates;  // all of them
    Ref<SceneObject> effectPoint;                     // none: where the object stands

    bool IsCrashed() const { return isCrashed; }
    void Crash(Ref<Collider> collider);  // what ran into it; none for a shot

    // Spare: nothing calls this.
    void Restore();

protected:
    // What is left of a broken thing is at first its hidden child. When the thing goes, that child is shown, below another parent.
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

private:
    bool isCrashed = false;
};
