#include "app/bundles/download/DownloadHandlerFile.h"

#include "engine/base/Workers.h"

namespace game {

DownloadHandlerFile::DownloadHandlerFile(std::filesystem::path path, int64_t mostBytes)
    : writer_(std::make_shared<DownloadHandlerFileWriter>(std::move(path))) {
    run([mostBytes](auto& file) { return file.open(mostBytes); });
}

void DownloadHandlerFile::run(std::function<std::error_code(DownloadHandlerFileWriter&)> work) {
    job_ = Workers::run([writer = writer_, work = std::move(work)] { return work(*writer); },
                        {[error = error_](const JobResult<std::error_code>& result) {
                            *error = result.error() ? std::make_error_code(std::errc::io_error) : *result;
                        }});
}

bool DownloadHandlerFile::receiveData(std::span<const uint8_t> data) {
    if (*error_ || waiting_ + data.size() > mostWaiting) return false;
    blocks_.emplace_back(data.begin(), data.end());
    waiting_ += data.size();
    length_ += int64_t(data.size());
    return true;
}

void DownloadHandlerFile::startAnew() {
    blocks_.clear();
    waiting_ = 0;
    length_ = 0;
    startsAnew_ = true;
}

bool DownloadHandlerFile::goOn() {
    if (job_.keepWaiting()) return false;
    if (!std::exchange(isOpen_, true)) length_ = writer_->length();
    if (*error_ || (blocks_.empty() && !startsAnew_)) return true;
    waiting_ = 0;
    run([startsAnew = std::exchange(startsAnew_, false), blocks = std::exchange(blocks_, {})](auto& file) {
        std::error_code error = startsAnew ? file.startAnew() : std::error_code();
        for (size_t i = 0; i < blocks.size() && !error; ++i) error = file.write(blocks[i]);
        return error;
    });
    return false;
}

}
