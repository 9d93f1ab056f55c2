#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Pose.h"
#include "engine/objects/ClassInfo.h"
#include "engine/objects/Component.h"
#include "engine/objects/Tracked.h"

// For the searches below and in Scenes, which otherwise pass over hidden objects: GetBelow<Label>(HiddenToo)
inline constexpr bool HiddenToo = true;

// A thing in a scene: a name, a place, components, and the objects below it, which move and hide with it.
class SceneObject final : public Tracked {
public:
    std::string name;
    std::string tag;
    int layer = 0;
    Pose pose;  // in its parent's frame

    static Ref<SceneObject> Create(std::string name, Ref<SceneObject> parent = {});

    // A copy of it and all below: fields named in SCENE_CLASS are copied, and references to what lies inside point into
    // the copy. Its components wake inside the call. A copy bears its template's name.
    Ref<SceneObject> Copy(Ref<SceneObject> parent = {}) const;  // keeps the local pose
    Ref<SceneObject> Copy(const Pose& worldPose, Ref<SceneObject> parent = {}) const;

    // At the end of the frame, with all below it. Until then references still work, but no lookup finds it any more.
    void Destroy();
    bool Dying() const { return dying; }  // from then on

    bool Active() const { return active; }  // its own state
    void Active(bool on);                   // hooks run before this returns
    bool Shown() const { return shown; }    // active with everything above it

    Ref<SceneObject> Parent() const { return parent; }
    void Parent(Ref<SceneObject> newParent, bool keepWorldPose = false);
    std::vector<Ref<SceneObject>> Children() const;
    Ref<SceneObject> Child(std::string_view path) const;                // "A/B/C", hidden ones too; none when there is no such
    std::vector<Ref<SceneObject>> Below(bool hiddenToo = false) const;  // depth first, without itself
    Ref<SceneObject> Root() const;
    std::string Path() const;  // "Menu/Box/btnBuy"

    // The place of an object of a scene in the order of the scenes' texts: a parent, its children, its next sibling.
    int TreeOrder() const;
    bool Holds(const SceneObject& other) const;  // itself or something below it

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

    // T: a class, a base class or an interface.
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
    void KeepAcrossScenes();  // from now on it and its root outlive every change of scene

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
    void Settle();  // brings `shown` up to date and runs the hooks that this asks for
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
    int treeOrder = 0, treeEnd = 0;       // everything below it lies between them
    mutable SceneObject* copy = nullptr;  // while it is being copied
};
