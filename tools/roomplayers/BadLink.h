#pragma once

#include <netinet/in.h>

#include <atomic>
#include <cstdint>
#include <map>
#include <queue>
#include <random>
#include <string>
#include <thread>
#include <vector>

// A bad mobile network on this machine: passes datagrams on to a server and back, loses some and delays the others.
class BadLink {
public:
    struct Quality {
        double loss = 0;                   // share lost each way
        double delay = 0, moreAtMost = 0;  // seconds each way; the random part lets some overtake others
    };

    BadLink(const std::string& address, int port, Quality quality);
    ~BadLink();

    int Port() const;               // clients connect here, on 127.0.0.1
    std::atomic<bool> cut = false;  // while true, everything gets lost

private:
    struct Datagram {
        double due;
        int file;        // goes out through this socket,
        sockaddr_in to;  // to this client; port 0: to the server
        std::vector<char> bytes;
        bool operator<(const Datagram& other) const { return due > other.due; }  // the next due is on top
    };

    void Run();
    void Take(int file);
    int FileToServer(const sockaddr_in& client);

    const Quality quality;
    sockaddr_in server{};
    int front;                            // the socket for all clients
    std::map<uint16_t, int> toServer;     // a socket for each client, by its port
    std::map<int, sockaddr_in> clientOf;  // by that socket
    std::priority_queue<Datagram> waiting;
    std::mt19937 random{std::random_device()()};
    std::atomic<bool> stopped = false;
    std::thread thread;
};
