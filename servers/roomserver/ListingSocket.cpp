/*
 * Answers local questions over a Unix stream socket whose name derives from the port, so both
 * sides need to know only that number. Asked reports a pending connection; Answer accepts it,
 * checks the asker's user and hands the descriptor to a detached thread, which writes the text and
 * closes it. Print is the asking side, and reads until that close.
 */
#include "servers/roomserver/ListingSocket.h"

#include <poll.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <algorithm>
#include <cstddef>
#include <cstdio>
#include <stdexcept>
#include <thread>

// An address without a file: it vanishes with the server.
static std::pair<sockaddr_un, socklen_t> AddressOf(int port) {
    sockaddr_un address{};
    address.sun_family = AF_UNIX;
    const std::string name = "roomserver." + std::to_string(port);
    // The first byte stays zero, which puts the name in Linux's abstract namespace.
    std::copy(name.begin(), name.end(), address.sun_path + 1);
    // The length must be exact, since further zeros would count as part of the name: port 5055
    // gives 2 + 1 + 15 = 18.
    return {address, static_cast<socklen_t>(offsetof(sockaddr_un, sun_path) + 1 + name.size())};
}

ListingSocket::ListingSocket(int port) : file(socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0)) {
    const auto [address, size] = AddressOf(port);
    if (file < 0 || bind(file, reinterpret_cast<const sockaddr*>(&address), size) != 0 || listen(file, 4) != 0)
        throw std::runtime_error("can't listen for questions about port " + std::to_string(port));
}

ListingSocket::~ListingSocket() {
    close(file);
}

bool ListingSocket::Asked() const {
    pollfd question{file, POLLIN, 0};
    return poll(&question, 1, 0) > 0;
}

void ListingSocket::Answer(std::string text) const {
    // The listening socket doesn't block, so this fails at once if nobody is waiting. The accepted
    // one does block, as the send timeout below requires.
    const int asker = accept4(file, nullptr, nullptr, SOCK_CLOEXEC);
    ucred who{};
    socklen_t size = sizeof who;
    if (asker < 0) return;
    if (getsockopt(asker, SOL_SOCKET, SO_PEERCRED, &who, &size) != 0 || (who.uid != getuid() && who.uid != 0)) {
        close(asker);
        return;
    }
    // This has its own thread and a time limit, so that a slow reader can't hold up the battles.
    std::thread([asker, text = std::move(text)] {
        const timeval patience{2, 0};
        setsockopt(asker, SOL_SOCKET, SO_SNDTIMEO, &patience, sizeof patience);
        for (size_t sent = 0; sent < text.size();) {
            // May take only part of the text. Without MSG_NOSIGNAL, an asker that hangs up early
            // would end the whole server by SIGPIPE.
            const ssize_t count = send(asker, text.data() + sent, text.size() - sent, MSG_NOSIGNAL);
            if (count <= 0) break;
            sent += size_t(count);
        }
        close(asker);
    }).detach();
}

// A refused user gets no text at all, whereas a list is never empty.
ListingSocket::Result ListingSocket::Print(int port) {
    const int question = socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const auto [address, size] = AddressOf(port);
    const bool found = connect(question, reinterpret_cast<const sockaddr*>(&address), size) == 0;
    size_t printed = 0;
    char text[4096];
    for (ssize_t count; found && (count = read(question, text, sizeof text)) > 0;) printed += std::fwrite(text, 1, size_t(count), stdout);
    close(question);
    return !found ? Result::NoServer : printed == 0 ? Result::Refused : Result::Printed;
}
