#pragma once

#include <string>
#include <string_view>

#include "engine/drawing/chip/Material.h"

// Reads materials that people write, one property per line. content/models/README.md describes them.
namespace MaterialText {

// Lines with mistakes are logged and left out.
Shared<Material> Read(const std::string& name, std::string_view text, const std::string& file);

}
