#pragma once

#include "game/gui/lists/FactoryClickableItem.h"
#include "game/gui/lists/IItem.h"

// The bank's entry for an offer wall. The game has none (see TapjoyHangar), so the bank never shows this, and a tap does nothing.
class TapjoyItem : public FactoryClickableItem, public IItem {
public:
    Vec2 GetSize() const override;
    void Initialize(const std::vector<std::any>&) override {}
    std::string GetUniqId() const override { return object.name; }
    Ref<SceneObject> MainTransform() const override { return &object; }

    void WhenEnabled() override;
    void WhenDisabled() override;

    // Spare: nothing calls these.
    Ref<::ScrollableArea> Area() { return ScrollableArea(); }

private:
    void OnClick() {}
};
