#include <cassert>

#include "engine/device/Log.h"
#include "engine/objects/World.h"

// How objects and components wake, are shown and hidden, and end. World.h explains the lists.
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
    // All components wake before the first is enabled, so that they find each other ready. A hook may hide, show or destroy anything, even
    // its own object, so each condition is checked right before it matters.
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

// Hides everything first, then calls WhenDestroyed, and only then marks the objects as dead. In WhenDestroyed, a component can still reach
// everything below the same root.
void SceneWorld::DestroyTree(SceneObject& root) {
    root.active = false;
    std::vector<Component*> components;
    root.UpdateShown(components);
    RunHooks(components);

    std::vector<SceneObject*> objects;
    root.Visit(HiddenToo, [&](const SceneObject& one) { objects.push_back(const_cast<SceneObject*>(&one)); });
    for (SceneObject* object : objects) object->dying = true;  // a hook may also call Destroy() on one of them
    const auto wasMovedAway = [&](const SceneObject* object) {
        while (object && object != &root) object = object->parent;
        return !object;
    };
    std::vector<SceneObject*> notified;
    for (SceneObject* object : objects) {
        // An earlier object's last hook may have moved this one to another parent, where it lives on.
        object->dying = !wasMovedAway(object);
        if (!object->dying) continue;
        notified.push_back(object);
        for (Component* component : object->components)
            if (component->woken) Guarded(*component, "WhenDestroyed", [&] { component->WhenDestroyed(); });
    }

    for (SceneObject* object : notified) {
        assert(!wasMovedAway(object) && "too late: it has been told of its end");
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

    // Objects that a last hook attached to one of the dead are destroyed with it.
    for (SceneObject* object : dead)
        for (SceneObject* child : std::vector(object->children))
            if (child->Alive()) child->Destroy();
    if (!dyingObjects.empty()) return DestroyDying();

    // Memory is freed last, because up to here the dead could still ask for their parents.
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

// A running task holds its object's memory, and refers to the record in which the holds are counted.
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
