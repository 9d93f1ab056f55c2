#pragma once

#include <memory>

#include "engine/net/NetValue.h"
#include "engine/net/RoomProtocol.h"
#include "engine/net/ViewId.h"

class RoomLink;

// A room server to connect to. The game's settings name them.
struct RegionServer {
    std::string code;  // "eu"
    std::string address;
    int port = 0;
    std::string key;  // the public key that the server's ready line names
};

struct RoomPlayer {
    int number = 0;  // from 1 to 899, never used twice in a room; the game numbers its bots from 900 on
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

    const NetValue& Property(std::string_view key) const;  // none when it is absent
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
    std::optional<std::vector<std::string>> openProperties;  // those that others than the master may write; none: all
};

struct RaiseOptions {
    Receivers receivers = Receivers::Others;
    std::vector<int> players;  // for Receivers::Listed
    Caching caching = Caching::None;
};

// Who has sent a call or an event.
struct CallInfo {
    int sender = 0;     // 0: nobody, it was kept for the room
    double sentAt = 0;  // of a call, on the service's clock, as he says
};

// What the service reports, always on the thread that calls RealtimeClient::Update (or the operation that caused it).
struct RealtimeListener {
    virtual ~RealtimeListener() = default;
    virtual void Connected() {}
    virtual void ConnectingFailed(DisconnectCause) {}  // it never got through; no Disconnected follows
    virtual void ConnectionFailed(DisconnectCause) {}  // it broke; LeftRoom and Disconnected follow
    virtual void Disconnected() {}
    virtual void RoomListUpdated() {}  // the first time at once, even when the list is empty
    virtual void RoomCreated() {}      // before RoomJoined
    virtual void RoomJoined() {}
    virtual void JoinFailed(const std::string& reason) {}
    virtual void LeftRoom() {}
    virtual void PlayerJoined(const RoomPlayer&) {}
    virtual void PlayerLeft(const RoomPlayer&) {}     // the new master is in force, the player's objects still stand
    virtual void MasterChanged(const RoomPlayer&) {}  // number 0: the local player isn't it any more, and the server has yet to say who is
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
    virtual void DestroyAllViews() = 0;           // the local player left; what belongs to the scene stays
};

// The game's connection to the service in which battles run. Nothing here waits: operations return at once, and Update,
// called once a frame, delivers all that has happened, in the server's order.
class RealtimeClient {
public:
    enum class State { Disconnected, Connecting, Connected, Lobby, Joining, InRoom };  // Connected: the room list is on its way

    RealtimeClient();
    ~RealtimeClient();
    RealtimeClient(const RealtimeClient&) = delete;

    // Settings, for the next connection.
    std::vector<RegionServer> regions;
    std::string preferredRegion;    // its code; empty: the first
    std::string applicationId;      // lobbies are apart by this and by the version string
    std::string playerName;         // for the next room
    std::string session;            // random, one a process; connecting with it again ends the older connection
    double backgroundTimeout = 60;  // seconds that a paused application keeps its connection; 0.1 or less: not at all
    bool playsAlone = true;         // there are bots: who is alone in his room doesn't need the server. False: he needs it to meet others
    double longestWay = 12;         // seconds that a call or an event may take
    double LongestStateWay() const { return longestWay / 2; }  // states aren't sent again: the next one is newer
    std::function<double()> clock;                             // seconds, rising; for a game that runs faster than real time (offline only)
    std::function<void(const std::string&)> log;
    bool ownThread = true;  // false: Update works on the network too, for programs that run many clients

    void AddListener(RealtimeListener* listener);
    void RemoveListener(RealtimeListener* listener);  // may happen inside any callback
    void SetViewListener(ViewListener* listener) { views = listener; }

    void Update();             // once a frame
    void Paused(bool paused);  // by the device. Another player is the room's master meanwhile, if there is one

    // Connection. In offline mode everything below works without a server, in a room of one.
    void OfflineMode(bool on);
    bool OfflineMode() const { return offline; }
    void Connect(const std::string& version);  // Connected or ConnectingFailed follows
    void Disconnect();                         // LeftRoom and Disconnected run inside the call; nothing when not connected
    State GetState() const { return state; }
    bool IsConnected() const { return offline || state >= State::Connected; }

    double Time() const;        // the service's clock: seconds, shared by all players, rising, above 0
    void FetchTimeStamp();      // asks for the server's time anew; corrects the clock by some milliseconds
    int RoundTripTime() const;  // milliseconds

    // Asks a region's server for an answer and hands over the milliseconds, or -1.
    void Ping(const std::string& region, std::function<void(int)> done);

    // Lobby.
    bool IsInLobby() const { return state == State::Lobby; }
    const std::vector<RoomEntry>& RoomList() const { return roomList; }
    // Whether the request went out; RoomCreated and RoomJoined follow. When the server has lost a room, its players make it anew: the first
    // one creates it, the others join it by this too.
    bool CreateRoom(const RoomOptions& options);
    // RoomJoined or JoinFailed follows. After a crash of the game, `lostSession` is the session that it had there: it gets its place back.
    bool JoinRoom(const std::string& name, const std::string& lostSession = {});

    // Room. Changes apply here at once, callbacks included, and reach the others in the server's order.
    const Room* CurrentRoom() const { return state == State::InRoom ? &room : nullptr; }
    const NetValue& RoomProperty(std::string_view key) const { return room.Property(key); }
    void SetRoomProperties(const NetValue::Table& changed);    // none deletes one. Others than the master may only write the open ones
    bool IsUnderWay(std::string_view key) const;               // a change of it that the others may not know yet
    void SetPlayerProperties(const NetValue::Table& changed);  // the local player's
    void SetRoomOpen(bool open);                               // only the master may do this and the next two
    void SetRoomVisible(bool visible);
    void PutOut(int player);  // back into the lobby; for a while he can't return into this room
    int LocalPlayerNumber() const { return localNumber; }
    int MasterNumber() const { return masterNumber; }
    bool IsMaster() const { return (offline || state == State::InRoom) && localNumber == masterNumber; }

    // Events and objects.
    void RaiseEvent(uint8_t code, const NetValue& content, const RaiseOptions& options = {});
    void DeliverEvent(uint8_t code, const NetValue& content, int sender);  // calls the listeners here and now
    ViewId AllocateViewId();                                               // for an object of the local player
    ViewId AllocateSceneViewId();    // for an object of the room, which only the master makes. 0: refused
    int OwnerOf(ViewId view) const;  // the room's objects belong to the master
    bool IsMine(ViewId view) const { return localNumber != 0 && OwnerOf(view) == localNumber; }
    // Runs here first, then at the others; `buffered`: also at those who join later.
    void Call(ViewId view, const std::string& name, const NetValue::Array& arguments, bool buffered = false);
    void SendState(ViewId view, const NetValue::Array& state);  // about ten times a second; some get lost
    void DestroyView(ViewId view);                              // for everybody

    void Receive(ByteView message, bool reliable);  // what the link brings. Bytes that are no message do no harm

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
    std::vector<std::unique_ptr<RoomLink>> endedLinks;  // say goodbye in the background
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
    std::map<std::string, int, std::less<>> unconfirmed;  // own changes of room properties that the server hasn't ordered yet
    Bytes outgoingStates;                                 // this frame's
    mutable double clockOffset;                           // from the steady clock to the service's
    mutable double lastTime = 0;
    int dropped = 0;  // unreadable messages of this connection
};

// The game's own connection.
RealtimeClient& Realtime();
