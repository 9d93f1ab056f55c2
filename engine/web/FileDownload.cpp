#include "engine/web/FileDownload.h"

#include <exception>

#include "engine/web/DownloadHandlerFile.h"

namespace {
constexpr int patience = 10;  // seconds

// A large file may take any time, as long as data keeps coming. A file without a target is a short list that somebody is waiting for.
WebLimits LimitsFor(const std::filesystem::path& target) {
    return {.seconds = target.empty() ? patience : 0.0, .bytes = std::size_t{2} << 30, .silentSeconds = patience};
}

std::string Finish(DownloadHandlerFile& file, const std::filesystem::path& target, const FileDownload::Check& check) try {
    if (!file.CompleteContent()) return "The device doesn't take the file";
    if (check) check(file.File());
    if (!target.empty()) file.MoveTo(target);
    return {};
} catch (const std::exception& refusal) {
    return refusal.what();
}
}

FileDownload::FileDownload(const std::string& address, std::filesystem::path target, Check check, const std::filesystem::path& part)
    : target(std::move(target)), check(std::move(check)) {
    try {
        file = part.empty() ? std::make_shared<DownloadHandlerFile>() : std::make_shared<DownloadHandlerFile>(part);
        request = WebRequest::Download(address, file, LimitsFor(this->target));
    } catch (const std::filesystem::filesystem_error& failure) {
        error = failure.what();
        done = true;
    }
}

bool FileDownload::Done() {
    if (done || !request.Done()) return done;

    // 1. Check and move a complete file. If an earlier download had already completed it, the server answers that there is no rest.
    constexpr int noSuchRange = 416;
    if (!arrived && (request.Error().empty() || (file->CanResume() && request.Status() == noSuchRange))) {
        arrived = true;
        finishing =
            BackgroundWork<std::string>([file = file, target = target, check = check](auto&) { return Finish(*file, target, check); });
    }
    if (arrived && !finishing.Done()) return false;

    // 2. Delete the temporary file, unless the next download can resume it.
    error = arrived ? finishing.Take() : request.Error();
    std::error_code alreadyMoved;
    if (arrived || !file->CanResume()) std::filesystem::remove(file->File(), alreadyMoved);
    return done = true;
}

long long FileDownload::Received() const {
    return file ? file->Received() : 0;
}
