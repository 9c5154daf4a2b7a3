// A file of assets: each has a path, the name of its class, its fields, and bytes such as pixels or samples.
// Opening reads only the list; the rest is read when asked for, from any thread. Everything is checked against
// sums, so that a damaged place costs one asset and not the program.
#pragma once

#include "engine/assets/Data.h"

namespace engine {

class Pack {
public:
    struct Block {
        uint64_t at = 0, size = 0, sum = 0;
    };
    struct Asset {
        std::string_view path; // as authored, with its ending
        std::string_view key;  // lower case, without it
        std::string_view type;
        Block fields;
        Block bytes; // compressed
    };

    // Both constructor and readers throw an Error for what is missing or damaged.
    explicit Pack(const std::string& file, uint64_t offset = 0);
    Pack(const Pack&) = delete;
    ~Pack();

    const std::string& file() const { return file_; }
    std::string_view name() const { return name_; }
    const std::vector<Asset>& assets() const { return assets_; } // by key

    std::string hash() const; // of all that is in it: 32 hexadecimal digits

    // All assets that a path may mean, by number. Letter case doesn't matter, the ending may be left out, and any
    // picture ending finds a picture.
    std::vector<size_t> find(std::string_view path) const;

    Data fields(size_t asset) const;
    Bytes bytes(size_t asset) const;
    Bytes read(const Block&) const; // as it stands in the file

    static uint64_t sum(std::span<const uint8_t>); // differs for any two blocks that differ in one place
    static std::string key(std::string_view path); // lower case, without ending

    static constexpr std::string_view mark = "pack\0\0\0\2";
    static constexpr size_t headSize = mark.size() + sizeof(Block);

private:
    void readList();

    std::string file_;
    int handle_;
    uint64_t offset_, size_ = 0;
    Bytes list_; // what the views below point into
    std::string_view name_;
    std::vector<Asset> assets_;
};

}
