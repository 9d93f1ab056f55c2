#pragma once

#include <map>
#include <vector>

#include "engine/objects/SceneObject.h"

// What the files of this folder share; nobody else includes it.
struct SceneWorld {
    static std::vector<SceneObject*> roots;
    static std::vector<SceneObject*> templates;
    static std::vector<SceneObject*> dyingObjects;  // Destroy() was called; they end with the frame
    static std::vector<Component*> dyingComponents;
    static std::vector<SceneObject*> dead;  // have had WhenDestroyed; their memory goes when all others have
    static std::vector<Tracked*> heldDead;  // dead, but tasks still run on their memory

    // How many Scenes::MakingTemplate there are. Above 0, a new object without a parent is a template.
    static int makingTemplates;
    // How many Scenes::WakingTogether there are. Above 0, what is shown or hidden waits in `unsettled`, so that a scene wakes as a whole.
    static int wakingTogether;
    static std::vector<SceneObject*> unsettled;

    static void WakeWaiting();                                     // settles them
    static void RunHooks(const std::vector<Component*>& changed);  // WhenWoken, WhenEnabled and WhenDisabled, where they are due
    static void DestroyDying();
    static void DestroyAllObjects(bool keptToo);  // `keptToo`: also templates, and what outlives its scene
    static void Bury(Tracked* one);               // frees its memory, or puts it into `heldDead`
    static void DestroyTree(SceneObject& root);   // at once
};

// Calls something of a component; what it throws is logged with the object's path.
template <class F>
void Guarded(const Component& component, const char* hook, const F& call) noexcept {
    try {
        call();
    } catch (...) {
        component.LogFailure(hook);
    }
}

// The components that have hooks for each step.
struct Stepping {
    static void Join(Component& component);  // from the next frame on
    static void Leave(Component& component);
    static void RunFirstFrameHooks();
    // Calls the hook of those below an object that were shown in this frame, and would have their first step only in the next.
    static void CatchUp(const SceneObject& below, Step step, void (Component::*hook)(), const char* name);
    static void RunStep(Step step, void (Component::*hook)(), const char* name);

private:
    struct Row {
        std::vector<Component*> components;  // none where one has left
        bool gaps = false;
    };
    static std::map<int, Row> rows[3];  // for each Step, by frame order
    static std::vector<Component*> joining;
};
