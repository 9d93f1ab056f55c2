#pragma once

#include <array>
#include <atomic>
#include <cmath>
#include <mutex>
#include <thread>

#include "engine/net/RoomProtocol.h"
#include "engine/net/SealedHost.h"
#include "engine/net/ServerClock.h"

// A connection to a room server. It has its own thread, so that a client doesn't fall silent while it loads a battle.
class RoomLink {
public:
    struct Message {
        Bytes bytes;
        bool reliable;
    };
    struct News {
        std::vector<Message> messages;
        DisconnectCause end = DisconnectCause::None;  // why the connection ended after these messages
    };

    // Begins to connect; the greeting is the first message to the server. Without its own thread, Take does the work, for programs that run
    // many clients.
    RoomLink(std::string address, int port, std::string serverKey, Bytes greeting, bool ownThread = true);
    ~RoomLink();

    void Send(Bytes message, bool reliable);
    News Take();  // what has arrived since the last call

    void Close();  // in the background, once everything sent so far has gone out
    bool Finished() const { return finished; }

    void EndAt(double time) { endTime = time; }  // on the steady clock: limits how long an application stays connected in the background
    void AskForTime() { askForTime = true; }
    void LongestSilence(double seconds) { longestSilence = seconds; }  // how long the server may be silent; INFINITY: it isn't needed
    double ClockOffset() const { return clockOffset; }                 // seconds from the steady clock to the server's
    int RoundTripTime() const { return roundTrip; }

private:
    void Run();
    void Step();
    bool IsLeaving() const { return leaveBy < INFINITY; }
    UdpAddress LookUpServer() const;
    void HandleEvents();
    void SendQueued();
    void KeepInTouch(double now);
    void SetClock(double sent, double serverTime, double now);
    void End(DisconnectCause cause);

    const std::string address, serverKey;
    const int port;
    const Bytes greeting;

    // Used only by the thread.
    std::optional<SealedHost> host;
    bool welcomed = false, ended = false;
    double leaveBy = INFINITY;  // when the link ends at the latest, once it has begun to close
    double started = 0, greeted = 0, lastHeard = 0, lastSent = 0, lastPing = 0;
    ServerClock clock;
    std::array<double, 4> trips = {60, 60, 60, 60};  // seconds of the last round trips
    size_t nextTrip = 0;

    std::mutex mutex;  // guards the next two
    News news;
    std::vector<Message> outgoing;

    std::atomic<bool> closing = false, finished = false, askForTime = false;
    std::atomic<double> clockOffset = 0, endTime = INFINITY, longestSilence = RoomLimits::silence;
    std::atomic<int> roundTrip = 0;
    int wakeFile;
    std::thread thread;  // last, because it uses all the others
};
