#pragma once

#include <map>
#include <vector>

#include "engine/objects/SceneObject.h"

// What the files of this folder share; nobody else includes it.
struct SceneWorld {
    static std::vector<SceneObject*> roots;
    static std::vector<SceneObject*> templates;
    static std::vector<SceneObject*> dyingObjects;
    static std::vector<Component*> dyingComponents;
    static std::vector<SceneObject*> dead;  // told and gone, in memory until the frame ends
    static std::vector<Tracked*> heldDead;  // dead, but tasks still run on their memory

    static int makingTemplates;
    static int wakingTogether;
    static std::vector<SceneObject*> unsettled;  // changed while others wake together with them

    static void WakeWaiting();
    static void RunHooks(const std::vector<Component*>& changed);
    static void DestroyDying();
    static void DestroyAllObjects(bool keptToo);
    static void Bury(Tracked* one);
    static void DestroyTree(SceneObject& root);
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
    static void CatchUp(const SceneObject& below, Step step, void (Component::*hook)(), const char* name);
    static void RunStep(Step step, void (Component::*hook)(), const char* name);

private:
    struct Row {
        std::vector<Component*> components;  // none where one has left
        bool gaps = false;
    };
    static std::map<int, Row> rows[3];  // by frame order
    static std::vector<Component*> joining;
};
