#pragma once

#include <memory>

#include "engine/net/NetValue.h"
#include "engine/net/RoomProtocol.h"
#include "engine/net/ViewId.h"

class RoomLink;

// A room server to connect to, as the game's settings name it.
struct RegionServer {
    std::string code;  // "eu"
    std::string address;
    int port = 0;
    std::string key;  // its public key, which its ready line names
};

struct RoomPlayer {
    int number = 0;  // from 1 to 899, never reused in a room; the game numbers its bots from 900 on
    std::string name;
    bool isLocal = false;
    NetValue::Table properties;
};

struct Room {
    std::string name;
    bool open = true, visible = true;
    int mostPlayers = 0;
    NetValue::Table properties;
    std::map<int, RoomPlayer> players;                       // by number
    std::optional<std::vector<std::string>> openProperties;  // as in RoomOptions

    const NetValue& Property(std::string_view key) const;  // none if it is absent
    std::string ToString() const;                          // for logs
};

// A room as the lobby lists it. Closed and full ones are listed too, invisible ones aren't.
struct RoomEntry {
    std::string name;
    bool open = true;
    int playerCount = 0, mostPlayers = 0;
    NetValue::Table properties;  // those that its creator made visible in the lobby
};

struct RoomOptions {
    bool open = true, visible = true;
    int mostPlayers = 10;
    NetValue::Table properties;
    std::vector<std::string> lobbyProperties;
    std::optional<std::vector<std::string>> openProperties;  // those that players other than the master may write; none: all
};

struct RaiseOptions {
    Receivers receivers = Receivers::Others;
    std::vector<int> players;  // for Receivers::Listed
    Caching caching = Caching::None;
};

// Who sent a call or an event, and when.
struct CallInfo {
    int sender = 0;     // 0: the room, which kept it for players who join later
    double sentAt = 0;  // on the service's clock, as the sender claims
};

// Reports from the service. They are called inside RealtimeClient::Update, or inside the operation that caused them.
struct RealtimeListener {
    virtual ~RealtimeListener() = default;
    virtual void Connected() {}
    virtual void ConnectingFailed(DisconnectCause) {}  // it was never established; no Disconnected follows
    virtual void ConnectionFailed(DisconnectCause) {}  // an established one broke; LeftRoom and Disconnected follow
    virtual void Disconnected() {}
    virtual void RoomListUpdated() {}  // called soon after connecting, even if the list is empty
    virtual void RoomCreated() {}      // before RoomJoined
    virtual void RoomJoined() {}
    virtual void JoinFailed(const std::string& reason) {}
    virtual void LeftRoom() {}
    virtual void PlayerJoined(const RoomPlayer&) {}
    virtual void PlayerLeft(const RoomPlayer&) {}     // the new master is already in force; the player's objects still exist
    virtual void MasterChanged(const RoomPlayer&) {}  // number 0: the local player no longer is, and the server has yet to name another
    virtual void RoomPropertiesChanged(const NetValue::Table& changed, int sender) {}
    virtual void PlayerPropertiesChanged(const RoomPlayer&, const NetValue::Table& changed) {}
    virtual void EventRaised(uint8_t code, const NetValue& content, CallInfo from) {}
};

// The scene's side of networked objects.
struct ViewListener {
    virtual ~ViewListener() = default;
    virtual void Called(ViewId view, const std::string& name, const NetValue::Array& arguments, CallInfo from) = 0;
    virtual void StateReceived(ViewId view, double sendTime, const NetValue::Array& state) = 0;
    virtual void ViewDestroyed(ViewId view) = 0;
    virtual void DestroyViewsOf(int player) = 0;  // the player left the room
    virtual void DestroyAllViews() = 0;           // the local player left; objects that belong to the scene stay
};

// The game's connection to the service that runs battles. Nothing here blocks: operations return at once, and Update, called once a frame,
// delivers everything that has happened, in the server's order.
class RealtimeClient {
public:
    enum class State { Disconnected, Connecting, Connected, Lobby, Joining, InRoom };  // Connected: the room list is on its way

    RealtimeClient();
    ~RealtimeClient();
    RealtimeClient(const RealtimeClient&) = delete;

    // Settings for the next connection.
    std::vector<RegionServer> regions;
    std::string preferredRegion;    // its code; empty: the first one
    std::string applicationId;      // clients with another id or version string see other rooms
    std::string playerName;         // for the next room
    std::string session;            // random, one per process; connecting with it again ends the older connection
    double backgroundTimeout = 60;  // seconds that a paused application stays connected; 0.1 or less: not at all
    bool playsAlone = true;         // there are bots, so a player alone in a room can do without the server. False: others have to join
    double longestWay = 12;         // seconds that a call or event may be under way
    double LongestStateWay() const { return longestWay / 2; }  // states aren't repeated, because a newer one follows
    std::function<double()> clock;                             // rising seconds, for a game that runs faster than real time (offline only)
    std::function<void(const std::string&)> log;
    bool ownThread = true;  // false: Update does the network's work too, for programs that run many clients

    void AddListener(RealtimeListener* listener);
    void RemoveListener(RealtimeListener* listener);  // also inside any callback
    void SetViewListener(ViewListener* listener) { views = listener; }

