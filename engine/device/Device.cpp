#include "engine/device/Device.h"

#include "engine/device/Files.h"
#include "engine/device/Languages.h"
#include "engine/device/Log.h"

#include <SDL.h>
#include <sys/utsname.h>

#include <algorithm>
#include <cctype>
#include <cstdlib>
#include <set>

namespace Device {
namespace {
#ifdef __ANDROID__
constexpr bool isPhone = true;
#else
constexpr bool isPhone = false;
#endif

#ifdef NDEBUG
bool debugBuild = false;
#else
bool debugBuild = true;
#endif

RuntimePlatform runtimePlatform = isPhone ? RuntimePlatform::Android : RuntimePlatform::Desktop;
std::set<std::string> installedPackages;
float screenDpi = 160;
bool handheld = isPhone, touchControls = isPhone;
bool onlyLogLinks = false;
std::filesystem::path dataFolder = ".";
std::string productName;
bool (*startPackage)(const std::string& id, const std::string& data) = nullptr;
std::filesystem::path contentFolder;
Facts graphics;

Locale AskLocale() {
    Locale locale{.language = "en", .country = "US"};   // if the system names no language, as with LANG=C
    SDL_Locale* preferred = SDL_GetPreferredLocales();  // best first; one without a language ends the list
    if (preferred && preferred->language && std::string_view(preferred->language) != "C")
        locale = {.language = preferred->language, .country = preferred->country ? preferred->country : ""};
    if (const Language* known = FindLanguage(locale.language)) {
        locale.threeLetter = known->threeLetter;
        locale.languageName = known->name;
    }
    SDL_free(preferred);
    return locale;
}

// Finds the value in a line such as "name : value" of one of the system's text files.
std::string Fact(const std::string& text, const std::string& name) {
    const size_t at = text.find(name), colon = text.find(':', at), end = text.find('\n', at);
    // The value follows a blank, unless the line ends with the colon.
    return at == std::string::npos || colon >= end ? "" : text.substr(std::min(colon + 2, end), end - std::min(colon + 2, end));
}

// Whether the address belongs to another program: a browser, a store, a mail program. Files and scripts are refused because they could do
// harm, and a leading dash because it would be read as an option.
bool IsLink(const std::string& address) {
    const auto isPlain = [](unsigned char c) { return c > ' ' && c != 127; };
    const auto isOfScheme = [](unsigned char c) { return std::isalnum(c) || c == '+' || c == '-' || c == '.'; };
    const size_t colon = std::min(address.find(':'), address.size());
    std::string scheme = address.substr(0, colon);
    std::ranges::transform(scheme, scheme.begin(), [](unsigned char c) { return char(std::tolower(c)); });
    return std::ranges::all_of(address, isPlain) && std::ranges::all_of(scheme, isOfScheme) && !scheme.empty() &&
           std::isalpha(static_cast<unsigned char>(scheme[0])) && address.find_first_not_of(":/", colon) != std::string::npos &&
           scheme != "file" && scheme != "javascript";
}
}

RuntimePlatform Platform() {
    return runtimePlatform;
}
void Platform(RuntimePlatform platform) {
    runtimePlatform = platform;
}

Kind DeviceKind() {
    return handheld ? Kind::Handheld : Kind::Desktop;
}
bool Handheld() {
    return handheld;
}
void Handheld(bool is) {
    handheld = is;
}
bool TouchControls() {
    return touchControls;
}
void TouchControls(bool shown) {
    touchControls = shown;
}

const Locale& CurrentLocale() {
    static const Locale locale = AskLocale();
    return locale;
}

const Culture& CurrentCulture() {
    static const Culture culture = Culture::Of(CurrentLocale().language, CurrentLocale().country);
    return culture;
}

Facts SystemFacts() {
    Facts facts = graphics;
    facts.deviceType = ToString(DeviceKind());
    facts.processorCount = SDL_GetCPUCount();
    facts.memoryMB = SDL_GetSystemRAM();

    const std::string processor = Files::Read("/proc/cpuinfo").value_or("");
    facts.processorType = Fact(processor, "model name");
    facts.processorMHz = std::atoi(Fact(processor, "cpu MHz").c_str());

    facts.deviceModel = Files::Read("/sys/devices/virtual/dmi/id/product_name").value_or("");
    while (facts.deviceModel.ends_with('\n')) facts.deviceModel.pop_back();

    if (utsname system; uname(&system) == 0) facts.operatingSystem = std::string(system.sysname) + " " + system.release;
    return facts;
}

void GraphicsFacts(std::string interface, std::string device, int memoryMB, int shaderLevel) {
    graphics.graphicsInterface = std::move(interface);
    graphics.graphicsDevice = std::move(device);
    graphics.graphicsMemoryMB = memoryMB;
    graphics.shaderLevel = shaderLevel;
}

std::optional<std::string> PackageId() {
    if (!isPhone) return {};
    const std::string name = Files::Read("/proc/self/cmdline").value_or("");  // a phone names the process after its package
    return name.empty() ? std::nullopt : std::optional(std::string(name.c_str()));
}

std::optional<std::string> PackageVersion() {
    return {};  // only a phone's own system knows it
}
bool PackageInstalled(const std::string& id) {
    return installedPackages.contains(id);
}
void PackageInstalled(const std::string& id, bool installed) {
    if (installed)
        installedPackages.insert(id);
    else
        installedPackages.erase(id);
}

// Only a phone would need the component.
bool StartPackage(const std::string& id, const std::string& /*component*/, const std::string& data) {
    return startPackage && startPackage(id, data);
}
void PackageStarter(bool (*start)(const std::string&, const std::string&)) {
    startPackage = start;
}

float ScreenDpi() {
    return screenDpi;
}
void ScreenDpi(float dpi) {
    if (dpi > 0) screenDpi = dpi;
}

const std::filesystem::path& DataFolder() {
    return dataFolder;
}
void DataFolder(std::filesystem::path folder) {
    dataFolder = std::move(folder);
}

const std::string& ProductName() {
    return productName;
}
void ProductName(std::string name) {
    productName = std::move(name);
}

const std::filesystem::path& ContentFolder() {
    return contentFolder;
}
void ContentFolder(const std::string& edition) {
    char* program = SDL_GetBasePath();  // the program's own folder
    const std::filesystem::path beside = program ? std::filesystem::path(program) / "../content" : "content";
    SDL_free(program);
    contentFolder = (beside / edition).lexically_normal();
}

bool DebugBuild() {
    return debugBuild;
}
void DebugBuild(bool isOne) {
    debugBuild = isOne;
}

void OnlyLogLinks() {
    onlyLogLinks = true;
}

bool OpenLink(const std::string& address) {
    const std::string shown = address.substr(0, address.find('?'));  // the rest may hold the player's token
    if (!IsLink(address)) {
        Log::Warning("Not opened, since it is no address for another program: " + shown);
        return false;
    }
    Log::Info("Opening " + shown);
    if (StartPackage({}, {}, address) || onlyLogLinks) return true;
    // The address is passed as a single argument, never through a shell.
    if (SDL_OpenURL(address.c_str()) == 0) return true;
    Log::Warning("Nothing here can open " + shown);
    return false;
}
}
