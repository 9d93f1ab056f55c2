#pragma once

#include "engine/input/CustomController.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/widgets/ClickableItem.h"
#include "game/gui/pages/InterfaceElement.h"
#include "game/hud/panels/InterfaceModuleBase.h"

class ActivationScript;

// The player's tank from above, shown while its turret is turned aside. A touch on it turns the turret back.
class Module_TurretRotationIndicator : public InterfaceModuleBase {
public:
    INNER_ENUM(AlphaState, Idle, Wait, Rise, Fall)

    Ref<BaseSprite> sprTurret;
    Ref<ClickableItem> uiitem;
    Ref<ActivationScript> conditionHelper;  // state 0 for a keyboard, 1 for touch; may be missing
    std::vector<Ref<SceneObject>> sceneObjectsToChangeAlpha;
    float speedOfRisingAlfa = 3, speedOfFallingAlfa = 1;  // alpha per second
    float waitingTime = 2;                                // seconds that it stays visible after the turret is back
    float idleAlpha = 0;                                  // until it is first shown
    float permissibleDeviation = 4;                       // degrees

    AlphaState State() const { return state; }
    void State(AlphaState value);

    void WhenWoken() override;
    void EachFrame() override;

protected:
    void OnWrapperStateChanged(Ref<StateEventSender> sender, bool enabled) override;

private:
    void InputMap_InputSourceUpdateEvent();
    void Fade(bool isTurnedAside);

    AlphaState state = AlphaState::Idle;
    float curAlpha = 0;
    float counter = 0;  // seconds in Idle or Wait since the turret came back
    std::vector<Shared<InterfaceElementBase>> elementsToChangeAlpha;
    Ref<CustomController> touchController;
};
