#pragma once

#include "game/foundation/events/EventId.h"
#include "game/vehicles/sound/SoundControllerBase.h"

class ProjectileTankController;
struct EventInfo;

// What is heard of the tanks of Yselle and Nortage alike: the turret, the gun's reloading, and silence after death.
class SoundControllerTank : public SoundControllerBase {
public:
    void WhenWoken() override;

protected:
    virtual bool IsHeard() { return true; }  // asked when its tank joins the battle
    virtual void SetAudioSources();
    virtual void Silence() { StopAll(); }
    bool Concerns(EventInfo* info) const;  // the event is about its tank, and that is heard

    bool isAudioSourcesSet = false;

private:
    void OnTankJoinedBattle(EventId id, EventInfo* info);
    void OnTankKilled(EventId id, EventInfo* info);
    void OnWeaponReloaded(EventId id, EventInfo* info);
    void OnStartTurretRotation(EventId id, EventInfo* info);
    void OnStopTurretRotation(EventId id, EventInfo* info);

    Ref<ProjectileTankController> tank;
    Shared<AudioWrapper> turretAudio;
};
