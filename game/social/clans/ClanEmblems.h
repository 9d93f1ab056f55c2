#pragma once

#include <string>

class BaseSprite;

namespace ClanEmblems {
// Emblems that this build doesn't know are shown as a star.
void Show(BaseSprite& sprite, const std::string& image);
}
