#include "game/world/decoration/Spritesheetplayer.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/SceneRenderer.h"
#include "engine/objects/Now.h"

SCENE_CLASS(Spritesheetplayer, Component, _uvTieX, _uvTieY, _fps, Loop)

void Spritesheetplayer::BeforeFirstFrame() {
    _myRenderer = object.Get<SceneRenderer>();
    if (!_myRenderer || _uvTieX < 1 || _uvTieY < 1) Enabled(false);
}

void Spritesheetplayer::EachFrame() {
    const int cells = _uvTieX * _uvTieY, index = int(Now::sceneTime * _fps) % cells;
    if (index == cells - 1 && !Loop) return Enabled(false);  // on purpose, the last cell is never shown
    if (std::exchange(_lastIndex, index) == index) return;

    const Vec2 size{1.f / float(_uvTieX), 1.f / float(_uvTieY)};
    const Vec2 cell{float(index % _uvTieX), float(index / _uvTieX)};
    const auto material = _myRenderer->OwnMaterial();
    material->TextureOffset("_MainTex", {size.x * cell.x, 1 - size.y - size.y * cell.y});
    material->TextureScale("_MainTex", size);
}
