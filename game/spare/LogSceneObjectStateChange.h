#pragma once

#include "engine/objects/Component.h"

// Spare: logs, as errors that stand out, when its object is shown and hidden, to find out what causes it.
class LogSceneObjectStateChange : public Component {
public:
    void WhenEnabled() override;
    void WhenDisabled() override;
};
