#pragma once

#include <sys/stat.h>
#include <unistd.h>

#include <cstdlib>
#include <string>

// Whether the system's journal reads what this program logs. JOURNAL_STREAM alone doesn't tell: a desktop's terminals inherit it, too.
inline bool LogsToJournal() {
    struct stat log{};
    const char* journal = std::getenv("JOURNAL_STREAM");
    return journal && fstat(STDERR_FILENO, &log) == 0 && journal == std::to_string(log.st_dev) + ":" + std::to_string(log.st_ino);
}

// A server's line that begins with one of these is found by `journalctl -p err` or `-p warning`. Other logs are spared them.
inline const char* const errorMark = LogsToJournal() ? "<3>" : "";
inline const char* const warningMark = LogsToJournal() ? "<4>" : "";
