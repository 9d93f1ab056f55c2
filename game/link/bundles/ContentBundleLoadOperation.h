#pragma once

#include <vector>

#include "engine/objects/Coroutine.h"

// The tasks that the bundle manager returns. They run by themselves, end in a later frame, and can be awaited by any number of callers.
namespace ContentBundles {
using ContentBundleLoadOperation = Task<>;
using ContentBundleLoadManifestOperation = Task<bool>;  // whether it succeeded, like the next one
using ContentBundleLoadLevelOperation = Task<bool>;
template <class Asset>
using ContentBundleLoadAssetOperation = Task<Asset>;  // none if it can't be loaded
template <class Asset>
using ContentBundleLoadAllAssetsOperation = Task<std::vector<Asset>>;  // those that can be loaded
}
