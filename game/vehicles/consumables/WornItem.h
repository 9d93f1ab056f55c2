#pragma once

#include "game/vehicles/consumables/BattleItem.h"

// An item that sits on its owner's vehicle until its time is over or the vehicle is destroyed. It only shows something: what the
// consumable does, its effects do.
class WornItem : public BattleItem {
public:
    void WhenDestroyed() override { AnnounceEnd(); }  // the second time, if its time was over: that does no harm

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
