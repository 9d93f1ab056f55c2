#include "engine/net/Conversation.h"
#include "engine/net/Handshake.h"
#include "tests/fuzz/Fuzzing.h"
#include "tests/net/ServerFixture.h"

namespace {
// An input is a few messages with this between them.
constexpr std::string_view gap = "\xFF|\xFF";

std::vector<std::string> InPairs(const std::vector<Bytes>& messages) {
    std::vector<std::string> pairs;
    for (size_t i = 0; i < messages.size(); ++i) {
        const Bytes &first = messages[i], &second = messages[(i + 1) % messages.size()];
        pairs.push_back(std::string(first.begin(), first.end()).append(gap).append(second.begin(), second.end()));
    }
    return pairs;
}

// Each message has memory of its own, so that the sanitizer notices reads beyond its end.
std::vector<Bytes> Messages(std::string_view input) {
    std::vector<Bytes> messages;
    for (size_t begin = 0, end; begin <= input.size(); begin = end + gap.size()) {
        end = std::min(input.find(gap, begin), input.size());
        messages.emplace_back(input.begin() + begin, input.begin() + end);
    }
    return messages;
}

// The room server gets the messages from a master, a guest, a player in the lobby or a stranger. Then a newcomer gets what the
// room has kept.
void HearAsServer(const std::string& input) {
    enum { master, guest, inLobby, stranger, newcomer };
    const int speaker = int(input.size() % newcomer);  // any of the first four, by the input's length
    ServerWithoutNetwork net;
    const std::string room = net.Create(master);
    net.Join(guest, room);
    if (speaker == inLobby) net.Enter(inLobby);
    if (speaker == stranger) net.server.Opened(stranger, /*host=*/0);
    for (const Bytes& message : Messages(input)) net.Say(speaker, message);
    net.server.Tick(net.now += 1);
    net.server.Closed(speaker);
    net.Join(newcomer, room);
    if (net.dropped.contains(speaker == guest ? master : guest)) throw std::logic_error("another player was thrown out");
}

Reader RoomRequests() {
    std::vector<Bytes> good = GoodRequests("a room");
    good.push_back(Greeting("a token of a stranger"));
    return {InPairs(good), HearAsServer};
}

// A client gets the messages while it joins a room, or in the room.
Reader RoomMessages() {
    const std::vector<Bytes> good = GoodMessages();
    const Bytes joined = *std::ranges::find(good, uint8_t(ToClient::Joined), [](const Bytes& message) { return message[0]; });
    return {InPairs(good), [joined](const std::string& input) {
                ReaderOfAll reader;
                RealtimeClient client;
                client.log = [](const std::string&) {};
                client.ownThread = false;  // so it only writes down what it would send
                client.regions = {RegionServer{}};
                client.AddListener(&reader);
                client.SetViewListener(&reader);
                client.Connect("");
                client.Receive(Bytes{uint8_t(ToClient::Welcome)}, /*reliable=*/true);
                client.Receive(Bytes{uint8_t(ToClient::Rooms), 1, 1, 0, 0}, /*reliable=*/true);  // the whole list, of no rooms
                client.JoinRoom("a room");
                if (input.size() % 4 != 0) client.Receive(joined, /*reliable=*/true);
                for (const Bytes& message : Messages(input))
                    client.Receive(message, /*reliable=*/message.empty() || message[0] != uint8_t(ToClient::States));
            }};
}

// A conversation with pieces on their way, the last of them short.
Conversation Talkative() {
    Conversation conversation(RoomLimits::fromClient);
    for (const size_t size : {0, 20, 3000, 7}) conversation.Send(Bytes(size), /*reliable=*/true);
    conversation.Send(Bytes(10), /*reliable=*/false);
    return conversation;
}

std::vector<Bytes> DueDatagrams(Conversation& conversation, double now) {
    std::vector<Bytes> datagrams;
    while (conversation.Due() <= now) conversation.Write(datagrams.emplace_back(), now);
    return datagrams;
}

// Anybody can knock, and whoever is admitted can seal anything, so the conversation gets the input as it is.
void HearDatagrams(const std::string& input) {
    static const Doorman doorman(CryptoKey{1});
    static Caller caller(doorman.PublicKey());
    Conversation conversation = Talkative();
    double now = 1;
    for (const Bytes& datagram : Messages(input)) try {
            doorman.Hear(datagram, /*from=*/{}, now);
            caller.TakeTicket(datagram);
            caller.TakeAdmission(datagram);
            for (const Bytes& answer : DueDatagrams(conversation, now += 0.25))
                if (answer.size() > Conversation::mostInDatagram) throw std::logic_error("a datagram is too long");
            conversation.Read(datagram, now);
            while (const auto message = conversation.Next()) conversation.Send(message->bytes, message->reliable);
        } catch (const BadBytes&) {
            return;  // the connection would end here
        }
}

// The datagrams of a conversation in which the first one arrives last.
Reader RoomDatagrams() {
    Conversation one = Talkative(), other = Talkative();
    std::vector<Bytes> good = DueDatagrams(one, 1);
    for (const Bytes& datagram : std::vector(good.rbegin(), good.rend())) {
        other.Read(datagram, 1);
        std::ranges::move(DueDatagrams(other, 1), std::back_inserter(good));
    }
    good.push_back(Bytes(1 + 32 + 32, uint8_t(DatagramKind::Knock)));  // its kind, a key and a ticket
    return {InPairs(good), HearDatagrams};
}
}

const std::map<std::string, Reader (*)()> readers = {
    {"room-requests", RoomRequests}, {"room-messages", RoomMessages}, {"room-datagrams", RoomDatagrams}};
