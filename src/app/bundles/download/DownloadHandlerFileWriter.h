// The file that a download grows in, with the sums of all that it holds. What an earlier attempt left is kept. For one
// thread at a time, and none that draws: it waits for the disk.
#pragma once

#include "core/util/Crc32.h"
#include "core/util/Sha256.h"
#include "engine/base/Bytes.h"
#include "engine/base/Files.h"

namespace game {

class DownloadHandlerFileWriter {
public:
    explicit DownloadHandlerFileWriter(std::filesystem::path path) : path_(std::move(path)) {}

    std::error_code open(int64_t mostBytes); // a longer file can't be the wanted one: it starts anew
    std::error_code startAnew();
    std::error_code write(const Bytes& block);
    std::error_code finish() { return file_.sync(); }

    int64_t length() const { return length_; }
    std::string crc() const; // 8 capital digits
    std::string sha256() const { return sha256_.text(); }

private:
    void add(std::span<const uint8_t> block);

    const std::filesystem::path path_;
    GrowingFile file_;
    int64_t length_ = 0;
    Crc32 crc_;
    Sha256 sha256_;
};

}
