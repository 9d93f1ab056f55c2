#pragma once

#include "engine/sprites/TextMesh.h"

// The round trip to the room server, for developers: no other build shows it.
class PingShow : public Component {
public:
    Ref<TextMesh> textMesh;

    void WhenWoken() override;

private:
    void Show();
};
