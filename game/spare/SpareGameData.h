#pragma once

#include <string>

enum class Game;
enum class Interface;

// Spare: conversions between editions and stores, and facts about the device.
namespace GameData {
bool IsGameWithoutFlags(Game source);  // has no store's bit
Game GetGameForPlatform(Game source, Game platform);
Game InterfaceToGame(Interface interface);

std::string GetForcedGUID();
bool DeviceHasHyroscope();
bool isAndroidGingerBread();
}

namespace EnumExtensions {
bool IsGame(Game source, Game requiredMode);
}
