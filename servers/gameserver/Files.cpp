#include "servers/gameserver/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <fstream>
#include <iterator>
#include <stdexcept>
#include <system_error>

std::string ReadFile(const std::filesystem::path& path) {
    std::ifstream stream(path, std::ios::binary);
    std::string text(std::istreambuf_iterator<char>(stream), {});
    if (!stream.is_open() || stream.bad()) throw std::runtime_error(path.string() + ": can't be read");
    return text;
}

// The file is never closed, because that would end the lock. If it can't be created or locked at all, the server runs without.
void ClaimFile(const std::filesystem::path& path) {
    const int file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK)
        throw std::runtime_error(path.string() + " is in use by another server");
}

void WriteSecretFile(const std::filesystem::path& path, const std::string& text) {
    std::filesystem::path fresh = path;
    fresh += ".new";
    int file = open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
    if (file >= 0) errno = ENOSPC;  // the reason if only a part is written
    bool written = file >= 0 && write(file, text.data(), text.size()) == ssize_t(text.size()) && fsync(file) == 0;
    int error = errno;
    if (file >= 0) close(file);
    if (!written) throw std::system_error(error, std::generic_category(), fresh.string());
    std::filesystem::rename(fresh, path);
}
