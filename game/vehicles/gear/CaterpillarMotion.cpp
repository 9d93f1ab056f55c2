#include "game/vehicles/gear/CaterpillarMotion.h"

#include <algorithm>
#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/SceneRenderer.h"
#include "engine/math/Maths.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(CaterpillarMotion, Component, caterpillarLeft, caterpillarRight, caterpillarLeftLOD, caterpillarRightLOD, wheelsLeft,
            wheelsRight, perpendicular, trackSpinSpeed, turningGain, wheelSpinSpeed)

void CaterpillarMotion::WhenWoken() {
    vehicleController = object.Get<VehicleController>();
    CacheWheels();
    CacheMaterials();
    Dispatcher::Subscribe(EventId::QualitySettingsChanged, this, &CaterpillarMotion::OnQualitySettingsChanged);
}

void CaterpillarMotion::CacheWheels() {
    for (auto& [side, parent] : {std::pair{&left, wheelsLeft}, {&right, wheelsRight}})
        if (parent)
            for (auto& wheel : parent->Children()) side->wheels.push_back(wheel);
}

void CaterpillarMotion::CacheMaterials() {
    const auto tracksOf = [](std::initializer_list<Ref<SceneObject>> parts) {
        std::vector<Track> tracks;
        for (auto& part : parts)
            if (const auto renderer = part ? part->Get<SceneRenderer>() : Ref<SceneRenderer>(); renderer && renderer->OwnMaterial())
                tracks.push_back({renderer, renderer->OwnMaterial()});
        return tracks;
    };
    left.tracks = tracksOf({caterpillarLeft, caterpillarLeftLOD});
    right.tracks = tracksOf({caterpillarRight, caterpillarRightLOD});
}

// On the spot, the tracks run in opposite directions. While driving, the outer one runs faster; in reverse, the inner one runs slower.
CaterpillarMotion::TrackSpeeds CaterpillarMotion::SpeedsAt(float forwardSpeed, float yawRate) const {
    constexpr float standstill = 0.4f;  // metres a second
    const float turn = HelpTools::Approximately(yawRate, 0.f) ? 0 : yawRate * turningGain;
    if (std::abs(forwardSpeed) < standstill) return {turn, -turn};
    return {forwardSpeed + std::max(turn, 0.f), forwardSpeed + std::max(-turn, 0.f)};
}

bool CaterpillarMotion::IsTrack(SceneObject& part) const {
    const auto tracks = {caterpillarLeft, caterpillarRight, caterpillarLeftLOD, caterpillarRightLOD};
    return std::ranges::find(tracks, Ref(&part)) != tracks.end();
}

void CaterpillarMotion::EachFrame() {
    if (!vehicleController || !vehicleController->IsInitialized()) return;
    const TrackSpeeds speeds = SpeedsAt(vehicleController->LocalVelocity().z, vehicleController->LocalAngularVelocity().y);
    Roll(left, speeds.left * Now::frameTime);
    Roll(right, speeds.right * Now::frameTime);
}

void CaterpillarMotion::Roll(const Side& side, float metres) const {
    if (metres == 0) return;
    for (auto& [renderer, material] : side.tracks) {
        Vec2 offset = material->TextureOffset("_MainTex");
        float& along = perpendicular ? offset.x : offset.y;
        along = Repeat(along + metres * trackSpinSpeed, 1);  // phones' chips are only exact for small numbers
        material->TextureOffset("_MainTex", offset);

        // A vehicle that is aimed at has outlined copies of its materials.
        if (renderer && !renderer->sharedMaterials.empty() && renderer->sharedMaterials.front())
            renderer->sharedMaterials.front()->TextureOffset("_MainTex", offset);
    }

    const Quat turn = Quat::AngleAxis(wheelSpinSpeed * metres, Vec3::Right);
    for (auto& wheel : side.wheels)
        if (wheel) wheel->pose.rotation = (wheel->pose.rotation * turn).Normalised();
}
