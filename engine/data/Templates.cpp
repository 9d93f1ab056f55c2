#include "engine/data/Templates.h"

#include <algorithm>
#include <cassert>
#include <map>
#include <set>

#include "engine/base/MainThread.h"
#include "engine/content/Assets.h"
#include "engine/content/Resources.h"
#include "engine/data/FieldType.h"
#include "engine/device/Log.h"
#include "engine/objects/Copying.h"
#include "engine/objects/Layers.h"
#include "engine/objects/Scenes.h"

namespace {
// Looks among the resources by path, then by the file's name alone, and then in the open bundles.
std::optional<Templates::Source> FindInContent(const std::string& name) {
    std::string path = name;
    if (!Resources::Has(name, "template"))
        for (const std::string& one : Resources::Paths("", "template"))
            if (one.ends_with("/" + name)) path = one;
    auto found = Assets::Read(path, "template");
    if (!found) return {};
    return Templates::Source{std::move(found->file), std::move(found->bytes)};
}
}

std::function<std::optional<Templates::Source>(const std::string&)> Templates::find = FindInContent;

namespace {
struct LoadedTemplate {
    Ref<SceneObject> object;
    std::vector<Parameter> parameters;
    std::optional<int> ownReferences;  // within the template; counted when first needed
};

std::map<std::string, LoadedTemplate>& Loaded() {
    static std::map<std::string, LoadedTemplate> loaded;
    return loaded;
}

std::vector<Ref<SceneObject>>* rootsBeingBuilt = nullptr;
std::set<std::string> loading;  // the templates that are being built; one that contains itself is already here

const LoadedTemplate* FindOrLoad(const std::string& name);

// Creates all objects before it sets their fields, so that references may point to objects further down in the text.
class Builder {
public:
    explicit Builder(const SceneText& scene) : scene(scene) {}

    std::vector<Ref<SceneObject>> Build(const Ref<SceneObject>& parent) {
        std::vector<Ref<SceneObject>> roots;
        auto* outer = std::exchange(rootsBeingBuilt, &roots);
        for (const SceneNode& node : scene.roots) Guard([&] { roots.push_back(Make(node, parent)); });
        for (auto& set : settings) Guard(set);
        rootsBeingBuilt = outer;
        return roots;
    }

private:
    // A mistake costs its own line, not the whole file.
    template <class F>
    void Guard(const F& step) const {
        try {
            step();
        } catch (const ContentMistake& mistake) {
            Log::Error(mistake.what());
        } catch (const std::exception& error) {
            Log::Error(scene.file + ": " + error.what());
        }
    }

    [[noreturn]] void Fail(int line, const std::string& what) const { throw ContentMistake(scene.file, line, what); }

    Ref<SceneObject> Make(const SceneNode& node, const Ref<SceneObject>& parent) {
        Ref<SceneObject> object;
        const LoadedTemplate* base = nullptr;
        if (!node.parts.empty() && !ClassInfo::Find(node.parts.front().kind)) {
            base = FindOrLoad(node.parts.front().kind);
            if (!base) Fail(node.parts.front().line, "there is no component or template '" + node.parts.front().kind + "'");
            object = base->object->Copy(parent);
            object->name = node.name;
        }
        if (!object && parent) object = BroughtAlong(*parent, node.name);
        if (!object) {
            object = SceneObject::Create(node.name, parent);
            made.insert(&*object);
        }

        Later([=, this, &node] {
            for (const Setting& setting : node.settings) Guard([&] { SetOfObject(*object, setting); });
        });
        for (const ScenePart& part : node.parts) {
            if (base && &part == &node.parts.front())
                Later([=, this, &part] { SetThroughTemplate(*object, *base, part); });
            else
                Guard([&] { AddPart(object, part); });
        }
        for (const SceneNode& child : node.children) Guard([&] { Make(child, object); });
        return object;
    }

    // A line with the name of a child that came from a template changes that child: `Label : Text text="Go"`.
    Ref<SceneObject> BroughtAlong(const SceneObject& parent, const std::string& name) const {
        const Ref<SceneObject> child = parent.Child(name);
        return child && !made.contains(&*child) ? child : Ref<SceneObject>{};
    }

