#include "engine/net/Conversation.h"

#include <algorithm>
#include <bit>
#include <cassert>
#include <utility>

namespace {
constexpr size_t headSize = 18, lengthOfBlock = 2, lengthOfMessage = 4;  // bytes; the header ends with the piece's length
constexpr size_t mostInPiece = Conversation::mostInDatagram - headSize;
static_assert(headSize + lengthOfBlock + Conversation::mostUnreliable <= Conversation::mostInDatagram);

constexpr double leastMargin = 0.03;     // seconds added to the round trip at least: the other side may be a frame or two late
constexpr int mostPatience = 4;          // the longest wait is this many times the first, so that a recovered network is used soon
constexpr int repeatsForNews = 3;        // repeats gained by each confirmed piece, to make up soon for a long loss
constexpr size_t mostSpare = 64 * 1024;  // bytes of unused memory that may be kept

uint16_t Milliseconds(double seconds) {
    return uint16_t(int64_t(seconds * 1000));
}

void DropFront(Bytes& bytes, size_t count) {
    bytes.erase(bytes.begin(), bytes.begin() + ptrdiff_t(count));
}
}

// ---- Sending

void Conversation::Send(ByteView message, bool reliable) {
    assert(reliable || message.size() <= mostUnreliable);
    if (!reliable) return ByteWriter(unreliable).Block(message);
    ByteWriter to(outgoing);
    to.UInt32(uint32_t(message.size()));
    to.Raw(message);
}

double Conversation::Due() const {
    if (!unreliable.empty() || HasNewPiece()) return -INFINITY;
    double due = confirmBy;
    for (size_t i = 0; i < RepeatablePieces(); ++i) due = std::min(due, pieces[i].repeatAt);
    return due;
}

void Conversation::Write(Bytes& datagram, double now) {
    const size_t end = datagram.size() + mostInDatagram;
    ByteWriter to(datagram);

    // 1. The clocks, and what has arrived.
    to.UInt16(Milliseconds(now));
    to.UInt16(Milliseconds(now) + clocksApart);
    uint32_t further = 0;
    for (const auto& [number, bytes] : early) further |= 1u << (number - piecesHeard);
    to.UInt32(piecesHeard);
    to.UInt32(further);
    confirmBy = INFINITY;

    // 2. A piece, and as many unreliable messages as fit beside it. A copy of the reader peeks at the next message's length.
    WritePiece(to, now);
    ByteReader waiting(unreliable);
    while (!waiting.AtEnd() && datagram.size() + lengthOfBlock + ByteReader(waiting).UInt16() <= end) to.Block(waiting.Block());
    DropFront(unreliable, unreliable.size() - waiting.Rest().size());
}

void Conversation::WritePiece(ByteWriter& to, double now) {
    // 1. Take the oldest piece that seems lost, otherwise a new one. If there is neither, a small piece goes a second time, because the
    // datagram has room for it. Otherwise each loss would hold up all reliable messages for more than a round trip.
    size_t index = 0;
    while (index < RepeatablePieces() && pieces[index].repeatAt > now) ++index;
    bool isCopy = false;
    if (index < RepeatablePieces()) {
        mayRepeat = std::max(mayRepeat - 1, 0);
    } else if (HasNewPiece()) {
        index = pieces.size();
        pieces.push_back({std::min(outgoing.size() - cutBytes, mostInPiece)});
        cutBytes += pieces.back().size;
    } else {
        const auto fits = [&](const Piece& piece) {
            return !piece.IsConfirmed() && !piece.isCopied && piece.size + unreliable.size() < mostInPiece;
        };
        index = size_t(std::ranges::find_if(pieces, fits) - pieces.begin());
        isCopy = true;
    }
    to.UInt32(firstNumber + uint32_t(index));
    if (index == pieces.size()) return to.Block({});
    size_t offset = 0;
    for (size_t i = 0; i < index; ++i) offset += pieces[i].size;
    Piece& piece = pieces[index];
    to.Block(ByteView(outgoing).subspan(offset, piece.size));
    piece.isCopied = isCopy;
    if (isCopy) return;

    // 2. Each repeat waits longer, so that a congested link can recover.
    piece.tries = std::min(piece.tries + 1, mostPatience);
    piece.sentAt = now;
    piece.repeatAt = now + (LongestRoundTrip() + confirmWithin) * piece.tries;
}

// When no repeats are left, only the oldest piece is sent again. That is enough to find out when the other side receives again.
size_t Conversation::RepeatablePieces() const {
    return mayRepeat > 0 ? pieces.size() : std::min<size_t>(pieces.size(), 1);
}

