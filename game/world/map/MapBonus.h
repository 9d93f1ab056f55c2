#pragma once

#include "engine/objects/Component.h"

class BonusItem;

// Keeps a map's bonus out of sight, with an effect in its place, until its time has come on the room server's clock.
class MapBonus : public Component {
public:
    Ref<SceneObject> appearanceEffect;  // a template
    Ref<BonusItem> bonusItem;

    void Show();  // begins with the effect; the bonus is seen when its time comes
    void WhenDestroyed() override;

private:
    void CheckAppearance();

    Ref<SceneObject> shownEffect;
};
