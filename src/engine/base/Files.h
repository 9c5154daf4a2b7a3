// Whole files, read and written so that no crash leaves half of one.
#pragma once

#include "engine/base/Bytes.h"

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
};

}
