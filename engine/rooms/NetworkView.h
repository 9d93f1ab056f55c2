#pragma once

#include "engine/net/RealtimeClient.h"
#include "engine/objects/SceneObject.h"

// A component whose owner sends its state ten times a second. Other players get most of the states, not always in order.
struct StreamedState {
    virtual ~StreamedState() = default;
    virtual void WriteState(NetValue::Array& state) = 0;
    virtual void ReadState(const NetValue::Array& state, double sendTime) = 0;  // by Realtime().Time()
};

// Makes its object the same one for all players in a room. Each device builds the object itself, from a call or an event that brings
// the id.
//     object.Get<NetworkView>()->Answer("Respawn", this, &Vehicle::Respawn);      when it wakes
//     view->Call("Respawn", {position, rotation, true});                          runs here first, then on the other devices
class NetworkView : public Component {
public:
    int sceneId = 0;                    // for a view that is part of a scene: 1 to 999, the same for all players
    NetValue::Array instantiationData;  // what its creator sent along

    ViewId Id() const { return id; }
    void Id(ViewId id);  // destroys the object at once if another one has this id, or if it was destroyed for all while it loaded
    int Owner() const { return Realtime().OwnerOf(id); }
    bool IsMine() const { return Realtime().IsMine(id); }

    // Lets other players call this method. Its last parameter may be a CallInfo. A call with arguments of the wrong types
    // fails and is logged.
    template <class C, class Owner, class... A>
    void Answer(const std::string& name, C* component, void (Owner::*method)(A...)) {
        answers[name] += {component, [component, method](const NetValue::Array& arguments, CallInfo from) {
                              Invoke(component, method, arguments, from, std::index_sequence_for<A...>());
                          }};
    }
    void Call(const std::string& name, const NetValue::Array& arguments, bool buffered = false);  // buffered: for later players too
    void TakeCall(const std::string& name, const NetValue::Array& arguments, CallInfo from);      // runs the methods that answer to it

    void DestroyForAll();  // only its owner may call this; for the room's objects, only the master

    static Ref<NetworkView> Find(ViewId id);  // none once its object is being destroyed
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
