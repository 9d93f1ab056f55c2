#pragma once

// VK's permissions.
namespace Vkontakte::Scope {
inline constexpr const char *NOTIFY = "notify", *FRIENDS = "friends", *PHOTOS = "photos", *AUDIO = "audio", *VIDEO = "video",
                            *DOCS = "docs", *NOTES = "notes", *PAGES = "pages", *STATUS = "status", *WALL = "wall", *GROUPS = "groups",
                            *MESSAGES = "messages", *NOTIFICATIONS = "notifications", *STATS = "stats", *ADS = "ads", *OFFLINE = "offline",
                            *NOHTTPS = "nohttps", *DIRECT = "direct";
}
