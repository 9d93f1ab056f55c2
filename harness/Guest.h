#pragma once

#include "engine/data/Templates.h"
#include "engine/rooms/NetworkPose.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/InstantiationData.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/vehicles/base/VehicleController.h"
#include "harness/BattleScene.h"

// Another player's vehicle, without a second client: the test decides where it is. It is the same model as the local player's.
struct Guest {
    Guest(int player, Vec3 place) {  // the guest's number in the room is 100 more
        const auto own = BattleController::MyVehicle();
        const auto data = Shared<TankData>::Make(*own->data);
        data->playerId = data->profileId = 100 + player;
        const_cast<Room*>(Realtime().CurrentRoom())->players[data->playerId].number = data->playerId;  // unknown to any server
        const auto made = Templates::Load(own->VehicleInfo()->TemplateNameBattle())->Copy(Pose{place, {}});
        const auto view = made->Get<NetworkView>();
        constexpr int noSuperWeapon = 0;
        view->instantiationData = InstantiationDataPlayer(data, noSuperWeapon, own->id).GetObjectArray();
        view->Id(ViewIds::OfPlayer(data->playerId, 1));
        vehicle = made->Get<VehicleController>();
        for (const auto setUp = vehicle->OnNetInstantiate(view); setUp.Running();) BattleFrame();
        Tell({place, {}});
    }

    // Reports the vehicle's pose, as its owner's device would.
    void Tell(const Pose& pose, Vec3 velocity = {}, double sentAt = Realtime().Time()) const {
        NetValue::Array state;
        BattleController::MyVehicle()->WriteState(state);           // the local vehicle's state, for all values that aren't set below
        if (const auto place = vehicle->object.Get<NetworkPose>())  // then the state doesn't contain the pose
            place->ReadState({pose.position, pose.rotation}, sentAt);
        else {
            state[0] = pose.position;
            state[1] = pose.rotation;
            state[2] = velocity;
            state[3] = /*inPlay=*/true;
        }
        vehicle->ReadState(state, sentAt);
    }

    // Delivers a call as if the guest's device had sent it.
    void Call(const std::string& name, const NetValue::Array& arguments) const {
        Bytes message{uint8_t(ToClient::Called)};
        ByteWriter to(message);
        to.UInt16(uint16_t(vehicle->data->playerId));
        to.Double(Realtime().Time());
        to.Int32(vehicle->NetView->Id());
        to.Text(name);
        NetValue(arguments).Write(to);
        constexpr bool reliable = true;
        Realtime().Receive(message, reliable);
    }

    // For guns that fire in bursts. This burst never ends.
    void OpenFire(int targetId = -1) const {
        Dispatcher::Send(EventId::StartBurstAimedFire, AimedBurst{vehicle->data->playerId, vehicle->DefaultShellType(), targetId});
    }

    Ref<VehicleController> vehicle;
};
