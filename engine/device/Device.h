#pragma once

#include "engine/base/Enum.h"
#include "engine/device/Culture.h"

#include <filesystem>
#include <optional>
#include <string>

// The phone or computer that the game runs on.
namespace Device {
ENUM(Kind, Unknown, Handheld, Console, Desktop)
ENUM(RuntimePlatform, Desktop, Android, IPhone, WebPlayer, Mac)

RuntimePlatform Platform();  // whose store and networks the game uses: a computer may play a phone's
Kind DeviceKind();
bool Handheld();
bool TouchControls();  // on a handheld, or when the program was told so

// Empty where the device doesn't say. Without any language it is American English.
struct Locale {
    std::string language;      // "de"
    std::string country;       // "AT"
    std::string threeLetter;   // "deu"
    std::string languageName;  // "German"
};
const Locale& CurrentLocale();
const Culture& CurrentCulture();

struct Facts {
    std::string deviceType, deviceModel, operatingSystem;
    std::string processorType;
    int processorCount = 1, processorMHz = 0, memoryMB = 0;
    std::string graphicsInterface, graphicsDevice;
    int graphicsMemoryMB = 0, shaderLevel = 0;
};
Facts SystemFacts();

// Told by the installed package; none when there is no package, as on a desktop.
std::optional<std::string> PackageId();
std::optional<std::string> PackageVersion();
bool PackageInstalled(const std::string& id);
bool StartPackage(const std::string& id, const std::string& component = {}, const std::string& data = {});

float ScreenDpi();  // never 0
bool DebugBuild();
const std::string& ProductName();
const std::filesystem::path& ContentFolder();    // packed content
void ContentFolder(const std::string& edition);  // chooses among the folders of content beside the program
const std::filesystem::path& DataFolder();       // what the program writes goes here

// Opens a page in the browser or the store. False when the address is of another kind or nothing can open it.
bool OpenLink(const std::string& address);

// Set by the host program and the window.
void DataFolder(std::filesystem::path folder);
void ProductName(std::string name);
void Handheld(bool is);
void TouchControls(bool shown);
void Platform(RuntimePlatform platform);
void DebugBuild(bool isOne);
void PackageInstalled(const std::string& id, bool installed);
void PackageStarter(bool (*start)(const std::string& id, const std::string& data));  // without an id: opens the link `data`, or says false
void ScreenDpi(float dpi);
void GraphicsFacts(std::string interface, std::string device, int memoryMB, int shaderLevel);
void OnlyLogLinks();  // for a run that nobody watches
}
