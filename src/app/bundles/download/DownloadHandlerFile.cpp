/*
 * Works with two buffers and one job at a time. Received bytes gather in waiting_ while the job
 * writes writing_; when the job is over, goOn() swaps the two and starts the next. So the buffer
 * that a job reads isn't touched meanwhile.
 */
#include "app/bundles/download/DownloadHandlerFile.h"

#include "engine/base/Workers.h"

namespace game {

DownloadHandlerFile::DownloadHandlerFile(std::filesystem::path path, int64_t mostBytes)
    : writer_(std::make_shared<DownloadHandlerFileWriter>(std::move(path))) {
    run([mostBytes, buffers = std::array{waiting_, writing_}](auto& file) {
        for (auto& buffer : buffers) {
            // Room for 1.5 times the mark at which isBehind() turns true: 1572864 bytes, so data
            // that still arrives after it fits without growing.
            buffer->assign(most * 3 / 2, 0); // the system gives memory when it is used, which takes long
            buffer->clear();
        }
        return file.open(mostBytes);
    });
}

// The job shares the writer and the error, so both live until it ends, even if this object goes
// first.
void DownloadHandlerFile::run(std::function<std::error_code(DownloadHandlerFileWriter&)> work) {
    job_ = Workers::run([writer = writer_, work = std::move(work)] { return work(*writer); },
                        {[error = error_](const JobResult<std::error_code>& result) {
                            *error = result.error() ? std::make_error_code(std::errc::io_error) : *result;
                        }});
}

bool DownloadHandlerFile::receiveData(std::span<const uint8_t> data) {
    if (*error_) return false;
    waiting_->insert(waiting_->end(), data.begin(), data.end());
    length_ += int64_t(data.size());
    return true;
}

void DownloadHandlerFile::startAnew() {
    waiting_->clear();
    length_ = 0;
    // Only a note for the next job, because the current one may still be writing to the file.
    startsAnew_ = true;
}

bool DownloadHandlerFile::goOn() {
    if (job_.keepWaiting()) return false;
    // Known only after the job that opened the file: it may hold bytes of an earlier attempt.
    if (!std::exchange(isOpen_, true)) length_ = writer_->length();
    if (*error_ || (waiting_->empty() && !startsAnew_)) return true;
    writing_->clear();
    std::swap(writing_, waiting_);
    // Empties the file before the block is written; if that fails, the block isn't written.
    run([startsAnew = std::exchange(startsAnew_, false), block = writing_](auto& file) {
        std::error_code error = startsAnew ? file.startAnew() : std::error_code();
        return error ? error : file.write(*block);
    });
    return false;
}

}
