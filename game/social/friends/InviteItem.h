#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

class BaseSprite;
class TextMesh;

// The row for inviting friends through the player's network. It also shows the fuel that this earns.
class InviteItem : public Component {
public:
    Ref<BaseSprite> platformLogo;
    Ref<TextMesh> bonusValue;
    std::vector<Ref<SceneObject>> bonusObjects;

    void InviteClicked();  // bound to the row's own click in its template

    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    void ShowBonus();
};
