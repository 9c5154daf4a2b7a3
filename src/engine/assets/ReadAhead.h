// What workers have read for a load that follows on the main thread: an asset with all that it refers to.
#pragma once

#include "engine/assets/Pack.h"
#include "engine/assets/Picture.h"

namespace engine {

class ReadAhead {
public:
    struct Block {
        Data fields;
        Bytes bytes;
        // In their place, when a worker has read a texture: it need only take them over.
        std::vector<Pixel> pixels;
    };
    using Packs = std::vector<std::shared_ptr<Pack>>;
    using Places = std::unordered_set<std::string>; // "bundle:path"

    // False for a run that draws nothing: textures then know their size alone, and take neither time nor memory.
    static inline bool wantsPixels = true;

    // All packs that links may lead to, and the assets that needn't be read, with those that only they refer to.
    explicit ReadAhead(Packs packs, Places loaded = {})
        : packs_(std::move(packs)), loaded_(std::move(loaded)) {}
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
    using Place = std::pair<const Pack*, size_t>;

    static bool hasBytes(const Pack& pack, size_t asset);
    void readFields(const std::shared_ptr<Pack>& home, std::string_view path);
    void readBytes();

    Packs packs_;
    Places loaded_;
    std::map<Place, Block> blocks_;
    std::vector<Place> waiting_; // for their bytes
    static ReadAhead* current_;
};

}
