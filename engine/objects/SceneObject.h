#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Pose.h"
#include "engine/objects/ClassInfo.h"
#include "engine/objects/Component.h"
#include "engine/objects/Tracked.h"

// For the searches below and in Scenes, which skip hidden objects by default: GetBelow<Label>(HiddenToo)
inline constexpr bool HiddenToo = true;

// An object in a scene: a name, a place, components, and the objects below it, which move and hide with it.
class SceneObject final : public Tracked {
public:
    std::string name;
    std::string tag;
    int layer = 0;
    Pose pose;  // relative to its parent

    static Ref<SceneObject> Create(std::string name, Ref<SceneObject> parent = {});

    // Copies this object and everything below it. Fields named in SCENE_CLASS are copied, and references within the tree point into the
    // copy. The copy keeps the name, and its components wake inside the call.
    Ref<SceneObject> Copy(Ref<SceneObject> parent = {}) const;  // keeps the local pose
    Ref<SceneObject> Copy(const Pose& worldPose, Ref<SceneObject> parent = {}) const;

    // Destroys it and everything below it at the end of the frame. Until then references still work, but lookups no longer find it.
    void Destroy();
    bool Dying() const { return dying; }  // Destroy() was called

    bool Active() const { return active; }  // its own setting, whatever its parents' are
    void Active(bool on);                   // hooks run before this returns
    bool Shown() const { return shown; }    // it and everything above it are active

    Ref<SceneObject> Parent() const { return parent; }
    void Parent(Ref<SceneObject> newParent, bool keepWorldPose = false);
    std::vector<Ref<SceneObject>> Children() const;
    Ref<SceneObject> Child(std::string_view path) const;                // "A/B/C", hidden ones too; none if there is no such child
    std::vector<Ref<SceneObject>> Below(bool hiddenToo = false) const;  // depth first, without itself
    Ref<SceneObject> Root() const;
    std::string Path() const;  // "Menu/Box/btnBuy"

    // Its place in the order of the scene's text: a parent, its children, its next sibling. Only for objects in a scene.
    int TreeOrder() const;
    bool Holds(const SceneObject& other) const;  // whether `other` is this object or below it

    Pose World() const;
    void World(const Pose& world);
    Vec3 Position() const { return World().position; }
    void Position(Vec3 world);
    Quat Rotation() const { return World().rotation; }
    void Rotation(Quat world);

    template <class T>
    Ref<T> Add() {
        return static_cast<T*>(Add(ClassInfo::Of<T>()));
    }
    Component* Add(const ClassInfo& info);

    // T may be a component's class, a base class or an interface.
    template <class T>
    Ref<T> Get() const {
        for (Component* component : components)
            if (T* found = Cast<T>(component)) return found;
        return {};
    }
    template <class T>
    std::vector<Ref<T>> GetAll() const {
        std::vector<Ref<T>> found;
        for (Component* component : components)
            if (T* one = Cast<T>(component)) found.push_back(one);
        return found;
    }
    template <class T>
    Ref<T> GetAbove() const {  // itself, then its parents
        for (const SceneObject* one = this; one; one = one->parent)
            if (auto found = one->Get<T>()) return found;
        return {};
    }
    template <class T>
    std::vector<Ref<T>> GetBelow(bool hiddenToo = false) const {  // itself first, then depth first
        std::vector<Ref<T>> found;
        Visit(hiddenToo, [&](const SceneObject& one) {
            for (Component* component : one.components)
                if (T* match = Cast<T>(component)) found.push_back(match);
        });
        return found;
    }
    template <class T>
    Ref<T> GetFirstBelow(bool hiddenToo = false) const {
        const auto all = GetBelow<T>(hiddenToo);
        return all.empty() ? Ref<T>{} : all.front();
    }

    const std::vector<Component*>& Components() const { return components; }
    void KeepAcrossScenes();  // from now on its whole tree, from the root down, outlives every change of scene

private:
    friend class Component;
    friend class Hold;
    friend struct CopyMap;
    friend struct SceneWorld;
    friend struct Stepping;

    explicit SceneObject(std::string name) : name(std::move(name)) { life->kind = Life::Kind::Object; }
    ~SceneObject() override = default;

    template <class T>
    static T* Cast(Component* component) {
        if (component->dying) return nullptr;
        if constexpr (std::is_same_v<T, Component>)
            return component;
        else
            return dynamic_cast<T*>(component);
    }
    template <class F>
    void Visit(bool hiddenToo, const F& function) const {
        function(*this);
        for (SceneObject* child : children)
            if (hiddenToo || child->active) child->Visit(hiddenToo, function);
    }

    Ref<SceneObject> Copy(const Pose& at, const Ref<SceneObject>& parent, bool inWorld) const;
    SceneObject* CopyTree() const;
    void CopyFields() const;
    void ForgetCopies() const;

    Component* Make(const ClassInfo& info);
    void Attach(SceneObject* newParent);
    void Detach();
    void Settle();  // updates `shown` and runs the hooks that are due
    void UpdateShown(std::vector<Component*>& changed);
    void Number(int& next);

    SceneObject* parent = nullptr;
    std::vector<SceneObject*> children;
    std::vector<Component*> components;
    bool active = true;
    bool shown = false;
    bool dying = false;
    bool isTemplate = false;  // loaded to be copied: it is in no scene and never wakes
    bool keptAcrossScenes = false;
    int treeOrder = 0, treeEnd = 0;       // everything below it has an order between these
    mutable SceneObject* copy = nullptr;  // while it is being copied
};
