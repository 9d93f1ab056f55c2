#include "game/world/decoration/Weather.h"

#include "engine/drawing/scene/Camera.h"
#include "engine/math/Maths.h"
#include "engine/objects/SceneObject.h"

float Weather::Facing() {
    const auto camera = Camera::Main();
    return camera ? InverseLerp(90, 0, std::abs(DeltaAngle(0, camera->object.Rotation().EulerAngles().y))) : 0;
}
