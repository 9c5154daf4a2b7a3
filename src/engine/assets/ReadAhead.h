#pragma once

#include "engine/assets/Pack.h"

namespace engine {

// What a worker has read for a load that follows on the main thread: an asset with all that it refers to.
class ReadAhead {
public:
    struct Block {
        Data fields;
        Bytes bytes;
    };
    using Packs = std::vector<std::shared_ptr<Pack>>;

    explicit ReadAhead(Packs packs) : packs_(std::move(packs)) {} // all that links may lead to
    void read(const std::shared_ptr<Pack>& home, std::string_view path);

    // While one lives, what is loaded takes its blocks from there.
    class Use {
    public:
        explicit Use(ReadAhead& ahead) : before_(std::exchange(current_, &ahead)) {}
        Use(const Use&) = delete;
        ~Use() { current_ = before_; }

    private:
        ReadAhead* before_;
    };
    static Block take(const Pack& pack, size_t asset); // reads it now if nobody did; throws an Error

private:
    Packs packs_;
    std::map<std::pair<const Pack*, size_t>, Block> blocks_;
    static ReadAhead* current_;
};

}
