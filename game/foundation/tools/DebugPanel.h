#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

class ScrollableArea;
class TextMesh;

// The log on the screen, for a device without a console: the template "Common/DebugPanel".
class DebugPanel : public Component {
public:
    static inline Ref<DebugPanel> Instance;
    Ref<SceneObject> wrapper;
    Ref<ScrollableArea> list;
    Ref<TextMesh> lines;  // in the list's content

    static void Log(std::string message);
    void Clear();
    void Toggle();

    void WhenWoken() override;
    void EachFrameLate() override;

private:
    std::vector<std::string> listLog;  // a line each
};
