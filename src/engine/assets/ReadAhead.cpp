#include "engine/assets/ReadAhead.h"

namespace engine {

ReadAhead* ReadAhead::current_ = nullptr;

void ReadAhead::read(const std::shared_ptr<Pack>& home, std::string_view path) {
    for (size_t asset : home->find(path)) {
        auto [block, isNew] = blocks_.try_emplace({home.get(), asset});
        if (!isNew) continue;
        block->second = {home->fields(asset), home->bytes(asset)};
        block->second.fields.eachLink([&](const AssetLink& link) {
            auto [bundle, path] = link.parts();
            for (auto& pack : packs_)
                if (bundle.empty() ? pack == home : pack->name() == bundle) read(pack, path);
        });
    }
}

ReadAhead::Block ReadAhead::take(const Pack& pack, size_t asset) {
    if (current_)
        if (auto found = current_->blocks_.extract({&pack, asset})) return std::move(found.mapped());
    return {pack.fields(asset), pack.bytes(asset)};
}

}