    // On a new object, each part adds a component. On one that came from a template, it changes the component that is there.
    void AddPart(const Ref<SceneObject>& object, const ScenePart& part) {
        const ClassInfo* info = ClassInfo::Find(part.kind);
        if (!info) Fail(part.line, "there is no component '" + part.kind + "'; a template must come first in its line");
        Component* component = made.contains(&*object) ? object->Add(*info) : FindComponent(*object, *info);
        if (!component) component = AddInPlace(*object, *info, part.line);
        Later([=, this, &part] {
            for (const Setting& setting : part.settings) Guard([&] { SetField(*component, setting.name, setting.value); });
        });
    }

    static Component* FindComponent(const SceneObject& object, const ClassInfo& info) {
        for (Component* component : object.Components())
            if (component->Class().Is(info)) return component;
        return nullptr;
    }

    // A template may replace a component that it inherits by one of a derived class, such as a tank's controls by a bot's. The new one
    // keeps the fields that were set. In a scene this is refused: a destroyed component lives until the end of the frame, so the old one
    // would still wake beside the new one and react to the same buttons.
    Component* AddInPlace(SceneObject& object, const ClassInfo& info, int line) const {
        const auto& present = object.Components();
        const auto found = std::ranges::find_if(present, [&](const Component* one) { return info.Is(one->Class()); });
        if (found == present.end()) return object.Add(info);

        Component& general = **found;
        if (loading.empty()) Fail(line, "only in a template can a " + general.Class().name + " become a " + info.name);
        Component* special = object.Add(info);
        ReplaceComponent(general, *special);
        return special;
    }

    void SetOfObject(SceneObject& object, const Setting& setting) const {
        const Value& value = setting.value;
        const ReadingFor reading{scene.file, object};
        if (setting.name == "at")
            TypeOf<Vec3>()->read(&object.pose.position, value, reading);
        else if (setting.name == "turn") {
            double angle;
            if (ReadNumber(angle, value))
                object.pose.rotation = Quat::Euler(0, 0, float(angle));  // 2D objects turn about z
            else
                TypeOf<Quat>()->read(&object.pose.rotation, value, reading);
        } else if (setting.name == "scale") {
            double scale;
            if (ReadNumber(scale, value))
                object.pose.scale = Vec3::One * float(scale);
            else
                TypeOf<Vec3>()->read(&object.pose.scale, value, reading);
        } else if (setting.name == "tag")
            TypeOf<std::string>()->read(&object.tag, value, reading);
        else if (setting.name == "layer") {
            object.layer = Layers::Named(value.text);
            if (object.layer < 0) Fail(value.line, "there is no layer '" + value.text + "'");
        } else if (setting.name == "active") {
            bool active = true;
            TypeOf<bool>()->read(&active, value, reading);
            object.Active(active);
        } else {
            Fail(setting.line, "an object has at, turn, scale, tag, layer and active, no '" + setting.name + "'");
        }
    }

    void SetField(Component& component, const std::string& name, const Value& value) const {
        const ReadingFor reading{scene.file, component.object};
        if (name == "enabled") {
            bool on = true;
            TypeOf<bool>()->read(&on, value, reading);
            return component.Enabled(on);
        }
        const Field* field = component.Class().FindField(name);
        if (!field) Fail(value.line, component.Class().name + " has no field '" + name + "'");
        field->type->read(field->in(&component), value, reading);
    }

    // Sets a field through one of the template's parameters, or by a path like those of parameters: "Label.Text.text", or ".Text.text" for
    // the object itself.
    void SetThroughTemplate(SceneObject& object, const LoadedTemplate& base, const ScenePart& part) const {
        for (const Setting& setting : part.settings) {
            const auto parameter = std::ranges::find(base.parameters, setting.name, &Parameter::name);
            if (parameter == base.parameters.end())
                Guard([&] { SetByPath(object, setting.name, setting.value); });
            else
                for (const std::string& target : parameter->targets)
                    Guard([&] { SetByPath(object, target, setting.value, /*addsComponent=*/true); });
        }
    }

    // A parameter may set a field of a component that the object doesn't have yet. `addsComponent` adds it then.
    void SetByPath(SceneObject& object, const std::string& path, const Value& value, bool addsComponent = false) const {
        const size_t dot = path.find('.'), second = path.find('.', dot + 1);
        if (dot == std::string::npos) Fail(value.line, "the template has no parameter '" + path + "'");
        const Ref<SceneObject> target = dot == 0 ? Ref<SceneObject>(&object) : object.Child(path.substr(0, dot));
        if (!target) Fail(value.line, "the template has no object '" + path.substr(0, dot) + "'");
        if (second == std::string::npos)  // "Label.at" sets the object itself
            return SetOfObject(*target, {path.substr(dot + 1), value, value.line});
        const std::string kind = path.substr(dot + 1, second - dot - 1);
        const ClassInfo* info = ClassInfo::Find(kind);
        Component* component = info ? FindComponent(*target, *info) : nullptr;
        if (!component && info && addsComponent) component = target->Add(*info);
        if (!component) Fail(value.line, "'" + target->Path() + "' has no component '" + kind + "'");
        SetField(*component, path.substr(second + 1), value);
    }

