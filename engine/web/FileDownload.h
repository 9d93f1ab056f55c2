#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "engine/base/BackgroundWork.h"
#include "engine/web/WebRequest.h"

// Downloads a file of up to 2 GB without holding it in memory. The target is replaced only once the new file is complete and has passed its
// check. Dropping the download aborts it. What has arrived by then stays in `part`, if there is one and the device has room for the whole
// file, and the next download asks for the rest.
class FileDownload {
public:
    using Check = std::function<void(const std::filesystem::path& file)>;  // runs on another thread; throws to refuse

    // Without a target, only the check sees the file.
    FileDownload(const std::string& address, std::filesystem::path target, Check check = {}, const std::filesystem::path& part = {});

    bool Done();                                                                     // call it once a frame
    const std::string& Error() const { return error; }                               // once it is done; empty on success
    int Status() const { return request && request.Done() ? request.Status() : 0; }  // of the answer; 0 if there was none
    bool Arrived() const { return arrived; }                                         // completely, whatever the check then said
    long long Received() const;                                                      // bytes, including those of earlier downloads

private:
    std::filesystem::path target;
    Check check;
    std::shared_ptr<DownloadHandlerFile> file;
    WebRequest request;
    BackgroundWork<std::string> finishing;  // returns the error
    std::string error;
    bool arrived = false, done = false;
};
