// A file that the game reads in its own way.
#pragma once

#include "engine/assets/Asset.h"

namespace engine {

class FileAsset : public Asset {
public:
    std::string text() const { return {bytes_.begin(), bytes_.end()}; }
    const Bytes& bytes() const { return bytes_; }

    void onBytes(Bytes bytes) override { bytes_ = std::move(bytes); }
    static void describe(Describe<FileAsset>&);

private:
    Bytes bytes_;
};

}
