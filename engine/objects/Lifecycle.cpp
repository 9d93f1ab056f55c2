#include <cassert>

#include "engine/device/Log.h"
#include "engine/objects/World.h"

// How objects and components wake, are shown and hidden, and end. `dying`: Destroy() was called. `dead`: told so, by WhenDestroyed.
// `heldDead`: dead, but a task still runs on its memory. `unsettled`: shown or hidden while a scene is made, and wakes with all of it.
std::vector<SceneObject*> SceneWorld::roots, SceneWorld::templates, SceneWorld::dyingObjects, SceneWorld::dead, SceneWorld::unsettled;
std::vector<Component*> SceneWorld::dyingComponents;
std::vector<Tracked*> SceneWorld::heldDead;
int SceneWorld::makingTemplates = 0, SceneWorld::wakingTogether = 0;

void SceneWorld::WakeWaiting() {
    std::vector<Component*> changed;
    for (SceneObject* object : std::exchange(unsettled, {})) object->UpdateShown(changed);
    RunHooks(changed);
}

void SceneWorld::RunHooks(const std::vector<Component*>& changed) {
    // All wake before the first is enabled, so that one finds the others ready. A hook may hide, show or destroy anything,
    // itself included: each question is asked when its turn comes.
    for (Component* component : changed) {
        if (component->woken || !component->object.Shown()) continue;
        component->woken = true;
        Guarded(*component, "WhenWoken", [&] { component->WhenWoken(); });
    }
    for (Component* component : changed) {
        const bool show = component->enabled && component->object.Shown() && component->woken;
        if (!component->object.Shown()) component->StopRoutines();
        if (show == component->shown) continue;
        component->shown = show;
        if (show) {
            Stepping::Join(*component);
            Guarded(*component, "WhenEnabled", [&] { component->WhenEnabled(); });
        } else {
            Stepping::Leave(*component);
            Guarded(*component, "WhenDisabled", [&] { component->WhenDisabled(); });
        }
    }
}

// Hidden first, then told, then dead: in its own last hook a component still reaches everything below the same root.
void SceneWorld::DestroyTree(SceneObject& root) {
    root.active = false;
    std::vector<Component*> components;
    root.UpdateShown(components);
    RunHooks(components);

    std::vector<SceneObject*> objects;
    root.Visit(HiddenToo, [&](const SceneObject& one) { objects.push_back(const_cast<SceneObject*>(&one)); });
    for (SceneObject* object : objects) object->dying = true;  // a last hook may want to destroy one of them, too
    const auto isTakenAway = [&](const SceneObject* object) {
        while (object && object != &root) object = object->parent;
        return !object;
    };
    std::vector<SceneObject*> told;
    for (SceneObject* object : objects) {
        // An object that another's last hook has hung elsewhere, before its own turn came, lives on there.
        object->dying = !isTakenAway(object);
        if (!object->dying) continue;
        told.push_back(object);
        for (Component* component : object->components)
            if (component->woken) Guarded(*component, "WhenDestroyed", [&] { component->WhenDestroyed(); });
    }

    for (SceneObject* object : told) {
        assert(!isTakenAway(object) && "too late: it has been told of its end");
        object->life->alive = false;
        for (Component* component : object->components) component->life->alive = false;
        dead.push_back(object);
    }
}

void SceneWorld::Bury(Tracked* one) {
    if (one->life->holds > 0)
        heldDead.push_back(one);
    else
        delete one;
}

void SceneWorld::DestroyDying() {
    while (!dyingComponents.empty() || !dyingObjects.empty()) {
        for (Component* component : std::exchange(dyingComponents, {})) {
            component->enabled = false;
            component->StopRoutines();
            RunHooks({component});
            if (component->woken) Guarded(*component, "WhenDestroyed", [&] { component->WhenDestroyed(); });
            component->life->alive = false;
            std::erase(component->object.components, component);
            Bury(component);
        }
        for (SceneObject* object : std::exchange(dyingObjects, {})) DestroyTree(*object);
    }

    // What a last hook still hung on one of the dead goes with it.
    for (SceneObject* object : dead)
        for (SceneObject* child : std::vector(object->children))
            if (child->Alive()) child->Destroy();
    if (!dyingObjects.empty()) return DestroyDying();

    // Memory goes last: until here the dead could still ask for their parents.
    for (SceneObject* object : std::exchange(dead, {})) {
        for (Component* component : std::exchange(object->components, {})) Bury(component);
        object->children.clear();
        object->parent = nullptr;
        Bury(object);
    }
    std::erase_if(heldDead, [](Tracked* one) {
        if (one->life->holds > 0) return false;
        delete one;
        return true;
    });
}

void SceneWorld::DestroyAllObjects(bool keptToo) {
    for (SceneObject* root : std::vector(roots))
        if (keptToo || !root->keptAcrossScenes) root->Destroy();
    if (keptToo)
        for (SceneObject* one : std::vector(templates)) one->Destroy();
    DestroyDying();
}

// A running task holds the memory of its object, and refers to the record in which the holds are counted.
Hold::Hold(const Tracked& thing) : life(thing.life) {
    ++life->holds;
    life->Refer();
    if (life->kind != Life::Kind::Component) return;
    objectLife = static_cast<const Component&>(thing).object.life;
    ++objectLife->holds;
    objectLife->Refer();
}

Hold::~Hold() {
    for (Life* one : {life, objectLife}) {
        if (!one) continue;
        --one->holds;
        one->Drop();
    }
}
