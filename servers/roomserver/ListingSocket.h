#pragma once

#include <string>

// Lets people on the same machine ask a running server for its rooms and players: `roomserver --list --port N`. Only root and the user who
// started the server get an answer.
class ListingSocket {
public:
    explicit ListingSocket(int port);  // the room server's port
    ~ListingSocket();
    ListingSocket(const ListingSocket&) = delete;

    int File() const { return file; }
    bool Asked() const;  // never blocks
    void Answer(std::string text) const;

    enum class Result { Printed, NoServer, Refused };
    static Result Print(int port);  // asks a server, and prints its answer

private:
    int file;
};
