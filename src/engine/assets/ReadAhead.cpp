/*
 * Reads an asset and all that its links lead to before a load needs them. read() first walks the
 * links, which fills blocks_ with fields and waiting_ with the places whose bytes are wanted, and
 * then fetches these bytes, on several threads if there are many. take() moves a block out of the
 * ReadAhead in use, so each is handed over once; without a block it reads from the pack itself.
 */
#include "engine/assets/ReadAhead.h"

#include "engine/assets/Texture.h"
#include "engine/base/Type.h"

#include <thread>

namespace engine {

ReadAhead* ReadAhead::current_ = nullptr;

void ReadAhead::read(const std::shared_ptr<Pack>& home, std::string_view path) {
    readFields(home, path);
    readBytes();
}

static bool isTexture(const Pack& pack, size_t asset) {
    return pack.assets()[asset].type == Type::of<Texture>().fullName();
}

// That are wanted.
bool ReadAhead::hasBytes(const Pack& pack, size_t asset) {
    return pack.assets()[asset].bytes.size && (wantsPixels || !isTexture(pack, asset));
}

void ReadAhead::readFields(const std::shared_ptr<Pack>& home, std::string_view path) {
    for (size_t asset : home->find(path)) {
        if (loaded_.contains(std::string(home->name()) + ":" + std::string(home->assets()[asset].path)))
            continue;
        // The entry exists before its links are followed, so assets that refer to each other in a
        // circle end here instead of recursing for ever.
        auto [block, isNew] = blocks_.try_emplace({home.get(), asset});
        if (!isNew) continue;
        block->second.fields = home->fields(asset);
        if (hasBytes(*home, asset)) waiting_.push_back(block->first);
        block->second.fields.eachLink([&](const AssetLink& link) {
            auto [bundle, path] = link.parts();
            for (auto& pack : packs_)
                if (bundle.empty() ? pack == home : pack->name() == bundle) readFields(pack, path);
        });
    }
}

namespace {

void toPixels(ReadAhead::Block& block) {
    auto* first = reinterpret_cast<const Pixel*>(block.bytes.data());
    block.pixels.assign(first, first + block.bytes.size() / sizeof(Pixel));
    block.bytes = {};
}

}

// Most of the time goes into unpacking pictures, so several do it side by side.
void ReadAhead::readBytes() {
    constexpr size_t enoughForHelp = 8;
    // Each thread draws its next index here. No two get the same one, and the map itself doesn't
    // change meanwhile, so the blocks are filled without a lock.
    std::atomic<size_t> next = 0;
    // Not a vector<bool>, whose neighbouring elements share a byte that threads would overwrite
    // for each other.
    std::vector<char> isDamaged(waiting_.size());
    auto work = [&] {
        for (size_t i; (i = next++) < waiting_.size();) {
            auto& [pack, asset] = waiting_[i];
            try {
                Block& block = blocks_.at(waiting_[i]);
                block.bytes = pack->bytes(asset);
                if (isTexture(*pack, asset)) toPixels(block);
            } catch (const std::exception&) {
                isDamaged[i] = true;
            }
        }
    };
    {
        // The helpers are joined at the end of this scope, before isDamaged is read and waiting_
        // is cleared.
        std::vector<std::jthread> helpers;
        if (waiting_.size() >= enoughForHelp)
            for (int i = 0; i < 3; ++i) helpers.emplace_back(work);
        work();
    }
    for (size_t i = 0; i < waiting_.size(); ++i)
        if (isDamaged[i]) blocks_.erase(waiting_[i]); // take() tells what is wrong
    waiting_.clear();
}

ReadAhead::Block ReadAhead::take(const Pack& pack, size_t asset) {
    if (current_)
        if (auto found = current_->blocks_.extract({&pack, asset})) return std::move(found.mapped());
    return {pack.fields(asset), hasBytes(pack, asset) ? pack.bytes(asset) : Bytes(), {}};
}

}
