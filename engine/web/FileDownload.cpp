#include "engine/web/FileDownload.h"

#include "engine/web/DownloadHandlerFile.h"

namespace {
constexpr int patience = 10;  // seconds

// A long file may take its time, as long as something comes. What is only looked at is a short list, for which somebody waits.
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

FileDownload::FileDownload(const std::string& address, std::filesystem::path target, Check check)
    : target(std::move(target)), check(std::move(check)) {
    try {
        file = std::make_shared<DownloadHandlerFile>();
        request = WebRequest::Download(address, file, LimitsFor(this->target));
    } catch (const std::filesystem::filesystem_error& failure) {
        error = failure.what();
        done = true;
    }
}

bool FileDownload::Done() {
    if (done || !request.Done()) return done;

    // 1. What has arrived whole is checked and moved.
    if (request.Error().empty() && !arrived) {
        arrived = true;
        finishing =
            BackgroundWork<std::string>([file = file, target = target, check = check](auto&) { return Finish(*file, target, check); });
    }
    if (arrived && !finishing.Done()) return false;

    // 2. All else goes.
    error = arrived ? finishing.Take() : request.Error();
    std::error_code alreadyMoved;
    std::filesystem::remove(file->File(), alreadyMoved);
    return done = true;
}

long long FileDownload::Received() const {
    return file ? file->Received() : 0;
}
