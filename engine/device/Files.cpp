#include "engine/device/Files.h"

#include "engine/device/Log.h"

#include <fcntl.h>
#include <unistd.h>

#include <cassert>
#include <cerrno>
#include <cstdio>
#include <cstring>
#include <fstream>
#include <iterator>

namespace Files {
std::optional<std::string> Read(const std::filesystem::path& file) try {
    std::ifstream in(file, std::ios::binary);
    if (!in) return {};
    return std::string(std::istreambuf_iterator<char>(in), {});
} catch (const std::ios_base::failure&) {  // a bad block, or a folder
    return {};
}

std::string Write(const std::filesystem::path& file, std::string_view bytes) {
    assert(file.has_filename());
    std::error_code ignored;  // if the folder can't be created, open() fails below
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path(), ignored);

    // 1. Write everything to a new file beside the old one, and flush it to the disk.
    const std::string temporary = file.string() + ".new";
    const int handle = open(temporary.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (handle < 0) return temporary + ": " + std::strerror(errno);
    int failure = 0;
    for (size_t done = 0; done < bytes.size() && !failure;) {
        const ssize_t count = write(handle, bytes.data() + done, bytes.size() - done);
        if (count >= 0)
            done += size_t(count);
        else if (errno != EINTR)
            failure = errno;
    }
    if (!failure && fsync(handle) != 0) failure = errno;
    if (close(handle) != 0 && !failure) failure = errno;

    // 2. Replace the old file only if the new one is complete.
    if (!failure && std::rename(temporary.c_str(), file.c_str()) != 0) failure = errno;
    if (!failure) return {};
    unlink(temporary.c_str());
    return file.string() + ": " + std::strerror(failure);
}

void SetAside(const std::filesystem::path& file, std::string_view why) {
    const std::string aside = file.string() + ".damaged";
    std::error_code failure;
    std::filesystem::rename(file, aside, failure);
    Log::Error(file.string() + ": " + std::string(why) + (failure ? "" : "; kept as " + aside));
}
}
