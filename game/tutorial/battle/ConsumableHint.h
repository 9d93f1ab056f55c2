#pragma once

#include <string>
#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class BattleConsumable;
class BattleConsumableButton;
class SlicedSprite;
class TextMesh;
class TutorialPointer;
struct EventInfo;
enum class EventId;

// Points at a consumable in the moment when it would help, until the player has used it once: who has just been trained goes into his
// first battles with repair kits and a super weapon that he has never held.
// Also says why a super weapon wasn't fired.
class ConsumableHint : public Component {
public:
    std::vector<Ref<BattleConsumableButton>> buttons;
    Ref<TutorialPointer> pointer;
    Ref<TextMesh> lblHint;
    Ref<SlicedSprite> ground;  // below the text; the battle behind it may have any colour

    void WhenWoken() override;
    void EachFrame() override;

private:
    Ref<BattleConsumableButton> Find(bool (*fits)(const BattleConsumableButton&, const BattleConsumable&)) const;  // the first one shown
    void Show(const Ref<BattleConsumableButton>& button, const std::string& textKey);
    Vec3 FreeSide(const BattleConsumableButton& button, bool isTouched) const;
    void OnConsumableUsed(EventId id, EventInfo* info);

    double shownUntil = 0, refusedUntil = 0, weaponRestsUntil = 0;
    int weaponHints = 0;
};
