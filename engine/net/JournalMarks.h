#pragma once

#include <sys/stat.h>
#include <unistd.h>

#include <cstdlib>
#include <string>

// Whether the system's journal reads this program's log. JOURNAL_STREAM alone doesn't tell, because a desktop's terminals inherit it.
inline bool LogsToJournal() {
    struct stat log{};
    const char* journal = std::getenv("JOURNAL_STREAM");
    return journal && fstat(STDERR_FILENO, &log) == 0 && journal == std::to_string(log.st_dev) + ":" + std::to_string(log.st_ino);
}

// Server log lines that begin with one of these are found by `journalctl -p err` or `-p warning`. In other logs the marks are empty.
inline const char* const errorMark = LogsToJournal() ? "<3>" : "";
inline const char* const warningMark = LogsToJournal() ? "<4>" : "";
