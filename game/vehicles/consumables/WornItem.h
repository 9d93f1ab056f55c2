#pragma once

#include "game/vehicles/consumables/BattleItem.h"

// An item on its owner's vehicle that stays until its time is over or the vehicle is destroyed. It is only for show: everything else is up
// to the consumable's effects.
class WornItem : public BattleItem {
public:
    void WhenDestroyed() override { AnnounceEnd(); }  // a second time if its time was over, which does no harm

protected:
    void SetUp() final;
    virtual Ref<SceneObject> Place();
    virtual float Duration() const;  // seconds
    virtual void Show(bool shown) = 0;

private:
    void CheckTime();
    void OnVehicleKilled(const Kill& kill);
    void Disappearing();

    bool isGone = false;
};
