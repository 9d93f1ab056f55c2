#pragma once

#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "game/hud/panels/BonusNotify.h"
#include "rules/BonusType.h"

class AudioClip;
struct TakenItem;

// Shows for two seconds what the player has gained, and warns players who fly outside the map.
class Notifier : public Component {
public:
    // How a bonus is shown here, or an effect in the row of effects (IECell).
    struct BonusData {
        std::string name, locKey, sprite;
        Vec3 spriteScale{2, 2, 1};                        // only in an IECell
        std::vector<Ref<SceneObject>> objectsToActivate;  // only in an IECell; here they stay hidden
    };

    static inline Ref<Notifier> Instance;

    BonusNotify bonusNotify;
    Ref<TextMesh> outOfMapNotify;
    std::vector<BonusData> bonusesData;  // if two have the same name, the later one counts

    // A new notice replaces the one that is shown. An amount of 0 isn't shown.
    static void ShowBonus(BonusType type, int amount);  // also plays the sound of picking it up
    static void ShowBonus(const std::string& name, int amount, const std::vector<std::string>& parameters = {});
    // Shows the sprite and the line, but nothing if the name isn't in bonusesData.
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
    void OnItemTaken(const TakenItem& taken);
    void OnKillCounted(int victimId);
    void OnWindowVisibility(bool isShown);
    Routine Disappear();

    Routine disappearRoutine, outOfMapRoutine;
};
