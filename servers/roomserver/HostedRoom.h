#pragma once

#include <functional>
#include <list>
#include <utility>

#include "servers/roomserver/Session.h"

struct HostedRoomOptions {
    std::string name;
    std::string key;  // known only to its players. They use it to meet again after the room was lost, perhaps by a restart of the server
    bool open = true, visible = true;
    int mostPlayers = 0;
    NetValue::RawTable properties;
    std::vector<std::string> lobbyProperties;
    std::optional<std::vector<std::string>> openProperties;  // those that players other than the master may write; none: all
    uint32_t host = 0;                                       // the creator's address
    int hostNumber = 0;                                      // shown in the lobby instead
    double opened = 0;
    uint64_t order = 0;        // grows with each room that the lobby opens
    double timeToReturn = 45;  // seconds that the place of a player who lost the connection is kept
};

// One battle: its players, what they share, and what players who join later must be sent.
class HostedRoom {
public:
    using Outlet = std::function<void(Session&, ByteView message)>;

    static std::string NameFor(const std::string& key);

    // Seconds of silence. After that a room's only player counts as away, and a player who leaves has lost the connection.
    static constexpr double mostSilence = 1.5;

    HostedRoom(HostedRoomOptions options, Outlet send);

    const std::string& Name() const { return options.name; }
    const std::vector<Session*>& Players() const { return players; }  // in the order of their numbers
    bool IsMaster(const Session& player) const { return master == &player; }
    Session* Find(int number) const;
    bool Visible() const { return options.visible && isListed && !players.empty(); }
    void WriteEntry(ByteWriter& to) const;  // as the lobby lists it
    uint32_t Host() const { return options.host; }
    std::pair<bool, uint64_t> ListingRank(double now) const;                           // rooms with a higher rank are listed first
    bool SetListed(bool listed) { return std::exchange(isListed, listed) != listed; }  // returns whether that is a change

    bool IsTooLarge() const;        // its properties, or those of them that the lobby lists
    bool Look(double now);          // checks who is still there. True: its entry in the lobby has changed
    bool IsOver(double now) const;  // nobody is left, and nobody will return
    bool MayTellLobby(double now);  // whether a change may be reported now, which is then counted. False: there were too many lately

    // Why the newcomer may not enter; empty: they may. A player who `returns` to their battle may enter it even if it is closed, or if its
    // only player is away.
    std::string RefusalFor(const Session& newcomer, bool returns, double now) const;
    void Recognize(const Session& newcomer, const std::string& lostSession);  // the newcomer was here before, in that session
    void Enter(Session& player, bool created);
    void Leave(Session& player, double now);
    void SetAway(Session& player, bool away);
    void Refuse(const Session& player, double until) {  // the master has put the player out
        refused[player.token] = until;
        known.erase(player.token);
    }

    // Requests of players. False: the player has no right to it, or it would take too much memory.
    bool SetProperties(Session& sender, ByteReader& from);
    bool SetPlayerProperties(Session& sender, ByteReader& from);
    bool SetAccess(Session& sender, ByteReader& from);
    bool Call(Session& sender, ByteReader& from);
    bool Raise(Session& sender, ByteReader& from);
    bool DestroyView(Session& sender, ByteReader& from);
    bool MayMove(const Session& sender, int view) const;  // players move their own objects, and the master also the room's

    // How many kept messages the last request had to look through. The server counts that as work for the player.
    size_t TakeKeptRead() { return std::exchange(keptRead, 0); }

private:
    // A call or event kept for players who join later.
    struct Kept {
        int sender;  // 0: the room
        int view;    // of the call; 0: it is an event
        uint8_t code;
        NetValue::RawTable content;  // of the event, to find it by
        Bytes message;
        size_t Size() const;
    };

    // A player who has been in the room. Those who lose the connection may return even if the room is closed, and for a while nobody else
    // gets their place.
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
    Session* master = nullptr;            // the first player, until they leave, or turn to another application while somebody else is there
    int lastNumber = 0;                   // the last one given to a player
    std::map<uint32_t, int> numbersOf;    // how many numbers each address has used
    std::map<uint32_t, Meter> strangers;  // how many sessions from each address came for the first time
    bool isListed = true;
    bool isAway = false;  // its only player is silent, and can let nobody in
    double emptySince = INFINITY;
    Meter lobbyNews;       // changes reported to the lobby
    std::list<Kept> kept;  // in the order in which it was sent
    size_t keptRead = 0;
    std::map<std::string, Member> known;    // by session
    std::map<std::string, double> refused;  // sessions that the master put out, and until when
};
