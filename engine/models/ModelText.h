#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/models/Mesh.h"

// Reads models that people write, one part per line. content/models/README.md describes them.
namespace ModelText {

struct Piece {
    Shared<Mesh> mesh;  // named like the model, or "model/turret" after a line "mesh turret"
    Vec3 place;         // its position in the complete model
};

// Lines with mistakes are logged and left out. A model without any part becomes a pink box. Asking for more than `mostFaces` is a mistake,
// too, so that a typo can't use up all memory. A cell of land counts as one face.
std::vector<Piece> Read(const std::string& model, std::string_view text, const std::string& file, double mostFaces = 5'000'000);

}
