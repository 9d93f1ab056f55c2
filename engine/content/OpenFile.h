#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

// A file open for reading at any offset, by any thread. Readers keep the old content if another file is renamed to its path.
class OpenFile {
public:
    explicit OpenFile(const std::filesystem::path& path);  // throws ContentError
    ~OpenFile();
    OpenFile(const OpenFile&) = delete;

    const std::filesystem::path& Path() const { return path; }
    uint64_t Length() const { return length; }
    std::string Read(uint64_t offset, uint64_t count) const;  // throws ContentError unless the file holds all of it

private:
    std::filesystem::path path;
    int descriptor = -1;
    uint64_t length = 0;
};
