#pragma once

#include <vector>

#include "engine/objects/Coroutine.h"

// What the bundle manager hands out. Each runs by itself, ends in a later frame, and may be awaited by any number of callers.
namespace ContentBundles {
using ContentBundleLoadOperation = Task<>;
using ContentBundleLoadManifestOperation = Task<bool>;  // whether it could be had, like the next
using ContentBundleLoadLevelOperation = Task<bool>;
template <class Asset>
using ContentBundleLoadAssetOperation = Task<Asset>;  // none when it can't be had
template <class Asset>
using ContentBundleLoadAllAssetsOperation = Task<std::vector<Asset>>;  // those that can
}
