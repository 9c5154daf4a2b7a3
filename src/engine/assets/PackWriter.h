// Writes a Pack. The file appears, or is replaced, whole and only by finish().
#pragma once

#include "engine/assets/Pack.h"
#include "engine/assets/PackedAsset.h"

namespace engine {

class PackWriter {
public:
    PackWriter(std::string file, std::string name); // throws an Error, as all of it
    ~PackWriter();

    void add(const PackedAsset&);
    void copy(const Pack& pack, size_t asset); // as it is
    void finish();

private:
    struct Asset {
        std::string path, key, type;
        Pack::Block fields, bytes;
    };
    Pack::Block put(std::span<const uint8_t>);

    std::string file_, name_;
    std::ofstream out_;
    uint64_t at_ = 0;
    std::vector<Asset> assets_;
};

}
