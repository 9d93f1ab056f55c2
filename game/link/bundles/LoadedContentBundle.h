#pragma once

#include <memory>

#include "engine/objects/Handler.h"

class ContentBundle;

namespace ContentBundles {
struct LoadedContentBundle {
    std::shared_ptr<const ContentBundle> m_ContentBundle;
    int m_ReferencedCount = 0;  // requests that aren't unloaded yet
    Event<> unload;             // when the last of them is unloaded; nobody listens
};
}
