#pragma once

#include "game/hangar/inventory/HangarConsumableItem.h"

// A super weapon on ConsumablesPage. Super weapons are rented, so this item shows durations instead of quantities.
class HangarSuperWeaponItem : public HangarConsumableItem {
public:
    Ref<TextMesh> lblBuy, lblDuration;

    void WhenWoken() override;

protected:
    void ShowStock(const ConsumableInfo& info) override;
    bool IsFramed() const override { return true; }

private:
    void UpdateTimer();
    void OnTimerTick();
};
