#pragma once

#include <string>
#include <string_view>

#include "engine/drawing/chip/Material.h"

// Materials that people write: a property a line, as content/models/README.md describes.
namespace MaterialText {

// A line with a mistake is logged with file and line and left out.
Shared<Material> Read(const std::string& name, std::string_view text, const std::string& file);

}
