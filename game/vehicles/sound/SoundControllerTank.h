#pragma once

#include "game/vehicles/sound/SoundControllerBase.h"

class ProjectileTankController;
struct AboutWeapon;
struct Kill;

// What is heard of the tanks of Yselle and Nortage alike: the turret, the gun's reloading, and silence after death.
class SoundControllerTank : public SoundControllerBase {
public:
    void WhenWoken() override;

protected:
    virtual bool IsHeard() const { return true; }  // asked when its tank joins the battle
    virtual void SetAudioSources();
    virtual void Silence() { StopAll(); }
    bool Concerns(int playerId) const;  // the event is about its tank, and that is heard

    bool isAudioSourcesSet = false;

private:
    void OnTankJoinedBattle(int playerId);
    void OnTankKilled(const Kill& kill);
    void OnWeaponReloaded(const AboutWeapon& weapon);
    void OnStartTurretRotation(int playerId);
    void OnStopTurretRotation(int playerId);

    Ref<ProjectileTankController> tank;
    Shared<AudioWrapper> turretAudio;
};
