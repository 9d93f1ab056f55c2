#pragma once

#include <cmath>
#include <map>
#include <optional>

#include "engine/net/Bytes.h"

// Carries messages between two sides in datagrams that may be lost or overtake each other. It knows no socket, cipher or clock.
//
// Reliable messages form a stream, each with its length first. The stream is cut into numbered pieces, which are repeated until the other
// side confirms them. What a datagram costs hardly depends on its size, so each takes along all that there is to say:
//     uint16  the sender's clock, in milliseconds
//     uint16  the receiver's clock as it last came, plus the time since: by what this lags behind his clock, he knows the round trip
//     uint32  so many pieces have come without a gap
//     uint32  bit n: the piece n places after the first missing one has come as well
//     uint32, block  a piece's number and bytes; no bytes: no piece
//     blocks  unreliable messages
class Conversation {
public:
    static constexpr size_t mostInDatagram = 1250, mostUnreliable = 1200;  // bytes
    static constexpr double confirmWithin = 0.08;  // seconds that a confirmation waits for a datagram that goes anyway

    struct Message {
        ByteView bytes;  // until the next Read
        bool reliable;
    };

    explicit Conversation(size_t mostToReceive) : mostToReceive(mostToReceive) {}  // bytes of a reliable message

    void Send(ByteView message, bool reliable);
    double Due() const;                       // when the next datagram should go
    void Write(Bytes& datagram, double now);  // appends it
    size_t WaitingBytes() const { return outgoing.size(); }

    // Both throw BadBytes when the other side breaks the rules.
    void Read(ByteView datagram, double now);
    std::optional<Message> Next();  // take them all before the next Read; until then the datagram must last

private:
    struct Piece {
        size_t size;
        double sentAt = 0, repeatAt = 0;  // repeatAt: INFINITY once it is confirmed
        int tries = 0;
        bool IsConfirmed() const { return repeatAt == INFINITY; }
    };
    static constexpr size_t window = 32;     // pieces on their way at most: a confirmation has a bit for each
    static constexpr int mostRepeats = 100;  // of all pieces together, while nothing is confirmed

    bool HasNewPiece() const { return cutBytes < outgoing.size() && pieces.size() < window; }
    size_t RepeatablePieces() const;  // from the first one on: all, or one while the other side confirms nothing
    void WritePiece(ByteWriter& to, double now);
    bool Confirm(uint32_t count, uint32_t further);
    void MeasureRoundTrip(double seconds);
    double LongestRoundTrip() const;  // that is still usual
    void TakePiece(uint32_t number, ByteView bytes, double now);

    // Sending.
    Bytes outgoing;                         // the stream, from its first piece that is not confirmed
    std::vector<Piece> pieces;              // of its beginning: those that have been sent
    size_t cutBytes = 0;                    // their sizes together
    int mayRepeat = mostRepeats;            // how many repeats are left
    uint32_t firstNumber = 0;               // of the first of these pieces
    Bytes unreliable;                       // as blocks
    double roundTrip = 0.3, variation = 0;  // seconds
    bool isMeasured = false;

    // Receiving.
    size_t mostToReceive;
    Bytes incoming;  // the stream
    size_t takenBytes = 0;
    uint32_t piecesHeard = 0;
    std::map<uint32_t, Bytes> early;  // pieces after a gap, by number
    ByteReader unreliableHeard{{}};
    double confirmBy = INFINITY;
    uint16_t clocksApart = 0;  // milliseconds; their clock less ours, when their last datagram came
};
