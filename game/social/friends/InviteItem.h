#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

class BaseSprite;
class TextMesh;

// The row that invites friends through the player's network, and tells of the fuel that this brings.
class InviteItem : public Component {
public:
    Ref<BaseSprite> platformLogo;
    Ref<TextMesh> bonusValue;
    std::vector<Ref<SceneObject>> bonusObjects;

    void InviteClicked();  // called by the row itself, as its template says

    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    void ShowBonus();
};
