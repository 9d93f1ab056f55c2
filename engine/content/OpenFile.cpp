#include "engine/content/OpenFile.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>

#include "engine/content/ContentError.h"

OpenFile::OpenFile(const std::filesystem::path& path) : path(path), descriptor(open(path.c_str(), O_RDONLY | O_CLOEXEC)) {
    if (descriptor < 0) throw ContentError(path.string() + ": " + std::strerror(errno));
    struct stat facts = {};
    fstat(descriptor, &facts);
    length = S_ISREG(facts.st_mode) ? uint64_t(facts.st_size) : 0;  // a folder can be opened too, but holds no bytes
}

OpenFile::~OpenFile() {
    close(descriptor);
}

std::string OpenFile::Read(uint64_t offset, uint64_t count) const {
    if (offset > length || count > length - offset) throw ContentError(path.string() + ": is cut off");
    std::string bytes(count, '\0');
    for (uint64_t done = 0; done < count;) {
        const ssize_t got = pread(descriptor, bytes.data() + done, count - done, static_cast<off_t>(offset + done));
        if (got < 0 && errno == EINTR) continue;
        if (got <= 0) throw ContentError(path.string() + ": " + (got < 0 ? std::strerror(errno) : "is cut off"));
        done += uint64_t(got);
    }
    return bytes;
}
