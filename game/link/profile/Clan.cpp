#include "game/link/profile/Clan.h"

#include "game/foundation/tools/Format.h"
#include "game/link/requests/JsonPrefs.h"

Tanks::Models::Clan Tanks::Models::Clan::Create(const JsonPrefs& prefs) {
    Clan clan;
    prefs.Read("id", clan.id);
    prefs.Read("name", clan.name);
    prefs.Read("slogan", clan.slogan);
    prefs.Read("place", clan.place);
    prefs.Read("score", clan.score);
    prefs.Read("membersCount", clan.membersCount);
    prefs.Read("image", clan.image);
    return clan;
}

std::string Tanks::Models::Clan::ToString() const {
    return Format("[Clan: Id={0}, Name={1}, Slogan={2}, Image={3}, Place={4}, Score={5}, MembersCount={6}]", id, name, slogan, image, place,
                  score, membersCount);
}
