#pragma once

#include <netinet/in.h>
#include <sys/socket.h>

#include <array>
#include <compare>
#include <optional>

#include "engine/net/Bytes.h"

struct UdpAddress {
    uint32_t host = 0;  // both in the network's byte order; 0: any
    uint16_t port = 0;

    static UdpAddress Of(const std::string& name, int port);  // may take long; throws std::runtime_error
    auto operator<=>(const UdpAddress&) const = default;
};

// Takes and sends datagrams in batches, each with one call of the system. It never blocks, except in Wait.
class UdpSocket {
public:
    static constexpr size_t mostBytes = 1300;  // of a datagram: it passes tunnels and mobile networks in one piece

    struct Datagram {
        UdpAddress from;
        ByteView bytes;
    };

    UdpSocket(UdpAddress own, size_t batchSize);  // throws std::runtime_error
    // Shares the port of `other`, which goes on taking the datagrams that begin with that byte; all others come here. Throws the same.
    UdpSocket(const UdpSocket& other, uint8_t firstByteThere, size_t batchSize);
    ~UdpSocket();
    UdpSocket(const UdpSocket&) = delete;

    int Port() const;

    bool Receive();                  // a batch, in place of the last one; true: it is full, so more may wait
    std::optional<Datagram> Next();  // of that batch
    void Wait(double seconds, int otherFile, int anotherFile = -1) const;  // until there is something to read, here or in these files

    void Send(UdpAddress to, ByteView datagram);  // with the next Flush at the latest
    void Flush();

private:
    void Bind(const sockaddr_in& address);  // or closes it and throws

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
    size_t taken = 0;  // of the incoming ones
    int file;
};
