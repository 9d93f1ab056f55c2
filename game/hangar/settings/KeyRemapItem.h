#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/input/ControllerMap.h"
#include "engine/input/InputAction.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/gui/lists/IItem.h"

class TweenBlink;
class UserRemapKeyboard;
struct IActivated;

// A row in the list of keys: an action, or one direction of it, with a button for its main key and one for its alternative key.
class KeyRemapItem : public Component, public IItem {
public:
    struct Data {
        INNER_ENUM(ButtonType, General, Alternative)

        int Index = 0;  // of the action; the rows of its two directions share it
        ::InputAction InputAction;
        ::AxisContribution AxisContribution{};
        std::vector<ActionElementMap> ActionElementMaps;  // its keys: the main one, then the alternative one

        std::string Name() const;  // "FirePrimary", "TurnLeft"
        std::string LocKey() const { return "InputMapAction_" + Name(); }
        const ActionElementMap* GetButtonActionElementMap(ButtonType type) const;  // null if it has no such key
    };

    static constexpr float ASSIGMENT_TIMEOUT = 5;  // seconds

    Ref<SlicedSprite> sizeBg;
    Ref<TextMesh> actionName, lblGeneralText, lblAlternativeText;
    // These show that the row waits for a key.
    Ref<TweenBlink> tweener;
    Ref<IActivated> commonActivator;               // for the whole row; may be missing
    std::vector<Ref<IActivated>> itemsActivators;  // for its two buttons, by ButtonType

    bool IsRemapInProcess() const { return backKey.has_value(); }

    void OnClickGeneralButton(Ref<ClickableItem> button) { WaitForKey(button, Data::ButtonType::General); }
    void OnClickAlternativeButton(Ref<ClickableItem> button) { WaitForKey(button, Data::ButtonType::Alternative); }

    void Initialize(const std::vector<std::any>& parameters) override;
    void UpdateElements() override;
    Vec2 GetSize() const override { return sizeBg->dimensions * Vec2{sizeBg->scale.x, sizeBg->scale.y}; }
    std::string GetUniqId() const override { return std::to_string(data.Index); }
    Ref<SceneObject> MainTransform() const override { return &object; }

    void EachFrame() override;
    void WhenDisabled() override { backKey.reset(); }  // the list refills its rows when it is shown again

private:
    void WaitForKey(const Ref<ClickableItem>& button, Data::ButtonType type);
    void StopWaiting();
    std::string KeyText(Data::ButtonType type) const;

    Data data;
    Ref<UserRemapKeyboard> parentPanel;
    std::optional<Tracked> backKey;  // set while it waits for a key; Back then ends only the waiting
    double clickTime = 0;            // when the waiting began, in seconds of real time
    Ref<ClickableItem> remapUiitem;  // the clicked button
    Data::ButtonType remapBtnType{};
};
