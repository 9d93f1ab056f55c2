#pragma once

#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "game/battle/bonuses/BonusType.h"
#include "game/hud/panels/BonusNotify.h"

class AudioClip;

// Tells the player for two seconds what he has gained, and warns him while he flies outside the map.
class Notifier : public Component {
public:
    // How a bonus is shown here, or an effect in an IECell, an icon of the row of effects.
    struct BonusData {
        std::string name, locKey, sprite;
        Vec3 spriteScale{2, 2, 1};                        // only in an IECell
        std::vector<Ref<SceneObject>> objectsToActivate;  // only in an IECell; here they stay hidden
    };

    static inline Ref<Notifier> Instance;

    BonusNotify bonusNotify;
    Ref<TextMesh> outOfMapNotify;
    std::vector<BonusData> bonusesData;  // of two with one name the later counts

    // A new notice takes the place of the one that is shown. An amount of 0 isn't shown.
    static void ShowBonus(BonusType type, int amount);  // with the sound of picking it up
    static void ShowBonus(const std::string& name, int amount, const std::vector<std::string>& parameters = {});
    // Only for a name that is in bonusesData.
    static void ShowBonus(const std::string& name, const std::string& sprite, const std::string& line, int amount,
                          const Shared<AudioClip>& sound);

    void SetBonusVisible(bool visible);
    void ShowOutOfMapNotify();
    void StopOutOfMapNotify();

    void WhenWoken() override;
    void CheckContent() override;

private:
    static void ShowFromTable(const std::string& name, int amount, const std::vector<std::string>& parameters,
                              const Shared<AudioClip>& sound);
    const BonusData* Find(const std::string& name) const;
    void OnWindowVisibility(bool isShown);
    Routine Disappear();

    Routine disappearRoutine, outOfMapRoutine;
};
