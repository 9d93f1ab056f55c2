#pragma once

#include <cmath>
#include <map>
#include <optional>

#include "engine/net/Bytes.h"

// Carries messages between two sides in datagrams that may be lost or reordered. It knows nothing of sockets, ciphers or clocks.
//
// Reliable messages form a stream, each prefixed with its length. The stream is cut into numbered pieces, which are repeated until the
// other side confirms them. The cost of a datagram hardly depends on its size, so each one carries everything there is to send:
//     uint16  the sender's clock, in milliseconds
//     uint16  the receiver's clock as last received, plus the time since then: its lag behind the receiver's real clock is the round trip
//     uint32  how many pieces have arrived without a gap
//     uint32  bit n: the piece n places after the first missing one has arrived as well
//     uint32, block  a piece's number and bytes; empty if there is no piece to send
//     blocks  unreliable messages
class Conversation {
public:
    static constexpr size_t mostInDatagram = 1250, mostUnreliable = 1200;  // bytes
    static constexpr double confirmWithin = 0.08;  // seconds that a confirmation waits for a datagram that is sent anyway

    struct Message {
        ByteView bytes;  // valid until the next Read
        bool reliable;
    };

    explicit Conversation(size_t mostToReceive) : mostToReceive(mostToReceive) {}  // largest reliable message accepted, in bytes

    void Send(ByteView message, bool reliable);
    double Due() const;                       // when the next datagram should go
    void Write(Bytes& datagram, double now);  // appends the next datagram
    size_t WaitingBytes() const { return outgoing.size(); }

    // Both throw BadBytes when the other side breaks the protocol.
    void Read(ByteView datagram, double now);
    std::optional<Message> Next();  // take them all before the next Read, and keep the datagram alive until then

private:
    struct Piece {
        size_t size;
        double sentAt = 0, repeatAt = 0;  // repeatAt is INFINITY once the piece is confirmed
        int tries = 0;
        bool isCopied = false;  // went once more since `sentAt`, in a datagram that had room
        bool IsConfirmed() const { return repeatAt == INFINITY; }
    };
    static constexpr size_t window = 32;     // most pieces in flight: a confirmation has one bit for each
    static constexpr int mostRepeats = 100;  // repeats of all pieces together while nothing is confirmed

    bool HasNewPiece() const { return cutBytes < outgoing.size() && pieces.size() < window; }
    size_t RepeatablePieces() const;  // counted from the first: all of them, or only one when no repeats are left
    void WritePiece(ByteWriter& to, double now);
    bool Confirm(uint32_t count, uint32_t further);
    void MeasureRoundTrip(double seconds);
    double LongestRoundTrip() const;  // to be expected, with a margin
    void TakePiece(uint32_t number, ByteView bytes, double now);

    // Sending.
    Bytes outgoing;                         // the stream, starting at the first unconfirmed piece
    std::vector<Piece> pieces;              // the part of it that has been sent
    size_t cutBytes = 0;                    // their total size
    int mayRepeat = mostRepeats;            // repeats that are left
    uint32_t firstNumber = 0;               // the number of pieces[0]
    Bytes unreliable;                       // messages that wait to be sent, as blocks
    double roundTrip = 0.3, variation = 0;  // seconds
    bool isMeasured = false;

    // Receiving.
    size_t mostToReceive;
    Bytes incoming;  // the stream as received, up to the first gap
    size_t takenBytes = 0;
    uint32_t piecesHeard = 0;
    std::map<uint32_t, Bytes> early;  // pieces that arrived after a gap, by number
    ByteReader unreliableHeard{{}};
    double confirmBy = INFINITY;
    uint16_t clocksApart = 0;  // milliseconds by which the other side's clock was ahead of ours when its last datagram arrived
};
