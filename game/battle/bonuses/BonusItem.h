#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"
#include "game/battle/bonuses/BonusInfo.h"
#include "game/vehicles/consumables/VehicleEffect.h"
#include "rules/BonusType.h"

class AudioClip;
class NetworkView;

// A bonus that rotates in the air until a vehicle touches it. Its effect begins at once; BonusDispatcher decides who gets its reward.
class BonusItem : public Component {
public:
    static constexpr float RAYCAST_OFFSET = 4;  // it looks for the ground from this many metres above itself

    struct TimedEffect {
        VehicleEffect::ParameterType type = VehicleEffect::ParameterType::None;
        VehicleEffect::ModifierType modType = VehicleEffect::ModifierType::Product;
        float modifierValue = 1, duration = 0;  // the duration in seconds
        IEIcon icon = IEIcon::None;
    };

    // ---- What its template sets
    BonusType bonusType = BonusType::None;
    TimedEffect tankEffect;
    bool syncByMaster = false;             // the master decides who gets the reward; otherwise two players who touch it at once both do
    float rotationSpeed = 60;              // degrees a second
    std::vector<std::string> terrainMask;  // layers of the ground; if empty, it floats where it was created
    float levitationHeight = 1, shadowCorrectHeight = 0.05f;  // metres above the ground: the bonus and its shadow
    Ref<SceneObject> shadow, effect;  // its children; the shadow is a flat picture for the lowest quality, which draws no real ones
    Ref<SceneObject> takenEffect;     // a template
    Shared<AudioClip> takenSound;

    BonusInfo info;
    int takerId = 0;  // the player who touched it first

    void OnNetInstantiate();  // once its network view has its id and data
    Ref<NetworkView> GetNetView() const { return netView; }
    int Id() const;
    bool IsMapBonus() const { return isMapBonus; }
    bool IsTaken() const { return isTaken; }
    void IsTaken(bool value);
    void SetVisible(bool visible);
    std::optional<VehicleEffect> Effect() const;  // the temporary one; most bonuses have none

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
