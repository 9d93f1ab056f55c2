#pragma once

#include <vector>

#include "engine/objects/Component.h"

class BattleConsumableButton;
class TextMesh;
class TutorialPointer;
struct EventInfo;
enum class EventId;

// Points at a consumable in the moment when it would help, until the player has used it once: who has just been trained goes into his
// first battles with repair kits and a super weapon that he has never held.
class ConsumableHint : public Component {
public:
    std::vector<Ref<BattleConsumableButton>> buttons;
    Ref<TutorialPointer> pointer;
    Ref<TextMesh> lblHint;

    void WhenWoken() override;
    void BeforeFirstFrame() override { Run(Watch()); }

private:
    Routine Watch();
    void Show(const Ref<BattleConsumableButton>& button);
    void OnConsumableUsed(EventId id, EventInfo* info);
};
