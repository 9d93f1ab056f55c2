#include "engine/web/DownloadHandlerFile.h"

#include <unistd.h>

#include <algorithm>
#include <cassert>
#include <cerrno>
#include <utility>

#include "engine/base/MainThread.h"
#include "engine/device/Device.h"

namespace fs = std::filesystem;

// In the data folder, because a file can be moved atomically only within its file system.
static fs::path NewFileName() {
    assert(IsMainThread());
    static int made = 0;
    const fs::path folder = Device::DataFolder() / "downloads";
    if (made == 0) fs::remove_all(folder);  // left by a program that was killed
    return folder / std::to_string(++made);
}

DownloadHandlerFile::DownloadHandlerFile() : DownloadHandlerFile(NewFileName(), /*keepsPart=*/false) {}

DownloadHandlerFile::DownloadHandlerFile(fs::path part) : DownloadHandlerFile(std::move(part), /*keepsPart=*/true) {}

DownloadHandlerFile::DownloadHandlerFile(fs::path file, bool keepsPart) : path(std::move(file)), keepsPart(keepsPart) {
    fs::create_directories(path.parent_path());
    m_file = std::fopen(path.c_str(), "abe");  // appends; child programs don't inherit it
    if (!m_file) throw fs::filesystem_error("can't write", path, {errno, std::generic_category()});
    m_progress = static_cast<long long>(fs::file_size(path));
}

DownloadHandlerFile::~DownloadHandlerFile() {
    if (m_file) std::fclose(m_file);
    if (!CanResume()) unlink(path.c_str());
}

// A file that filled the device would leave no room to save anything else, not even the key to the player's account.
bool DownloadHandlerFile::HasRoom(const fs::path& folder, long long length) {
    constexpr unsigned long long reservedBytes = 1 << 20;
    std::error_code unknown;
    const auto room = fs::space(folder, unknown).available;
    return unknown || room > static_cast<unsigned long long>(std::max(length, 0ll)) + reservedBytes;
}

void DownloadHandlerFile::ReceiveContentLength(long long length) {
    m_contentLength = m_progress + length;
    hasRoom = HasRoom(path.parent_path(), length);
}

void DownloadHandlerFile::BeginAnew() {
    if (ftruncate(fileno(m_file), 0) == 0) m_progress = 0;
}

bool DownloadHandlerFile::ReceiveData(std::string_view block) {
    assert(m_file);
    m_progress += std::ssize(block);
    receivedByAll += std::ssize(block);
    hasRoom = hasRoom && std::fwrite(block.data(), 1, block.size(), m_file) == block.size();
    return hasRoom;
}

bool DownloadHandlerFile::CompleteContent() {
    assert(m_file);
    const bool isStored = std::fflush(m_file) == 0 && fsync(fileno(m_file)) == 0;
    return std::fclose(std::exchange(m_file, nullptr)) == 0 && isStored;
}

float DownloadHandlerFile::Progress() const {
    const long long length = m_contentLength;
    return length > 0 ? std::min(float(m_progress) / float(length), 1.f) : 0;
}

void DownloadHandlerFile::MoveTo(const fs::path& target) const {
    assert(!m_file);
    fs::create_directories(target.parent_path());
    fs::rename(path, target);
}
