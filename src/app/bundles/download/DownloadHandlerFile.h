// Takes the bytes of a download from the main thread to the disk, which others wait for. Ask it once a frame to go on.
#pragma once

#include "app/bundles/download/DownloadHandlerFileWriter.h"
#include "engine/base/Job.h"

namespace game {

class DownloadHandlerFile {
public:
    DownloadHandlerFile(std::filesystem::path path, int64_t mostBytes);

    // False when the disk can't keep up, or has failed: then the transfer must stop.
    bool receiveData(std::span<const uint8_t> data);
    void startAnew(); // forgets all that came before

    // True when all that was received is in the file, or an error ended it.
    bool goOn();
    const std::error_code& error() const { return *error_; }
    // Once goOn() was true.
    const DownloadHandlerFileWriter& file() const { return *writer_; }

    int64_t length() const { return length_; } // with what still waits

private:
    static constexpr size_t mostWaiting = 6 << 20; // bytes

    void run(std::function<std::error_code(DownloadHandlerFileWriter&)> work);

    std::shared_ptr<DownloadHandlerFileWriter> writer_;
    std::shared_ptr<std::error_code> error_ = std::make_shared<std::error_code>();
    Job job_;
    Bytes waiting_;
    int64_t length_ = 0;
    bool isOpen_ = false, startsAnew_ = false;
};

}
