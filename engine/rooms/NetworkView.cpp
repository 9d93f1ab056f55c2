#include "engine/rooms/NetworkView.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Log.h"
#include "engine/rooms/Rooms.h"

SCENE_CLASS(NetworkView, Component, sceneId)

static std::map<ViewId, Ref<NetworkView>>& Views() {
    static std::map<ViewId, Ref<NetworkView>> views;
    return views;
}

Ref<NetworkView> NetworkView::Find(ViewId id) {
    const auto found = Views().find(id);
    if (found == Views().end() || !found->second || found->second->object.Dying()) return {};
    return found->second;
}

std::vector<Ref<NetworkView>> NetworkView::All() {
    std::vector<Ref<NetworkView>> all;
    for (auto& [id, view] : Views())
        if (auto found = Find(id)) all.push_back(found);
    return all;
}

void NetworkView::Unregister() {
    if (const auto found = Views().find(id); found != Views().end() && found->second == this) Views().erase(found);
}

void NetworkView::Id(ViewId newId) {
    Unregister();
    id = newId;
    if (id == 0) return;
    const bool isGone = Rooms::ForgetIfGone(id);
    if (isGone || Find(id)) {
        Log::Info("network object " + std::to_string(id) + (isGone ? " was gone before it was built" : " is there already"));
        return object.Destroy();
    }
    Views()[id] = this;
}

void NetworkView::WhenWoken() {
    if (sceneId) Id(sceneId);
}

// Keeps the id, because whatever is destroyed with it may still ask who owned it.
void NetworkView::WhenDestroyed() {
    Unregister();
}

void NetworkView::Call(const std::string& name, const NetValue::Array& arguments, bool buffered) {
    Realtime().Call(id, name, arguments, buffered);
}

void NetworkView::TakeCall(const std::string& name, const NetValue::Array& arguments, CallInfo from) {
    const auto answer = answers.find(name);
    if (answer == answers.end()) return Log::Warning(Describe() + " does not answer to " + name);
    answer->second(arguments, from);
}

void NetworkView::DestroyForAll() {
    Realtime().DestroyView(id);
}
