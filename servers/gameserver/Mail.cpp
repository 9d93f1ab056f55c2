#include "servers/gameserver/Mail.h"

#include <algorithm>
#include <cstdio>

#include "servers/gameserver/Files.h"
#include "servers/gameserver/Secrets.h"

// Headers are ASCII only. Other texts are encoded in pieces of up to 75 characters (RFC 2047), and no piece may end within a letter.
static std::string InHeader(const std::string& text) {
    constexpr size_t longest = 54;  // the 75, less the frame of a piece and "Subject: "
    if (std::ranges::all_of(text, [](unsigned char c) { return c < 0x80; })) return text;
    std::string encoded = "=?UTF-8?Q?";
    for (size_t i = 0, size = 0; i < text.size();) {
        size_t end = i + 1;
        while (end < text.size() && (text[end] & 0xC0) == 0x80) end++;
        if (size + (end - i) * 3 > longest) {
            encoded += "?=\n =?UTF-8?Q?";
            size = 0;
        }
        for (; i < end; i++, size += 3) {
            char byte[4];
            std::snprintf(byte, sizeof byte, "=%02X", static_cast<unsigned char>(text[i]));
            encoded += byte;
        }
    }
    return encoded + "?=";
}

void LeaveMail(const Settings& settings, const std::string& to, const std::string& subject, const std::string& text) {
    std::filesystem::path folder = settings.dataFolder / "mail";
    std::filesystem::create_directories(folder);
    WriteSecretFile(folder / (RandomSecret(8) + ".txt"), "To: " + to + "\nSubject: " + InHeader(subject) +
                                                             "\nMIME-Version: 1.0\nContent-Type: text/plain; charset=utf-8"
                                                             "\nContent-Transfer-Encoding: 8bit\n\n" +
                                                             text);
}
