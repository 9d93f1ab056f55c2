#pragma once

#include <atomic>
#include <cstdio>
#include <filesystem>
#include <string_view>

// Takes the body of an answer straight into a file of its own, which goes with it unless it is moved to its place. One thread
// fills it, any may ask how far that is.
class DownloadHandlerFile {
public:
    DownloadHandlerFile();                                     // throws std::filesystem::filesystem_error
    explicit DownloadHandlerFile(std::filesystem::path part);  // the same, but what comes stays there, and the next one goes on with it
    ~DownloadHandlerFile();
    DownloadHandlerFile(const DownloadHandlerFile&) = delete;

    void ReceiveContentLength(long long length);  // of what is still to come
    void BeginAnew();                             // the answer has everything, not only the rest
    bool ReceiveData(std::string_view block);     // false when the device doesn't take it
    bool CompleteContent();                       // false when the device doesn't take the file

    long long Received() const { return m_progress; }           // all that the file has
    static long long ReceivedByAll() { return receivedByAll; }  // since the program's start
    bool IsPart() const { return stays && hasRoom && m_progress > 0; }
    float Progress() const;  // 0..1; 0 while the length is unknown

    // Once it is complete.
    const std::filesystem::path& File() const { return path; }
    void MoveTo(const std::filesystem::path& target) const;  // in one step, replacing what is there; throws like the constructor

private:
    DownloadHandlerFile(std::filesystem::path path, bool stays);

    std::filesystem::path path;
    bool stays;
    std::FILE* m_file = nullptr;
    std::atomic<long long> m_contentLength = -1, m_progress = 0;
    std::atomic<bool> hasRoom = true;  // on the device
    inline static std::atomic<long long> receivedByAll = 0;
};
