#include "servers/gameserver/Mail.h"

#include "servers/gameserver/Files.h"
#include "servers/gameserver/Signing.h"

void SendMail(const Settings& settings, const std::string& to, const std::string& subject, const std::string& text) {
    std::filesystem::path folder = settings.dataFolder / "mail";
    std::filesystem::create_directories(folder);
    WriteSecretFile(folder / (RandomSecret(8) + ".txt"),
                    "To: " + to + "\nSubject: " + subject + "\nContent-Type: text/plain; charset=utf-8\n\n" + text);
}
