#pragma once

#include "engine/sprites/TextMesh.h"

// Shows the round-trip time to the room server, in debug builds only.
class PingShow : public Component {
public:
    Ref<TextMesh> textMesh;

    void WhenWoken() override;

private:
    void Show();
};
