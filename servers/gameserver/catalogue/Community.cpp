#include "servers/gameserver/catalogue/Community.h"

Community Community::Read(const Section& file, Json& options) {
    // After a key come the lowest and the highest value allowed, and then the default.
    Community community;
    Section chat = file.Part("chat");
    Json& sent = options["Chat"];
    sent["minAccessLevel"] = community.levelToChat = chat.Int("levelToWrite", 1, 50);
    sent["minComplainLevel"] = community.levelToComplain = chat.Int("levelToComplain", 1, 50);
    sent["isComplaintsEnabled"] = community.complaints = chat.Flag("complaints", true);
    sent["moderatorAvailableBanTime"] = community.banSeconds = chat.Int("banSeconds", 1, 100000000);
    community.secondsAMessage = chat.Number("secondsAMessage", 0, 3600);
    community.messagesInARow = chat.Int("messagesInARow", 1, 1000);
    chat.NothingElse();

    options["ClanSettings"]["maxMembers"] = community.mostClanMembers = file.Int("mostClanMembers", 1, 100);
    community.mostFriends = file.Int("mostFriends", 1, 500);
    options["HangarController"]["hideScoresTillLevel"] = file.Int("hideScoresTillLevel", 0, 50, 15);
    file.NothingElse();
    return community;
}
