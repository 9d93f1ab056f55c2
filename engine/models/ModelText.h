#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/models/Mesh.h"

// Models that people write: a part a line, as content/models/README.md describes.
namespace ModelText {

struct Piece {
    Shared<Mesh> mesh;  // named like the model, or "model/turret" after a line "mesh turret"
    Vec3 place;         // where it stands when the model is put together
};

// A line with a mistake is logged with file and line and left out. A model without any part is a pink box.
// So that no slip of the pen takes all memory, it is a mistake to ask for more than `mostFaces`; a cell of land counts as one.
std::vector<Piece> Read(const std::string& model, std::string_view text, const std::string& file, double mostFaces = 5'000'000);

}
