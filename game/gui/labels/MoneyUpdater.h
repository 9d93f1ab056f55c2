#pragma once

#include "engine/objects/Component.h"

class TextMesh;

// Two labels that show the player's money.
class MoneyUpdater : public Component {
public:
    Ref<TextMesh> goldLable, silverLable;

    void UpdateMoney();

    void WhenWoken() override;
};
