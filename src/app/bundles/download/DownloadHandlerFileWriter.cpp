/*
 * Keeps length and sums in step with the file: what is read back at opening and what is appended
 * later both go through add().
 */
#include "app/bundles/download/DownloadHandlerFileWriter.h"

#include "core/util/StringTools.h"

namespace game {

std::error_code DownloadHandlerFileWriter::open(int64_t mostBytes) {
    std::error_code missing;
    // The size is asked for first, which sets `missing` when there is no file.
    if (int64_t(std::filesystem::file_size(path_, missing)) > mostBytes || missing) return startAnew();
    std::ifstream in(path_, std::ios::binary);
    std::vector<char> block(1 << 16);
    // The last, short read fails but still has bytes: 100000 come as 65536 and 34464.
    while (in.read(block.data(), std::streamsize(block.size())) || in.gcount())
        add({reinterpret_cast<uint8_t*>(block.data()), size_t(in.gcount())});
    return file_.open(path_, false);
}

std::error_code DownloadHandlerFileWriter::startAnew() {
    length_ = 0;
    crc_.initialize();
    sha256_ = {};
    return file_.open(path_, true);
}

std::error_code DownloadHandlerFileWriter::write(const Bytes& block) {
    std::error_code error = file_.append(block);
    // Counted only once it is in the file.
    if (!error) add(block);
    return error;
}

void DownloadHandlerFileWriter::add(std::span<const uint8_t> block) {
    length_ += int64_t(block.size());
    crc_.update(block);
    sha256_.update(block);
}

std::string DownloadHandlerFileWriter::crc() const { return StringTools::byteToHex(crc_.getHash()); }

}
