#include "game/world/decoration/Move_sky.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/SceneRenderer.h"
#include "engine/objects/Now.h"

SCENE_CLASS(Move_sky, Component, scroolSpeed)

// The texture repeats, so the offset can stay small, and therefore exact however long the game has run.
void Move_sky::EachFrame() {
    object.Get<SceneRenderer>()->OwnMaterial()->TextureOffset("_MainTex", {0, float(std::fmod(Now::time * scroolSpeed, 1))});
}
