#pragma once

#include <memory>

#include "engine/objects/Handler.h"

class ContentBundle;

namespace ContentBundles {
struct LoadedContentBundle {
    std::shared_ptr<const ContentBundle> m_ContentBundle;  // null until it is open
    int m_ReferencedCount = 0;                             // loads that haven't been unloaded yet
    Event<> unload;                                        // raised by the last unload; spare: nothing listens to it
};
}
