#pragma once

#include <atomic>
#include <cstdio>
#include <filesystem>
#include <string_view>

// Writes the body of an answer straight into a file of its own, and deletes that in the end unless MoveTo has taken it to its
// place. One thread writes, any may ask how much has come.
class DownloadHandlerFile {
public:
    DownloadHandlerFile();  // throws std::filesystem::filesystem_error
    // Writes to `part`, after what an earlier download has left there, and keeps what has come even if the rest doesn't. Throws the same.
    explicit DownloadHandlerFile(std::filesystem::path part);
    ~DownloadHandlerFile();
    DownloadHandlerFile(const DownloadHandlerFile&) = delete;

    static bool HasRoom(const std::filesystem::path& folder, long long length);  // for so many bytes more, and for what others save

    void ReceiveContentLength(long long length);  // of what is still to come
    void BeginAnew();                             // the server sends the whole file, not only the rest
    bool ReceiveData(std::string_view block);     // false when it can't be stored
    bool CompleteContent();                       // false when the file can't be stored

    long long Received() const { return m_progress; }                          // all that the file has
    static long long ReceivedByAll() { return receivedByAll; }                 // since the program's start
    bool CanResume() const { return keepsPart && hasRoom && m_progress > 0; }  // the file has a beginning to go on with
    float Progress() const;                                                    // 0..1; 0 while the length is unknown

    // Once it is complete.
    const std::filesystem::path& File() const { return path; }
    void MoveTo(const std::filesystem::path& target) const;  // in one step, replacing what is there; throws like the constructor

private:
    DownloadHandlerFile(std::filesystem::path path, bool keepsPart);

    std::filesystem::path path;
    bool keepsPart;
    std::FILE* m_file = nullptr;
    std::atomic<long long> m_contentLength = -1, m_progress = 0;
    std::atomic<bool> hasRoom = true;  // on the device
    inline static std::atomic<long long> receivedByAll = 0;
};
