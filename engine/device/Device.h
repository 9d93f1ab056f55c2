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

RuntimePlatform Platform();  // whose store and networks the game uses; a computer can stand in for a phone
Kind DeviceKind();
bool Handheld();
bool TouchControls();  // on phones and tablets, or with the option --touch

// Fields that the device doesn't know are empty. If it names no language, the locale is American English.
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
    int graphicsMemoryMB = 0, shaderLevel = 0;  // level 32 is OpenGL ES 3.2
};
Facts SystemFacts();

// From the installed package; none if there isn't one, as on a desktop.
std::optional<std::string> PackageId();
std::optional<std::string> PackageVersion();
bool PackageInstalled(const std::string& id);
bool StartPackage(const std::string& id, const std::string& component = {}, const std::string& data = {});

float ScreenDpi();  // never 0
bool DebugBuild();
const std::string& ProductName();
const std::filesystem::path& ContentFolder();    // packed content
void ContentFolder(const std::string& edition);  // chooses the edition's content, which lies next to the program
const std::filesystem::path& DataFolder();       // for all files that the program writes

// Opens a page in the browser or the store. False if the address isn't a link, or if nothing can open it.
bool OpenLink(const std::string& address);

// Called by the host program and the window.
void DataFolder(std::filesystem::path folder);
void ProductName(std::string name);
void Handheld(bool is);
void TouchControls(bool shown);
void Platform(RuntimePlatform platform);
void DebugBuild(bool isOne);
void PackageInstalled(const std::string& id, bool installed);
void PackageStarter(bool (*start)(const std::string& id, const std::string& data));  // with an empty id, `data` is a link to open
void ScreenDpi(float dpi);
void GraphicsFacts(std::string interface, std::string device, int memoryMB, int shaderLevel);
void OnlyLogLinks();  // for unattended runs
}
