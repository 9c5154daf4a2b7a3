// Whole files, read and written so that no crash leaves half of one.
#pragma once

#include "engine/base/Bytes.h"

#include <filesystem>

namespace engine {

class Files {
public:
    // Nothing when it can't be read; `error` says why.
    static std::optional<std::string> read(const std::filesystem::path& path,
                                           std::error_code* error = nullptr);

    // Writes beside the old file, waits until it is on the disk and moves it over the old one in one step: at any
    // moment the old or the new text is there, and after this call the new one, even if the power fails. Makes missing
    // folders.
    static std::error_code replace(const std::filesystem::path& path, std::string_view text);

    // The same with a file that is on the disk already, in the folder of the new one.
    static std::error_code move(const std::filesystem::path& from, const std::filesystem::path& to);
};

// A large file that is written piece by piece. A crash leaves a part of it.
class GrowingFile {
public:
    GrowingFile() = default;
    GrowingFile(const GrowingFile&) = delete;
    ~GrowingFile() { close(); }

    // Goes on behind what the file holds, or starts anew. Makes missing folders.
    std::error_code open(const std::filesystem::path& path, bool startsAnew);
    std::error_code append(std::span<const uint8_t> bytes);
    std::error_code sync(); // waits until all of it is on the disk
    void close();

private:
    int handle_ = -1;
};

}