    void Update();             // once a frame
    void Paused(bool paused);  // tells whether the application is paused. If so, another player becomes the room's master

    // Connection. In offline mode everything below works without a server, in a room of one.
    void OfflineMode(bool on);
    bool OfflineMode() const { return offline; }
    void Connect(const std::string& version);  // Connected or ConnectingFailed follows
    void Disconnect();                         // LeftRoom and Disconnected run inside the call; does nothing when not connected
    State GetState() const { return state; }
    bool IsConnected() const { return offline || state >= State::Connected; }

    double Time() const;        // the service's clock, shared by all players: rising seconds, above 0
    void FetchTimeStamp();      // asks for the server's time again; corrects the clock by some milliseconds
    int RoundTripTime() const;  // milliseconds

    // Measures the round trip to a region's server, and passes on the milliseconds, or -1 if there is no answer.
    void Ping(const std::string& region, std::function<void(int)> done);

    // Lobby.
    bool IsInLobby() const { return state == State::Lobby; }
    const std::vector<RoomEntry>& RoomList() const { return roomList; }
    // Returns whether the request was sent; RoomCreated and RoomJoined follow. When the server has lost a room, all its players call this
    // to make it again: the first one creates it, and the others join that one.
    bool CreateRoom(const RoomOptions& options);
    // RoomJoined or JoinFailed follows. After the game has crashed, pass the session that it had in that room, to get its place back.
    bool JoinRoom(const std::string& name, const std::string& lostSession = {});

    // Room. Changes apply here at once, callbacks included, and reach the others in the server's order.
    const Room* CurrentRoom() const { return state == State::InRoom ? &room : nullptr; }
    const NetValue& RoomProperty(std::string_view key) const { return room.Property(key); }
    void SetRoomProperties(const NetValue::Table& changed);    // none deletes a property. Only the master may write those that aren't open
    bool IsUnderWay(std::string_view key) const;               // whether others may not have received its last change yet
    void SetPlayerProperties(const NetValue::Table& changed);  // the local player's
    void SetRoomOpen(bool open);                               // only the master may use this and the next two
    void SetRoomVisible(bool visible);
    void PutOut(int player);  // back into the lobby; for a while they can't return to this room
    int LocalPlayerNumber() const { return localNumber; }
    int MasterNumber() const { return masterNumber; }
    bool IsMaster() const { return (offline || state == State::InRoom) && localNumber == masterNumber; }

    // Events and objects.
    void RaiseEvent(uint8_t code, const NetValue& content, const RaiseOptions& options = {});
    void DeliverEvent(uint8_t code, const NetValue& content, int sender);  // calls this device's listeners at once
    ViewId AllocateViewId();                                               // for an object of the local player
    ViewId AllocateSceneViewId();    // for an object of the room, which only the master may make. 0: refused
    int OwnerOf(ViewId view) const;  // the master owns the room's objects
    bool IsMine(ViewId view) const { return localNumber != 0 && OwnerOf(view) == localNumber; }
    // Runs here first, then on the other devices; if `buffered`, also for players who join later.
    void Call(ViewId view, const std::string& name, const NetValue::Array& arguments, bool buffered = false);
    void SendState(ViewId view, const NetValue::Array& state);  // unreliable; objects send about ten a second
    void DestroyView(ViewId view);                              // for everybody

    void Receive(ByteView message, bool reliable);  // a message from the link. Malformed ones do no harm

private:
    struct RegionPing {
        std::unique_ptr<RoomLink> link;
        std::function<void(int)> done;
    };

    template <class... A, class... B>
    void Tell(void (RealtimeListener::*callback)(A...), B&&... arguments);
    void Send(const Bytes& message);
    void Warn(const std::string& text) const;
    bool NeedRoom(const char* what) const;
    const RegionServer* FindRegion(std::string_view code) const;
    void UpdatePings();
    void End(DisconnectCause cause);
    void CloseLink();
    void TellLeft(bool wasInRoom);
    void EnterRoom(int number, int master, bool created);
    void SetAccess(bool open, bool visible);
    void TellWhetherAlone();
    void TellWhetherAway();
    void SetMaster(int number);

    void OnRooms(ByteReader& from);
    void OnJoined(ByteReader& from);
    void OnPlayerLeft(ByteReader& from);
    void OnRoomProperties(ByteReader& from);
    void OnStates(ByteReader& from);

    std::unique_ptr<RoomLink> link;
    std::vector<std::unique_ptr<RoomLink>> endedLinks;  // closed ones that still say goodbye
    std::vector<RegionPing> pings;
    std::vector<RealtimeListener*> listeners;
    ViewListener* views = nullptr;

    State state = State::Disconnected;
    bool offline = false, isAway = false;
    bool hasMetOthers = false;  // in this room
    Room room;
    std::vector<RoomEntry> roomList;
    int localNumber = 0, masterNumber = 0;
    int viewsMade = 0, sceneViewsMade = 0;
    std::map<std::string, int, std::less<>> unconfirmed;  // how many own changes of each room property the server hasn't confirmed yet
    Bytes outgoingStates;                                 // collected in this frame
    mutable double clockOffset;                           // from the steady clock to the service's
    mutable double lastTime = 0;
    int dropped = 0;  // unreadable messages of this connection
};

// The game's own connection.
RealtimeClient& Realtime();
