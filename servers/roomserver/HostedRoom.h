#pragma once

#include <functional>
#include <list>

#include "servers/roomserver/Session.h"

struct HostedRoomOptions {
    std::string name;
    std::string key;  // only its players know it. They meet again by it when the room has gone, maybe with an earlier run of this server
    bool open = true, visible = true;
    int mostPlayers = 0;
    NetValue::RawTable properties;
    std::vector<std::string> lobbyProperties;
    std::optional<std::vector<std::string>> openProperties;  // those that others than the master may write; none: all
    uint32_t host = 0;                                       // the creator's address
    int hostNumber = 0;                                      // what the lobby tells instead
    double opened = 0;
    uint64_t order = 0;        // in which the lobby's rooms were opened
    double timeToReturn = 45;  // seconds that a place waits for whom the room has lost
};

// One battle: who is in it, what they share, and what those who join later must hear.
class HostedRoom {
public:
    using Outlet = std::function<void(Session&, ByteView message)>;

    // The property that tells a room's players its key. If the room is lost, they create one with this key: the first of them makes theirs
    // anew, and the others enter it. The room's name wouldn't do, as the lobby lists it: a stranger could make the room before them.
    static constexpr const char* keyProperty = "again";
    static std::string NameFor(const std::string& key);

    // By this property a room's creator tells how long his game's rules keep the place of a player whose line was lost.
    static constexpr const char* returnProperty = "back";

    // By this property players choose a room, so not even its master changes it afterwards.
    static constexpr const char* levelProperty = "lv";

    // Seconds without a word. After them a room's only player counts as away, and a player who leaves has lost his line.
    static constexpr double mostSilence = 1.5;

    HostedRoom(HostedRoomOptions options, Outlet send);

    const std::string& Name() const { return options.name; }
    const std::vector<Session*>& Players() const { return players; }  // by number
    bool IsMaster(const Session& player) const { return master == &player; }
    Session* Find(int number) const;
    bool Visible() const { return options.visible && isListed && !players.empty(); }
    void WriteEntry(ByteWriter& to) const;  // as the lobby lists it
    uint32_t Host() const { return options.host; }
    std::pair<bool, uint64_t> ListingRank(double now) const;                           // the higher, the rather it is to be listed
    bool SetListed(bool listed) { return std::exchange(isListed, listed) != listed; }  // whether that is a change

    bool IsTooLarge() const;        // its properties, or those that the lobby lists
    bool Look(double now);          // who is still there. True: its entry in the lobby has changed
    bool IsOver(double now) const;  // nobody is there any more, nor comes back
    bool MayTellLobby(double now);  // that its entry has changed. False: not yet, as it changes all the time

    // Why he may not come in; empty: he may. Who `returns` to his battle may do so also when it is closed, or its only player is away.
    std::string RefusalFor(const Session& newcomer, bool returns, double now) const;
    void Recognize(const Session& newcomer, const std::string& lostSession);  // he was there before, in that session
    void Enter(Session& player, bool created);
    void Leave(Session& player, double now);
    void SetAway(Session& player, bool away);
    void Refuse(const Session& player, double until) {  // whom the master has put out
        refused[player.token] = until;
        known.erase(player.token);
    }

    // What players ask for. False: they have no right to it, or it would take too much memory.
    bool SetProperties(Session& sender, ByteReader& from);
    bool SetPlayerProperties(Session& sender, ByteReader& from);
    bool SetAccess(Session& sender, ByteReader& from);
    bool Call(Session& sender, ByteReader& from);
    bool Raise(Session& sender, ByteReader& from);
    bool DestroyView(Session& sender, ByteReader& from);
    bool MayMove(const Session& sender, int view) const;  // its own objects, and the master the room's

    // How many kept messages were looked through for the last of these: the server counts it as work for that player.
    size_t TakeKeptRead() { return std::exchange(keptRead, 0); }

private:
    // A call or event kept for those who join later.
    struct Kept {
        int sender;  // 0: the room's
        int view;    // of a call; 0: an event
        uint8_t code;
        NetValue::RawTable content;  // of an event, to find it by
        Bytes message;
        size_t Size() const;
    };

    // Somebody who was in it. After a drop he comes back even when it is closed, and for a while nobody else gets his place.
    struct Member {
        int entries = 0;
        double stayed = 0;  // seconds
        double placeUntil = 0;
    };

    void ChooseMaster();
    void TellMaster();
    bool MayHaveNumber(const Session& newcomer, double now) const;
    int PlacesKept(double now) const;
    void TellOthers(const Session& sender, ByteView message);
    bool Keep(Kept kept);
    void RemoveKept(const std::function<bool(const Kept&)>& which);

    NetValue::RawTable Listed() const;
    bool MayWrite(const Session& sender, const NetValue::RawTable& changed) const;
    bool IsOpen() const { return options.open && !isAway && !players.empty(); }

    HostedRoomOptions options;
    Outlet send;
    std::vector<Session*> players;
    Session* master = nullptr;            // the first who was there, and stays it until he goes, or turns away while another is there
    int lastNumber = 0;                   // given to a player
    std::map<uint32_t, int> numbersOf;    // by address: how many numbers it has used
    std::map<uint32_t, Meter> strangers;  // by address: how many sessions came for the first time
    bool isListed = true;
    bool isAway = false;  // its only player, who can let nobody in
    double emptySince = INFINITY;
    Meter lobbyNews;       // how often the lobby was told of it
    std::list<Kept> kept;  // in the order in which it was sent
    size_t keptRead = 0;
    std::map<std::string, Member> known;    // by session
    std::map<std::string, double> refused;  // sessions that the master put out, and until when
};
