#pragma once

#include <gtest/gtest.h>

#include "engine/net/RealtimeClient.h"

// A room server as a process of its own, on a free port.
class ServerProcess {
public:
    ServerProcess();
    ~ServerProcess();  // interrupts it; it must end cleanly

    std::string Listing() const;  // what `roomserver --list` prints of it

    RegionServer region;

private:
    int process, output;
};

// A client that records all that it hears.
struct TestClient : RealtimeClient, RealtimeListener, ViewListener {
    explicit TestClient(const RegionServer& region, const std::string& name = "somebody");

    std::vector<std::string> heard;
    std::string All() const;  // all of `heard`, in one line

    void Connected() override { heard.push_back("connected"); }
    void ConnectingFailed(DisconnectCause cause) override { heard.push_back(std::string("connecting failed: ") + ToString(cause)); }
    void ConnectionFailed(DisconnectCause cause) override { heard.push_back(std::string("connection failed: ") + ToString(cause)); }
    void Disconnected() override { heard.push_back("disconnected"); }
    void RoomListUpdated() override { ++lists; }
    void RoomCreated() override { heard.push_back("created"); }
    void RoomJoined() override { heard.push_back("joined"); }
    void JoinFailed(const std::string& reason) override { heard.push_back("join failed: " + reason); }
    void LeftRoom() override { heard.push_back("left room"); }
    void PlayerJoined(const RoomPlayer& player) override { heard.push_back("player joined " + std::to_string(player.number)); }
    void PlayerLeft(const RoomPlayer& player) override {
        heard.push_back("player left " + std::to_string(player.number) + ", master is " + std::to_string(MasterNumber()));
    }
    void MasterChanged(const RoomPlayer& player) override { heard.push_back("master " + std::to_string(player.number)); }
    void RoomPropertiesChanged(const NetValue::Table& changed, int) override { heard.push_back("room " + NetValue(changed).ToString()); }
    void PlayerPropertiesChanged(const RoomPlayer& player, const NetValue::Table& changed) override {
        heard.push_back("player " + std::to_string(player.number) + " " + NetValue(changed).ToString());
    }
    void EventRaised(uint8_t code, const NetValue& content, CallInfo from) override {
        heard.push_back("event " + std::to_string(code) + " " + content.ToString() + " from " + std::to_string(from.sender));
    }
    void Called(ViewId view, const std::string& name, const NetValue::Array& arguments, CallInfo from) override {
        heard.push_back("call " + std::to_string(view) + " " + name + NetValue(arguments).ToString() + " from " +
                        std::to_string(from.sender));
    }
    void StateReceived(ViewId view, double sendTime, const NetValue::Array& state) override { states[view] = {sendTime, state}; }
    void ViewDestroyed(ViewId view) override { heard.push_back("destroyed " + std::to_string(view)); }
    void DestroyViewsOf(int player) override { heard.push_back("objects of " + std::to_string(player) + " go"); }
    void DestroyAllViews() override { heard.push_back("all objects go"); }

    int lists = 0;
    std::map<ViewId, std::pair<double, NetValue::Array>> states;
};

// Updates the clients until the condition holds. Waits generously before it returns false, because the machine may be busy.
bool Until(std::initializer_list<RealtimeClient*> clients, const std::function<bool()>& condition, double seconds = 30);

// Connects and waits for the lobby; creates or joins a room and waits for that.
void EnterLobby(TestClient& client);
void Create(TestClient& client, const RoomOptions& options = {});
void Join(TestClient& client, const std::string& room);
