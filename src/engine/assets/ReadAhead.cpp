#include "engine/assets/ReadAhead.h"

namespace engine {

ReadAhead* ReadAhead::current_ = nullptr;

void ReadAhead::read(const std::shared_ptr<Pack>& pack, std::string_view path) {
    for (size_t asset : pack->find(path)) {
        auto [block, isNew] = blocks_.try_emplace({pack.get(), asset});
        if (!isNew) continue;
        block->second = {pack->fields(asset), pack->bytes(asset)};
        follow(pack, block->second.fields);
    }
}

void ReadAhead::follow(const std::shared_ptr<Pack>& home, const Data& data) {
    if (data.is<AssetLink>()) {
        auto [bundle, path] = data.link().parts();
        for (auto& pack : packs_)
            if (bundle.empty() ? pack == home : pack->name() == bundle) read(pack, path);
    }
    for (const Data& value : data.list()) follow(home, value);
    for (auto& [key, value] : data.map()) follow(home, value);
}

ReadAhead::Block ReadAhead::take(const Pack& pack, size_t asset) {
    if (current_)
        if (auto found = current_->blocks_.extract({&pack, asset})) return std::move(found.mapped());
    return {pack.fields(asset), pack.bytes(asset)};
}

}
