#pragma once

#include <array>
#include <string>

namespace ContentBundles::Utility {
enum class Platform { MacOS, Windows, IOS, Android, Linux, WebGL, WindowsStore };

// The name of the folder with a platform's bundles, and of the manifest in it.
inline std::string GetPlatformForContentBundles(Platform platform) {
    constexpr std::array folders{"OSX", "Windows", "iOS", "Android", "Linux", "WebGL", "WSAPlayer"};
    return folders.at(static_cast<std::size_t>(platform));
}

// The same for the platform that this program was built for.
inline std::string GetPlatformName() {
#ifdef __ANDROID__
    return GetPlatformForContentBundles(Platform::Android);
#else
    return GetPlatformForContentBundles(Platform::Linux);
#endif
}

inline std::string WithSlash(const std::string& address) {
    return address.ends_with('/') ? address : address + "/";
}
}