    template <class F>
    void Later(F step) {
        settings.push_back(std::move(step));
    }

    const SceneText& scene;
    std::vector<std::function<void()>> settings;
    std::set<const SceneObject*> made;  // by this file, not by a template
};

std::vector<Ref<SceneObject>> BuildText(const SceneText& scene, const Ref<SceneObject>& parent) {
    Scenes::WakingTogether together;
    return Builder(scene).Build(parent);
}

// The template's own parameters, then those of the template that it is based on.
std::vector<Parameter> AllParameters(const SceneText& text) {
    std::vector<Parameter> all = text.parameters;
    const auto& parts = text.roots.front().parts;
    if (parts.empty() || ClassInfo::Find(parts.front().kind)) return all;
    if (const LoadedTemplate* base = FindOrLoad(parts.front().kind))
        all.insert(all.end(), base->parameters.begin(), base->parameters.end());
    return all;
}

const LoadedTemplate* FindOrLoad(const std::string& name) {
    if (const auto found = Loaded().find(name); found != Loaded().end() && found->second.object) return &found->second;
    const std::optional<Templates::Source> source = Templates::find(name);
    if (!source) return nullptr;
    if (!loading.insert(name).second) throw std::runtime_error("the template '" + name + "' contains itself");

    LoadedTemplate& made = Loaded()[name];
    try {
        const SceneText text = SceneText::Read(source->file, source->text);
        Scenes::MakingTemplate making;
        const auto roots = BuildText(text, {});
        if (roots.size() != 1) Log::Error(source->file + ": a template is one object with all others below it");
        if (!roots.empty()) made = {roots.front(), AllParameters(text)};
    } catch (const ContentMistake& mistake) {
        Log::Error(mistake.what());
    }
    if (!made.object) {  // the log names the mistake, and an empty object does no harm in the scene
        Scenes::MakingTemplate making;
        made.object = SceneObject::Create(name);
    }
    loading.erase(name);
    return &made;
}
}

Ref<SceneObject> Templates::Load(const std::string& name) {
    assert(IsMainThread());
    const LoadedTemplate* loaded = FindOrLoad(name);
    return loaded ? loaded->object : Ref<SceneObject>{};
}

static int References(const SceneObject& root) {
    int count = root.life->references;
    for (const Component* component : root.Components()) count += component->life->references;
    for (const auto& child : root.Children()) count += References(*child);
    return count;
}

static bool IsUnused(LoadedTemplate& loaded) {
    if (!loaded.object) return true;
    // A template's parts also refer to each other. A fresh copy has exactly these references and one more, `copy`, just as the original
    // has `loaded.object`.
    if (!loaded.ownReferences) {
        Scenes::MakingTemplate making;
        const Ref<SceneObject> copy = loaded.object->Copy();
        loaded.ownReferences = References(*copy);
        copy->Destroy();
    }
    return References(*loaded.object) == *loaded.ownReferences;
}

bool Templates::ReleaseUnused() {
    assert(loading.empty());
    const size_t before = Loaded().size();
    for (auto at = Loaded().begin(); at != Loaded().end();) {
        const bool isUnused = IsUnused(at->second);
        if (isUnused && at->second.object) at->second.object->Destroy();
        at = isUnused ? Loaded().erase(at) : std::next(at);
    }
    return Loaded().size() < before;
}

std::vector<Ref<SceneObject>> Templates::Build(const std::string& file, std::string_view text, Ref<SceneObject> parent) {
    try {
        return BuildText(SceneText::Read(file, text), parent);
    } catch (const ContentMistake& mistake) {
        Log::Error(mistake.what());
        return {};
    }
}

std::vector<Ref<SceneObject>> Templates::RootsBeingBuilt() {
    return rootsBeingBuilt ? *rootsBeingBuilt : std::vector<Ref<SceneObject>>{};
}
