#pragma once

#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/bonuses/BonusType.h"
#include "game/foundation/events/EventInfo.h"

// Tells the player for two seconds what he has gained. For now a line of text; pictures, amounts in their own label and
// the warning of those who fly off the map are still to come.
class Notifier : public Component {
public:
    // How a bonus or an effect is shown.
    struct BonusData {
        std::string name, locKey, sprite;
        Vec3 spriteScale{2, 2, 1};
        std::vector<Ref<SceneObject>> objectsToActivate;
    };

    static inline Ref<Notifier> Instance;

    Ref<TextMesh> topText;

    static void ShowBonus(BonusType type, int amount);
    static void ShowBonus(const std::string& name, int amount, const std::vector<std::string>& parameters = {});

    void SetBonusVisible(bool visible);
    void ShowOutOfMapNotify() {}
    void StopOutOfMapNotify() {}

    void WhenWoken() override;

private:
    void OnWindowVisibility(EventId id, EventInfo* info);
    Routine Disappear();

    Routine disappearRoutine;
};
