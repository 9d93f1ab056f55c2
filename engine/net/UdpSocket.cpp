/*
 * Sends and receives UDP datagrams over IPv4 in batches whose memory is allocated once. Receive
 * fills the incoming slots and Next hands out views into them, so these last only until the next
 * Receive. Send copies a datagram into an outgoing slot, and Flush passes the filled slots to the
 * system. A second socket can share the port of a first one, with a filter in the system that
 * divides the datagrams between them.
 */
#include "engine/net/UdpSocket.h"

#include <arpa/inet.h>
#include <linux/filter.h>
#include <netdb.h>
#include <poll.h>
#include <unistd.h>

#include <algorithm>
#include <cassert>
#include <cerrno>
#include <cmath>

namespace {
constexpr int bufferSize = 4 << 20;  // holds what thousands of players send while the server waits for a processor

sockaddr_in ForSystem(UdpAddress address) {
    return {AF_INET, address.port, {address.host}, {}};
}
}

UdpAddress UdpAddress::Of(const std::string& name, int port) {
    const addrinfo wanted{.ai_family = AF_INET, .ai_socktype = SOCK_DGRAM};
    addrinfo* found = nullptr;
    // The port is checked before the lookup, so nothing has been allocated when this throws.
    if (port < 0 || port > 65535 || getaddrinfo(name.c_str(), nullptr, &wanted, &found) != 0)
        throw std::runtime_error("no such address: " + name + ":" + std::to_string(port));
    const uint32_t host = reinterpret_cast<const sockaddr_in*>(found->ai_addr)->sin_addr.s_addr;
    freeaddrinfo(found);
    return {host, htons(uint16_t(port))};
}

UdpSocket::Batch::Batch(size_t size) : slots(size) {
    assert(size > 0);
    for (Slot& slot : slots) {
        slot.part = {slot.bytes.data(), slot.bytes.size()};
        // The headers keep pointers into the slots, so that vector must never grow or be copied.
        // An incoming datagram longer than a slot is cut off by the system.
        headers.push_back({{.msg_name = &slot.address, .msg_namelen = sizeof slot.address, .msg_iov = &slot.part, .msg_iovlen = 1}, 0});
    }
}

UdpSocket::UdpSocket(UdpAddress own, size_t batchSize)
    : incoming(batchSize), outgoing(batchSize), file(socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
    Bind(ForSystem(own));
}

UdpSocket::UdpSocket(const UdpSocket& other, uint8_t firstByteThere, size_t batchSize)
    : incoming(batchSize), outgoing(batchSize), file(socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
    const int on = 1;
    for (const int each : {other.file, file}) setsockopt(each, SOL_SOCKET, SO_REUSEPORT, &on, sizeof on);
    sockaddr_in address{};
    socklen_t size = sizeof address;
    // Asks for the actual address, because the other socket may have been opened with port 0. Both
    // need SO_REUSEPORT before the second one is bound.
    getsockname(other.file, reinterpret_cast<sockaddr*>(&address), &size);
    Bind(address);
    const int whole = IP_PMTUDISC_DO;  // datagrams that are never fragmented need no id from the system, which is a tenth of their cost
    setsockopt(file, IPPROTO_IP, IP_MTU_DISCOVER, &whole, sizeof whole);

    // The system runs this for each datagram. It returns 0, the older socket, if the first byte is `firstByteThere`, otherwise 1, this one.
    sock_filter steps[] = {BPF_STMT(BPF_LD | BPF_B | BPF_ABS, 0), BPF_JUMP(BPF_JMP | BPF_JEQ | BPF_K, firstByteThere, 0, 1),
                           BPF_STMT(BPF_RET | BPF_K, 0), BPF_STMT(BPF_RET | BPF_K, 1)};
    // The jump's last two numbers say how many steps to skip: none on a match, which returns 0,
    // otherwise one, which returns 1.
    const sock_fprog program{std::size(steps), steps};
    if (setsockopt(file, SOL_SOCKET, SO_ATTACH_REUSEPORT_CBPF, &program, sizeof program) != 0) {
        close(file);
        throw std::runtime_error("the system can't share a port between two sockets");
    }
}

void UdpSocket::Bind(const sockaddr_in& address) {
    if (file < 0 || bind(file, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0) {
        // Taken before the close, which may change errno. The constructors rely on Bind to close
        // the file, as no destructor runs after they throw.
        const std::string why = std::strerror(errno);
        if (file >= 0) close(file);
        throw std::runtime_error("can't open " + std::string(inet_ntoa(address.sin_addr)) + ":" + std::to_string(ntohs(address.sin_port)) +
                                 ": " + why);
    }
    for (const int option : {SO_RCVBUF, SO_SNDBUF}) setsockopt(file, SOL_SOCKET, option, &bufferSize, sizeof bufferSize);
}

UdpSocket::~UdpSocket() {
    // Sends what is still queued, such as the last datagrams that SealedHost's destructor writes
    // for its peers.
    Flush();
    close(file);
}

int UdpSocket::Port() const {
    sockaddr_in own{};
    socklen_t size = sizeof own;
    getsockname(file, reinterpret_cast<sockaddr*>(&own), &size);
    return ntohs(own.sin_port);
}

bool UdpSocket::Receive() {
    // With nothing to read, the call returns -1, which becomes an empty batch.
    incoming.count = std::max(recvmmsg(file, incoming.headers.data(), incoming.headers.size(), 0, nullptr), 0);
    taken = 0;
    return incoming.count == incoming.slots.size();
}

std::optional<UdpSocket::Datagram> UdpSocket::Next() {
    if (taken == incoming.count) return {};
    const Batch::Slot& slot = incoming.slots[taken];
    const size_t size = incoming.headers[taken++].msg_len;
    return Datagram{{slot.address.sin_addr.s_addr, slot.address.sin_port}, ByteView(slot.bytes).first(size)};
}

void UdpSocket::Wait(double seconds, int otherFile, int anotherFile) const {
    pollfd files[] = {{file, POLLIN, 0}, {otherFile, POLLIN, 0}, {anotherFile, POLLIN, 0}};
    // Rounded up, so that 0.2 ms becomes 1 and the caller doesn't spin until the time has come. A
    // negative file is ignored by poll. The milliseconds must fit an int, which allows some two
    // million seconds.
    poll(files, std::size(files), int(std::ceil(std::max(seconds, 0.0) * 1000)));
}

void UdpSocket::Send(UdpAddress to, ByteView datagram) {
    assert(datagram.size() <= mostBytes);
    // There is always a free slot here, since the call that fills the last one flushes.
    Batch::Slot& slot = outgoing.slots[outgoing.count++];
    slot.address = ForSystem(to);
    slot.part.iov_len = datagram.size();
    std::ranges::copy(datagram, slot.bytes.begin());
    if (outgoing.count == outgoing.slots.size()) Flush();
}

// A datagram that the system refuses is lost, as it might be anywhere on its way. Those after it still go out.
void UdpSocket::Flush() {
    // If the third of five is refused, the calls return 2, -1 and 2: the -1 counts as 1 and skips
    // that datagram. This also guarantees that the loop ends.
    for (size_t done = 0; done < outgoing.count;) done += std::max(sendmmsg(file, &outgoing.headers[done], outgoing.count - done, 0), 1);
    outgoing.count = 0;
}
