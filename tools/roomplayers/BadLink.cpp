/*
 * Relays datagrams between clients and one server on a thread of its own. Take reads a socket,
 * draws loss and delay by chance and queues what remains; Run sends it when due. Each client gets
 * its own socket towards the server, so that the socket an answer arrives on tells whose it is.
 * While the thread runs, only it touches the queue and the maps, so they need no lock.
 */
#include "tools/roomplayers/BadLink.h"

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <stdexcept>

#include "engine/net/SteadySeconds.h"

static int OpenSocket() {
    return socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
}

BadLink::BadLink(const std::string& address, int port, Quality quality) : quality(quality), front(OpenSocket()) {
    server.sin_family = AF_INET;
    server.sin_port = htons(uint16_t(port));
    inet_pton(AF_INET, address.c_str(), &server.sin_addr);
    // Port 0 lets the system choose a free one, which Port() then asks for.
    sockaddr_in own{AF_INET, 0, {htonl(INADDR_LOOPBACK)}, {}};
    if (bind(front, reinterpret_cast<sockaddr*>(&own), sizeof own) != 0) throw std::runtime_error("no port is free");
    thread = std::thread(&BadLink::Run, this);
}

// The thread has to end before the sockets it polls are closed. Whatever still waits is dropped.
BadLink::~BadLink() {
    stopped = true;
    thread.join();
    close(front);
    for (auto& [file, client] : clientOf) close(file);
}

int BadLink::Port() const {
    sockaddr_in own{};
    socklen_t size = sizeof own;
    getsockname(front, reinterpret_cast<sockaddr*>(&own), &size);
    return ntohs(own.sin_port);
}

void BadLink::Run() {
    while (!stopped) {
        std::vector<pollfd> files{{front, POLLIN, 0}};
        for (auto& [file, client] : clientOf) files.push_back({file, POLLIN, 0});
        // The short wait lets queued datagrams leave about on time; the long one also limits how
        // long stopping takes.
        poll(files.data(), files.size(), waiting.empty() ? 20 : 1);  // milliseconds
        for (const pollfd& one : files)
            if (one.revents & POLLIN) Take(one.fd);

        for (const double now = SteadySeconds(); !waiting.empty() && waiting.top().due <= now; waiting.pop()) {
            const Datagram& next = waiting.top();
            const sockaddr_in& to = next.to.sin_port ? next.to : server;
            sendto(next.file, next.bytes.data(), next.bytes.size(), 0, reinterpret_cast<const sockaddr*>(&to), sizeof to);
        }
    }
}

void BadLink::Take(int file) {
    char bytes[2048];
    sockaddr_in from{};
    socklen_t size = sizeof from;
    for (ssize_t count; (count = recvfrom(file, bytes, sizeof bytes, 0, reinterpret_cast<sockaddr*>(&from), &size)) >= 0;) {
        const auto chance = [&] { return std::uniform_real_distribution<>()(random); };
        // With a delay of 0.04 and moreAtMost of 0.02, it is due 40 to 60 milliseconds from now.
        Datagram datagram{SteadySeconds() + quality.delay + quality.moreAtMost * chance(), front, {}, {bytes, bytes + count}};
        if (file == front)
            datagram.file = FileToServer(from);
        else
            datagram.to = clientOf[file];
        if (!cut && chance() >= quality.loss) waiting.push(std::move(datagram));
    }
}

int BadLink::FileToServer(const sockaddr_in& client) {
    // The 0 only holds the place until a new client's socket is opened. Run polls that socket from
    // its next round on.
    const auto [place, isNew] = toServer.try_emplace(client.sin_port, 0);
    if (isNew) clientOf[place->second = OpenSocket()] = client;
    return place->second;
}
