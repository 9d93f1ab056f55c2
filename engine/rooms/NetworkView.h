#pragma once

#include "engine/net/RealtimeClient.h"
#include "engine/objects/SceneObject.h"

// A component whose state its owner sends ten times a second. The others get most of the states, not always in order.
struct StreamedState {
    virtual ~StreamedState() = default;
    virtual void WriteState(NetValue::Array& state) = 0;
    virtual void ReadState(const NetValue::Array& state, double sendTime) = 0;  // by Realtime().Time()
};

// Makes its object the same one for all players of a room. Every player builds the object itself, from a call or an
// event that brings the id.
//     object.Get<NetworkView>()->Answer("Respawn", this, &Vehicle::Respawn);      when it wakes
//     view->Call("Respawn", {position, rotation, true});                          runs here first, then at the others
class NetworkView : public Component {
public:
    int sceneId = 0;                    // of a view that is part of a scene: 1 to 999, the same for all players
    NetValue::Array instantiationData;  // what its creator sent along

    ViewId Id() const { return id; }
    void Id(ViewId id);  // an object that was destroyed for all while it still loaded goes at once
    int Owner() const { return Realtime().OwnerOf(id); }
    bool IsMine() const { return Realtime().IsMine(id); }

    // Lets other players call this method. Its last parameter may be a CallInfo. Arguments of other types than it takes are a logged
    // failure.
    template <class C, class Owner, class... A>
    void Answer(const std::string& name, C* component, void (Owner::*method)(A...)) {
        answers[name] += {component, [component, method](const NetValue::Array& arguments, CallInfo from) {
                              Invoke(component, method, arguments, from, std::index_sequence_for<A...>());
                          }};
    }
    void Call(const std::string& name, const NetValue::Array& arguments, bool buffered = false);  // buffered: also for who joins later
    void TakeCall(const std::string& name, const NetValue::Array& arguments, CallInfo from);      // of any player: runs what answers to it

    void DestroyForAll();  // only its owner may; for the room's objects, the master

    static Ref<NetworkView> Find(ViewId id);  // none from the moment in which its object is destroyed
    static std::vector<Ref<NetworkView>> All();

    void WhenWoken() override;
    void WhenDestroyed() override;

private:
    template <class C, class Owner, class... A, size_t... index>
    static void Invoke(C* component, void (Owner::*method)(A...), const NetValue::Array& arguments, CallInfo from,
                       std::index_sequence<index...>) {
        constexpr size_t expected = (0 + ... + (std::is_same_v<std::decay_t<A>, CallInfo> ? 0 : 1));
        if (arguments.size() != expected)
            throw WrongType("expected " + std::to_string(expected) + " arguments, got " + std::to_string(arguments.size()));
        (component->*method)(Argument<std::decay_t<A>>(arguments, index, from)...);
    }
    template <class T>
    static T Argument(const NetValue::Array& arguments, size_t index, CallInfo from) {
        if constexpr (std::is_same_v<T, CallInfo>)
            return from;
        else
            return arguments[index].template As<T>();
    }

    void Unregister();

    ViewId id = 0;
    std::map<std::string, Event<const NetValue::Array&, CallInfo>> answers;
};
