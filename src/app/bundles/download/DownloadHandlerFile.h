// Takes the bytes of a download from the main thread to the disk, which others wait for. Ask it once a frame to go on.
#pragma once

#include "app/bundles/download/DownloadHandlerFileWriter.h"
#include "engine/base/Job.h"

namespace game {

class DownloadHandlerFile {
public:
    DownloadHandlerFile(std::filesystem::path path, int64_t mostBytes);

    bool receiveData(std::span<const uint8_t> data);           // false when the disk has failed
    bool isBehind() const { return waiting_->size() >= most; } // the disk is too slow for the network
    void startAnew();                                          // forgets all that came before

    // True when all that was received is in the file, or an error ended it.
    bool goOn();
    const std::error_code& error() const { return *error_; }
    // Once goOn() was true.
    const DownloadHandlerFileWriter& file() const { return *writer_; }

    int64_t length() const { return length_; } // with what still waits

private:
    static constexpr size_t most = 1 << 20; // waits for the disk

    void run(std::function<std::error_code(DownloadHandlerFileWriter&)> work);

    std::shared_ptr<DownloadHandlerFileWriter> writer_;
    std::shared_ptr<std::error_code> error_ = std::make_shared<std::error_code>();
    Job job_;
    // They take turns, so that no frame has to get fresh memory.
    std::shared_ptr<Bytes> waiting_ = std::make_shared<Bytes>(), writing_ = std::make_shared<Bytes>();
    int64_t length_ = 0;
    bool isOpen_ = false, startsAnew_ = false;
};

}
