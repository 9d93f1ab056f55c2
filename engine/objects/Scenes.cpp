#include "engine/objects/Scenes.h"

#include <cassert>
#include <optional>

#include "engine/base/MainThread.h"
#include "engine/objects/Now.h"
#include "engine/objects/World.h"

namespace {
struct Change {
    std::string name;
    std::function<void()> build;
};
std::optional<Change> wanted;
std::string activeName;
}

Event<std::string> Scenes::unloaded;
Event<std::string, std::string> Scenes::activeChanged;
Event<std::string> Scenes::loaded;

const std::string& Scenes::ActiveName() {
    return activeName;
}

void Scenes::Replace(std::string name, std::function<void()> build) {
    assert(IsMainThread());
    assert(build);
    wanted = {std::move(name), std::move(build)};
}

void Scenes::ChangeIfAsked() {
    if (!wanted) return;
    const Change change = *std::exchange(wanted, std::nullopt);

    SceneWorld::DestroyAllObjects(/*keptToo=*/false);
    const std::string old = std::exchange(activeName, change.name);
    if (!old.empty()) unloaded(old);

    Now::sceneTime = 0;
    {
        WakingTogether together;
        try {
            change.build();
        } catch (...) {
            LogHandlerFailure(nullptr);
        }
    }
    activeChanged(old, activeName);
    loaded(activeName);
}

std::vector<Ref<SceneObject>> Scenes::Roots() {
    return {SceneWorld::roots.begin(), SceneWorld::roots.end()};
}

namespace {
template <class Match>
Ref<SceneObject> FindShown(const Match& match) {
    for (auto& root : Scenes::Roots()) {
        if (!root->Shown()) continue;
        if (match(*root)) return root;
        for (auto& one : root->Below())
            if (match(*one)) return one;
    }
    return {};
}
}

Ref<SceneObject> Scenes::Find(const std::string& name) {
    return FindShown([&](const SceneObject& one) { return one.name == name; });
}

Ref<SceneObject> Scenes::FindTagged(const std::string& tag) {
    return FindShown([&](const SceneObject& one) { return one.tag == tag; });
}

Scenes::MakingTemplate::MakingTemplate() {
    ++SceneWorld::makingTemplates;
}
Scenes::MakingTemplate::~MakingTemplate() {
    --SceneWorld::makingTemplates;
}

Scenes::WakingTogether::WakingTogether() {
    ++SceneWorld::wakingTogether;
}
Scenes::WakingTogether::~WakingTogether() {
    if (--SceneWorld::wakingTogether == 0) SceneWorld::WakeWaiting();
}
