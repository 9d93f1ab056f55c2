#pragma once

#include <string>

namespace ContentBundles::Utility {
// The folder of this platform's bundles, and the name of the manifest in it.
inline std::string GetPlatformName() {
#ifdef __ANDROID__
    return "Android";
#else
    return "Linux";
#endif
}

inline std::string WithSlash(const std::string& address) {
    return address.ends_with('/') ? address : address + "/";
}
}
