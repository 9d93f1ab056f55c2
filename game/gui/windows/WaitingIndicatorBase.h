#pragma once

#include <optional>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class CameraAnchor;
class WaitingIndicatorWrapper;

// A ring that rotates while the player has to wait. Its visible part, the wrapper, is attached to the part of the screen that is busy.
class WaitingIndicatorBase : public Component {
public:
    INNER_ENUM(ParentType, Default, MapSelection, Kits)
    struct Parent {
        ParentType type = ParentType::Default;
        Ref<SceneObject> transform;
    };

    Ref<WaitingIndicatorWrapper> wrapper;
    float circleSpeed = -1.5f;               // degrees a physics step
    std::vector<Ref<CameraAnchor>> anchors;  // they get the splash screen's camera, which draws the ring
    std::vector<Parent> parents;  // the wrapper is attached to the Default one, unless Show gets another; the other types are never used

    // Without a position, the ring keeps its last position relative to its parent.
    void Show(const Ref<SceneObject>& parent = {}, const std::optional<Vec3>& position = {});
    void Hide();
    void SetActive(bool on);
    Ref<SceneObject> GetParent(ParentType type);
    Ref<SceneObject> DefaultParent() { return GetParent(ParentType::Default); }

    void BeforeFirstFrame() override;
    void EachPhysicsStep() override;

    // Spare: nothing calls these.
    bool IsShowed() const;

protected:
    bool IsTurning() const;
    void Turn(float degrees);
};
