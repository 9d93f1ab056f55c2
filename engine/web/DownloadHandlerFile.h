#pragma once

#include <atomic>
#include <cstdio>
#include <filesystem>
#include <string_view>

// Writes the body of an answer straight to a file of its own, and deletes that in the end unless MoveTo has moved it. One thread writes;
// any thread may ask how much has arrived.
class DownloadHandlerFile {
public:
    DownloadHandlerFile();  // throws std::filesystem::filesystem_error
    // Appends to `part`, which may be left from an earlier download, and keeps it even if the rest doesn't arrive. Throws the same.
    explicit DownloadHandlerFile(std::filesystem::path part);
    ~DownloadHandlerFile();
    DownloadHandlerFile(const DownloadHandlerFile&) = delete;

    static bool HasRoom(const std::filesystem::path& folder, long long length);  // for `length` more bytes, with a reserve for other files

    void ReceiveContentLength(long long length);  // of the part that is still to come
    void BeginAnew();                             // the server sends the whole file, not only the rest
    bool ReceiveData(std::string_view block);     // false if it can't be stored
    bool CompleteContent();                       // false if the file can't be stored

    long long Received() const { return m_progress; }                          // bytes in the file, including earlier downloads
    static long long ReceivedByAll() { return receivedByAll; }                 // since the program's start
    bool CanResume() const { return keepsPart && hasRoom && m_progress > 0; }  // a later download can go on with this file
    float Progress() const;                                                    // 0..1; 0 while the length is unknown

    // Once it is complete.
    const std::filesystem::path& File() const { return path; }
    void MoveTo(const std::filesystem::path& target) const;  // atomically, replacing what is there; throws like the constructor

private:
    DownloadHandlerFile(std::filesystem::path path, bool keepsPart);

    std::filesystem::path path;
    bool keepsPart;
    std::FILE* m_file = nullptr;
    std::atomic<long long> m_contentLength = -1, m_progress = 0;
    std::atomic<bool> hasRoom = true;  // on the device
    inline static std::atomic<long long> receivedByAll = 0;
};
