#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/objects/SceneObject.h"

// Creates objects from text files: scenes to play in, and templates to copy.
namespace Templates {
// Where the texts come from: the packed content, unless a test supplies its own. None if there is no such file.
struct Source {
    std::string file;  // for messages
    std::string text;
};
extern std::function<std::optional<Source>(const std::string& name)> find;

// The template of that name, which is loaded once and shared by all. None if it doesn't exist. Mistakes in it are logged with file and
// line, and the rest of it is built.
Ref<SceneObject> Load(const std::string& name);

// Destroys templates that nobody refers to, which also releases their assets. They are loaded again when needed. False if there were none.
bool ReleaseUnused();

// Builds all objects of a scene text in the running scene, or below a parent.
std::vector<Ref<SceneObject>> Build(const std::string& file, std::string_view text, Ref<SceneObject> parent = {});

// The root objects of the scene or template that is being built, for references across roots.
std::vector<Ref<SceneObject>> RootsBeingBuilt();
}
