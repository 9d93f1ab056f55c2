#pragma once

#include <string>

class BaseSprite;

namespace ClanEmblems {
// The game server may know emblems that this build doesn't: those show a star.
void Show(BaseSprite& sprite, const std::string& image);
}
