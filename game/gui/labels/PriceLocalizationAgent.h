#pragma once

#include <string>

// What something costs in real money, as the store says it, else as the game server's catalogue does.
namespace PriceLocalizationAgent {
std::string GetLocalizedString(const std::string& productId);
bool IsAllCharsInFont(const std::string& text);
}
