#pragma once

#include <string>
#include <vector>

#include "engine/objects/Handler.h"
#include "engine/objects/SceneObject.h"

// The loaded scene and the objects that outlive it.
namespace Scenes {
const std::string& ActiveName();

// Replaces the scene at the end of this frame: the old one's objects are destroyed, then `unloaded` is told, then `build`
// makes the new one's objects, they wake, then `activeChanged` and `loaded` are told.
void Replace(std::string name, std::function<void()> build);

void ChangeIfAsked();  // called by the frame when it ends

extern Event<std::string> unloaded;
extern Event<std::string, std::string> activeChanged;  // old name, new name
extern Event<std::string> loaded;

std::vector<Ref<SceneObject>> Roots();           // kept ones included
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

// Objects made while this exists are templates: they are in no scene, never wake, and are there to be copied.
class MakingTemplate {
public:
    MakingTemplate();
    ~MakingTemplate();
};

// Objects made while this exists wake together when it ends, so that one finds the others ready.
class WakingTogether {
public:
    WakingTogether();
    ~WakingTogether();
};
}
