#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "engine/base/BackgroundWork.h"
#include "engine/web/WebRequest.h"

// Fetches a file of up to 2 GB without holding it in memory. It appears at its place only when it is whole and has passed its
// check; until then an older one stays as it is. Dropping the download aborts it. What has come until then stays in the `part`, if there is
// one and the device has room for all of it, and the next download asks for the rest.
class FileDownload {
public:
    using Check = std::function<void(const std::filesystem::path& file)>;  // runs beside the main thread; throws to refuse

    // No target: only the check sees it.
    FileDownload(const std::string& address, std::filesystem::path target, Check check = {}, const std::filesystem::path& part = {});

    bool Done();                                                                     // ask once a frame
    const std::string& Error() const { return error; }                               // once it is done; empty on success
    int Status() const { return request && request.Done() ? request.Status() : 0; }  // of the answer; 0 when none came
    bool Arrived() const { return arrived; }                                         // whole, whatever the check then said
    long long Received() const;                                                      // bytes, with those that were there

private:
    std::filesystem::path target;
    Check check;
    std::shared_ptr<DownloadHandlerFile> file;
    WebRequest request;
    BackgroundWork<std::string> finishing;  // gives the error
    std::string error;
    bool arrived = false, done = false;
};