// Returns whether more pieces have arrived without a gap.
bool Conversation::Confirm(uint32_t count, uint32_t further) {
    if (count < firstNumber) return false;  // a newer datagram overtook it
    const size_t whole = count - firstNumber;
    if (whole + std::bit_width(further) > pieces.size()) throw BadBytes("confirmed what was never sent");

    // 1. The pieces before the gap are done.
    size_t bytes = 0;
    int news = 0;
    for (size_t i = 0; i < whole; ++i) {
        bytes += pieces[i].size;
        news += !pieces[i].IsConfirmed();
    }
    pieces.erase(pieces.begin(), pieces.begin() + ptrdiff_t(whole));
    DropFront(outgoing, bytes);
    if (outgoing.capacity() > mostSpare && outgoing.size() < outgoing.capacity() / 4) outgoing.shrink_to_fit();
    cutBytes -= bytes;
    firstNumber = count;

    // 2. The other side reports a gap at once. So a missing piece is repeated sooner, without the time that confirmations may wait.
    for (size_t i = 0; further != 0; ++i, further >>= 1) {
        Piece& piece = pieces[i];
        if (further & 1) {
            news += !piece.IsConfirmed();
            piece.repeatAt = INFINITY;
        } else if (!piece.IsConfirmed() && mayRepeat > 0) {
            piece.repeatAt = std::min(piece.repeatAt, piece.sentAt + LongestRoundTrip() * piece.tries);
        }
    }
    mayRepeat = std::min(mayRepeat + news * repeatsForNews, mostRepeats);
    return whole > 0;
}

// Smoothed as TCP does it (RFC 6298).
void Conversation::MeasureRoundTrip(double seconds) {
    if (!std::exchange(isMeasured, true)) {
        roundTrip = seconds;
        variation = seconds / 4;
    }
    variation += (std::abs(seconds - roundTrip) - variation) / 4;
    roundTrip += (seconds - roundTrip) / 8;
}

double Conversation::LongestRoundTrip() const {
    return roundTrip + std::max(4 * variation, leastMargin);
}

// ---- Receiving

void Conversation::Read(ByteView datagram, double now) {
    ByteReader from(datagram);
    const uint16_t theirClock = from.UInt16(), ourClock = from.UInt16();
    const uint32_t count = from.UInt32();
    clocksApart = theirClock - Milliseconds(now);

    // The other side has certainly received our clock once it confirms something. Rounding can put that time a millisecond ahead of now.
    const auto lag = int16_t(Milliseconds(now) - ourClock);
    if (Confirm(count, from.UInt32())) MeasureRoundTrip(std::max<int>(lag, 0) / 1000.0);

    DropFront(incoming, std::exchange(takenBytes, 0));
    const uint32_t number = from.UInt32();
    if (const ByteView bytes = from.Block(); !bytes.empty()) TakePiece(number, bytes, now);
    unreliableHeard = from;
}

void Conversation::TakePiece(uint32_t number, ByteView bytes, double now) {
    // 1. After a loss, and within a long message, the other side is waiting for the confirmation, so it goes at once.
    const bool isUrgent = number > piecesHeard || !early.empty() || bytes.size() == mostInPiece;
    confirmBy = std::min(confirmBy, isUrgent ? now : now + confirmWithin);
    if (number < piecesHeard) return;
    if (number - piecesHeard >= window) throw BadBytes("a piece comes too early");
    if (number > piecesHeard) {
        early.try_emplace(number, bytes.begin(), bytes.end());
        return;
    }

    // 2. The piece may close a gap.
    ByteWriter to(incoming);
    to.Raw(bytes);
    while (const auto next = early.extract(++piecesHeard)) to.Raw(next.mapped());
}

std::optional<Conversation::Message> Conversation::Next() {
    ByteReader stream(ByteView(incoming).subspan(takenBytes));
    if (stream.Rest().size() >= lengthOfMessage) {
        const size_t size = stream.UInt32();
        if (size > mostToReceive) throw BadBytes("a message is too long");
        if (stream.Rest().size() >= size) {
            takenBytes += lengthOfMessage + size;
            return Message{stream.Take(size), true};
        }
    }
    if (unreliableHeard.AtEnd()) return {};
    const ByteView message = unreliableHeard.Block();
    if (message.size() > mostUnreliable) throw BadBytes("a message is too long");
    return Message{message, false};
}
