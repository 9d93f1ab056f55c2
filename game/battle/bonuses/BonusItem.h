#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"
#include "game/battle/bonuses/BonusInfo.h"
#include "game/battle/bonuses/BonusType.h"
#include "game/vehicles/consumables/VehicleEffect.h"

class AudioClip;
class NetworkView;

// A bonus that turns in the air until a vehicle touches it. Its effect begins at once; who gets what it pays, BonusDispatcher decides.
class BonusItem : public Component {
public:
    static constexpr float RAYCAST_OFFSET = 4;  // metres above it from which it looks for the ground

    struct TimedEffect {
        VehicleEffect::ParameterType type = VehicleEffect::ParameterType::None;
        VehicleEffect::ModifierType modType = VehicleEffect::ModifierType::Product;
        float modifierValue = 1, duration = 0;
        IEIcon icon = IEIcon::None;
    };

    // ---- What its template sets
    BonusType bonusType = BonusType::None;
    TimedEffect tankEffect;
    bool syncByMaster = false;             // the master says who gets what it pays; otherwise two who touch it at once both do
    float rotationSpeed = 60;              // degrees a second
    std::vector<std::string> terrainMask;  // layers of the ground; none: it floats where it is made
    float levitationHeight = 1, shadowCorrectHeight = 0.05f;  // metres above the ground: of itself and of its shadow
    Ref<SceneObject> shadow, effect;  // its children; the shadow is a flat picture, for the lowest quality, which draws no real ones
    Ref<SceneObject> takenEffect;     // a template
    Shared<AudioClip> takenSound;

    BonusInfo info;
    int takerId = 0;  // who has touched it first

    void OnNetInstantiate();  // when its network view has id and data
    Ref<NetworkView> GetNetView() const { return netView; }
    int Id() const;
    bool IsMapBonus() const { return isMapBonus; }
    bool IsTaken() const { return isTaken; }
    void IsTaken(bool value);
    void SetVisible(bool visible);
    std::optional<VehicleEffect> Effect() const;  // that it gives for a time; most give none

    void CheckContent() override;
    void EachFrame() override;
    void WhenEntered(Ref<Collider> visitor) override;
    void WhenDestroyed() override;

private:
    void GiveEffectTo(const Ref<VehicleController>& vehicle) const;
    uint32_t GroundMask() const;
    void SetHeight();
    void SetShadow();

    Ref<NetworkView> netView;
    bool isMapBonus = false, isTaken = false;
};
