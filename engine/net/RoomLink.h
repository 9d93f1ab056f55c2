#pragma once

#include <array>
#include <atomic>
#include <cmath>
#include <mutex>
#include <thread>

#include "engine/net/RoomProtocol.h"
#include "engine/net/SealedHost.h"
#include "engine/net/ServerClock.h"

// One connection to a room server, on a thread of its own: so a client that loads a battle doesn't fall silent.
class RoomLink {
public:
    struct Message {
        Bytes bytes;
        bool reliable;
    };
    struct News {
        std::vector<Message> messages;
        DisconnectCause end = DisconnectCause::None;  // what ended the connection after these messages
    };

    // Begins to connect. The greeting is the first message to the server. Without an own thread, Take does the work: for
    // programs that run many clients.
    RoomLink(std::string address, int port, std::string serverKey, Bytes greeting, bool ownThread = true);
    ~RoomLink();

    void Send(Bytes message, bool reliable);
    News Take();  // what has come since the last time

    void Close();  // after all that was sent, without waiting for it
    bool Finished() const { return finished; }

    void EndAt(double time) { endTime = time; }  // on the steady clock: how long an application may stay in the background
    void AskForTime() { askForTime = true; }
    void LongestSilence(double seconds) { longestSilence = seconds; }  // that the server may keep; infinite: it isn't needed
    double ClockOffset() const { return clockOffset; }                 // from the steady clock to the server's
    int RoundTripTime() const { return roundTrip; }

private:
    void Run();
    void Step();
    UdpAddress LookUpServer() const;
    void HandleEvents();
    void SendQueued();
    void KeepInTouch(double now);
    void SetClock(double sent, double serverTime, double now);
    void End(DisconnectCause cause);

    const std::string address, serverKey;
    const int port;
    const Bytes greeting;

    // Of the thread.
    std::optional<SealedHost> host;
    bool welcomed = false, ended = false;
    double leaveBy = INFINITY;  // when it ends at the latest, once it has begun to close
    double started = 0, greeted = 0, lastHeard = 0, lastSent = 0, lastPing = 0;
    ServerClock clock;
    std::array<double, 4> trips = {60, 60, 60, 60};  // the last ones, seconds
    size_t nextTrip = 0;

    std::mutex mutex;  // guards the next two
    News news;
    std::vector<Message> outgoing;

    std::atomic<bool> closing = false, finished = false, askForTime = false;
    std::atomic<double> clockOffset = 0, endTime = INFINITY, longestSilence = RoomLimits::silence;
    std::atomic<int> roundTrip = 0;
    int wakeFile;
    std::thread thread;  // last: it uses all the others
};
