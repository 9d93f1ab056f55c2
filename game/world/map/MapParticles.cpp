#include "game/world/map/MapParticles.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/QualityLevels.h"
#include "engine/models/Ground.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/options/GraphicsLevel.h"
#include "game/world/map/Map.h"

SCENE_CLASS(MapParticles, Component, groundDust, groundDustYS, cloudsTemplate, cloudsColor, waterTrail, cameraParticles, water)

void MapParticles::WhenWoken() {
    Instance = this;
    if (water && !water->ground) waterHeights = std::make_unique<GroundHeights>(*water);
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &MapParticles::OnMainTankAppeared);
}

bool MapParticles::IsInWater(Vec3 point) const {
    const Vec2 at{point.x, point.z};
    return water && point.y < (water->ground ? water->ground->WaterAt(at) : waterHeights->At(at, -INFINITY));
}

void MapParticles::OnMainTankAppeared() {
    if (!cloudsTemplate || QualityLevels::Current() < int(GraphicsLevel::normalQuality)) return;
    const auto effects = Map::MyVehicle->Child("Body/Effects");
    if (!effects) return;

    const auto clouds = cloudsTemplate->Copy(effects);
    clouds->pose.position = {};
    clouds->Rotation({});
    if (const auto particles = clouds->GetFirstBelow<ParticleSystem>()) particles->startColour = cloudsColor;
}
