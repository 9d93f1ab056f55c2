#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

class TextMesh;

// The log on the screen, for a device without a console.
class DebugPanel : public Component {
public:
    static inline Ref<DebugPanel> Instance;
    Ref<SceneObject> wrapper;
    Ref<TextMesh> lines;  // shows the newest messages

    static void Log(std::string message);
    void Clear();
    void Toggle();

    void WhenWoken() override;

private:
    void ShowLines();
    std::vector<std::string> listLog;
};
