#pragma once

#include <map>
#include <vector>

#include "engine/objects/SceneObject.h"

// Shared by this folder's sources only.
struct SceneWorld {
    static std::vector<SceneObject*> roots;
    static std::vector<SceneObject*> templates;
    static std::vector<SceneObject*> dyingObjects;  // Destroy() was called; they end with the frame
    static std::vector<Component*> dyingComponents;
    static std::vector<SceneObject*> dead;  // WhenDestroyed was called; their memory is freed once all others have had theirs
    static std::vector<Tracked*> heldDead;  // dead, but tasks still use their memory

    // The number of Scenes::MakingTemplate that exist. Above 0, a new object without a parent is a template.
    static int makingTemplates;
    // The number of Scenes::WakingTogether that exist. Above 0, objects that are shown or hidden wait in `unsettled`, so that a scene
    // wakes as a whole.
    static int wakingTogether;
    static std::vector<SceneObject*> unsettled;

    static void WakeWaiting();                                     // settles what waits in `unsettled`
    static void RunHooks(const std::vector<Component*>& changed);  // WhenWoken, WhenEnabled and WhenDisabled, where they are due
    static void DestroyDying();
    static void DestroyAllObjects(bool keptToo);  // `keptToo`: also templates, and objects kept across scenes
    static void Bury(Tracked* one);               // frees its memory, or puts it into `heldDead`
    static void DestroyTree(SceneObject& root);   // at once
};

// Calls one of a component's hooks. Exceptions are logged with the object's path.
template <class F>
void Guarded(const Component& component, const char* hook, const F& call) noexcept {
    try {
        call();
    } catch (...) {
        component.LogFailure(hook);
    }
}

// Calls the frame hooks, and keeps lists of the components that have them.
struct Stepping {
    static void Join(Component& component);  // from the next frame on
    static void Leave(Component& component);
    static void RunFirstFrameHooks();
    // For components at or below an object that was shown in this frame. They would otherwise have their first step only in the next one.
    static void CatchUp(const SceneObject& below, Step step, void (Component::*hook)(), const char* name);
    static void RunStep(Step step, void (Component::*hook)(), const char* name);

private:
    struct Row {
        std::vector<Component*> components;  // null where one has left
        bool gaps = false;
    };
    static std::map<int, Row> rows[3];  // for each Step, by frame order
    static std::vector<Component*> joining;
};
