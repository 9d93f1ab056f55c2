#pragma once

#include <memory>
#include <vector>

#include "engine/drawing/scene/ParticleSystem.h"
#include "engine/models/GroundHeights.h"
#include "game/world/effects/ParticleSystemWrapper.h"

// Effects that belong to a map: its dust, its water, the clouds over it.
class MapParticles : public Component {
public:
    static inline Ref<MapParticles> Instance;

    Ref<SceneObject> groundDust;       // template: one puff where a vehicle lands. All dust on the map has its colour
    Ref<ParticleSystem> groundDustYS;  // Yselle's vehicles copy it for the dust behind them
    Ref<SceneObject> cloudsTemplate;   // they follow the player's vehicle, if that has a child for effects
    Colour cloudsColor;
    Ref<ParticleSystemWrapper> waterTrail;          // helicopters copy it for the spray below them
    std::vector<Ref<SceneObject>> cameraParticles;  // the battle camera carries them
    Shared<Mesh> water;  // the water's surface relative to the map, or a ground with flooded fields; may be missing

    bool IsInWater(Vec3 point) const;

    void WhenWoken() override;

private:
    void OnMainTankAppeared();

    std::unique_ptr<GroundHeights> waterHeights;
};
