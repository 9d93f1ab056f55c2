#pragma once

#include "engine/objects/Component.h"

class BonusItem;

// Hides a bonus on the map, with an effect in its place, until its time has come on the room server's clock.
class MapBonus : public Component {
public:
    Ref<SceneObject> appearanceEffect;  // a template
    Ref<BonusItem> bonusItem;

    void Show();  // starts with the effect; the bonus appears when its time has come
    void WhenDestroyed() override;

private:
    void CheckAppearance();

    Ref<SceneObject> shownEffect;
};
