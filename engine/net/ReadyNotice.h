#pragma once

#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <cstddef>
#include <cstdlib>
#include <cstring>

// Tells systemd that this service has started, if its unit says that it does (Type=notify).
inline void NotifyReady() {
    const char* socketPath = std::getenv("NOTIFY_SOCKET");
    sockaddr_un address{.sun_family = AF_UNIX};
    if (!socketPath || std::strlen(socketPath) >= sizeof address.sun_path) return;
    std::strcpy(address.sun_path, socketPath);
    if (*socketPath == '@') address.sun_path[0] = '\0';  // the name is abstract, not a file's
    const int sender = socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    const auto size = static_cast<socklen_t>(offsetof(sockaddr_un, sun_path) + std::strlen(socketPath));
    sendto(sender, "READY=1", 7, MSG_NOSIGNAL, reinterpret_cast<const sockaddr*>(&address), size);
    close(sender);
}
