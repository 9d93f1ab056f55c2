#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/objects/SceneObject.h"

// Objects made from text files: scenes to play in, and templates to copy.
namespace Templates {
// Where the texts come from: the packed content, unless a test brings its own. None when there is no such file.
struct Source {
    std::string file;  // for messages
    std::string text;
};
extern std::function<std::optional<Source>(const std::string& name)> find;

// The template of that name, loaded once and kept for all. None when there is none; mistakes inside it are logged with file and
// line, and what was understood is there.
Ref<SceneObject> Load(const std::string& name);

// Destroys the templates that nobody refers to, and so lets go of their assets; they are read again when they are asked for.
// False when there was none.
bool ReleaseUnused();

// Builds all objects of a scene text where they are called for: in the running scene, or below a parent.
std::vector<Ref<SceneObject>> Build(const std::string& file, std::string_view text, Ref<SceneObject> parent = {});

// The root objects of the scene or template that is being built, for references across roots.
std::vector<Ref<SceneObject>> RootsBeingBuilt();
}
