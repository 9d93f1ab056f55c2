#pragma once

#include <string>

// The price of a product in real money: the store's text, or the price in the game server's catalogue if the store has none.
namespace PriceLocalizationAgent {
std::string GetLocalizedString(const std::string& productId);
bool IsAllCharsInFont(const std::string& text);
}
