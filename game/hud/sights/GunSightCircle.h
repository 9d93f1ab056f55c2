#pragma once

#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"

// For sights that mark only a target: while there is none, a circle shows where a shell would hit.
class GunSightCircle : public Component {
public:
    Ref<BaseSprite> circle;
    Ref<TextMesh> lblDistance;  // to that point, or to the target

    void EachFrameLate() override;

private:
    int shownMetres = -1;
};
