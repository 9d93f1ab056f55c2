#pragma once

#include <string>

// Lets people on the same machine ask a running server for its rooms and players: `roomserver --list --port N`.
// Only the user who started the server gets an answer, and root.
class ListingSocket {
public:
    explicit ListingSocket(int port);  // the room server's own
    ~ListingSocket();
    ListingSocket(const ListingSocket&) = delete;

    int File() const { return file; }
    bool Asked() const;  // waits for nothing
    void Answer(std::string text) const;

    enum class Result { Printed, NoServer, Refused };
    static Result Print(int port);  // the asking side

private:
    int file;
};
