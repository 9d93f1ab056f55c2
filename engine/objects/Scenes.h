#pragma once

#include <string>
#include <vector>

#include "engine/objects/Handler.h"
#include "engine/objects/SceneObject.h"

// The loaded scene and the objects that outlive it.
namespace Scenes {
const std::string& ActiveName();

// Replaces the scene at the end of this frame. The old scene's objects are destroyed and `unloaded` is raised. Then `build` creates the new
// objects, they wake, and `activeChanged` and `loaded` are raised.
void Replace(std::string name, std::function<void()> build);

void ChangeIfAsked();  // called at the end of each frame

extern Event<std::string> unloaded;
extern Event<std::string, std::string> activeChanged;  // old name, new name
extern Event<std::string> loaded;

std::vector<Ref<SceneObject>> Roots();           // including those that are kept across scenes
Ref<SceneObject> Find(const std::string& name);  // anywhere, shown objects only
Ref<SceneObject> FindTagged(const std::string& tag);

template <class T>
std::vector<Ref<T>> FindAll(bool hiddenToo = false) {
    std::vector<Ref<T>> found;
    for (auto& root : Roots()) {
        if (!hiddenToo && !root->Active()) continue;
        for (auto& one : root->GetBelow<T>(hiddenToo)) found.push_back(one);
    }
    return found;
}
template <class T>
Ref<T> FindFirst(bool hiddenToo = false) {
    const auto all = FindAll<T>(hiddenToo);
    return all.empty() ? Ref<T>{} : all.front();
}

// Objects created while this exists are templates: they belong to no scene and never wake, but can be copied.
class MakingTemplate {
public:
    MakingTemplate();
    ~MakingTemplate();
};

// Objects created while this exists wake together when it ends, so that they find each other ready.
class WakingTogether {
public:
    WakingTogether();
    ~WakingTogether();
};
}
