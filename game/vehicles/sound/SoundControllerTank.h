#pragma once

#include "game/vehicles/sound/SoundControllerBase.h"

class ProjectileTankController;
struct AboutWeapon;
struct Kill;

// Sounds that tanks have in both Yselle and Nortage: the turret and the gun's reloading. They end when the tank is destroyed.
class SoundControllerTank : public SoundControllerBase {
public:
    void WhenWoken() override;

protected:
    virtual bool IsAudible() const { return true; }  // asked when its tank joins the battle
    virtual void SetAudioSources();
    bool Concerns(int playerId) const;  // the event is about its tank, and its tank can be heard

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
