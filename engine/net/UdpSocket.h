#pragma once

#include <netinet/in.h>
#include <sys/socket.h>

#include <array>
#include <compare>
#include <optional>

#include "engine/net/Bytes.h"

struct UdpAddress {
    uint32_t host = 0;  // both in network byte order; 0: any
    uint16_t port = 0;

    static UdpAddress Of(const std::string& name, int port);  // may block for long; throws std::runtime_error
    auto operator<=>(const UdpAddress&) const = default;
};

// Receives and sends datagrams in batches, each with one system call. It never blocks, except in Wait.
class UdpSocket {
public:
    static constexpr size_t mostBytes = 1300;  // of a datagram; tunnels and mobile networks pass that on without fragmenting it

    struct Datagram {
        UdpAddress from;
        ByteView bytes;
    };

    UdpSocket(UdpAddress own, size_t batchSize);  // throws std::runtime_error
    // Shares the port of `other`. Datagrams that begin with that byte still go there, and all others come here. Throws std::runtime_error.
    UdpSocket(const UdpSocket& other, uint8_t firstByteThere, size_t batchSize);
    ~UdpSocket();
    UdpSocket(const UdpSocket&) = delete;

    int Port() const;

    bool Receive();                  // a new batch, which replaces the last one; true: it is full, so more may be waiting
    std::optional<Datagram> Next();  // the next one of that batch
    void Wait(double seconds, int otherFile, int anotherFile = -1) const;  // until there is something to read, here or in these files

    void Send(UdpAddress to, ByteView datagram);  // goes out with the next Flush at the latest
    void Flush();

private:
    void Bind(const sockaddr_in& address);  // closes the file and throws if that fails

    struct Batch {
        struct Slot {
            sockaddr_in address;
            iovec part;
            std::array<uint8_t, mostBytes> bytes;
        };
        explicit Batch(size_t size);

        std::vector<Slot> slots;
        std::vector<mmsghdr> headers;  // they point into the slots
        size_t count = 0;
    };

    Batch incoming, outgoing;
    size_t taken = 0;  // how many of the incoming ones Next has returned
    int file;
};
