/*
 * Kinds register while static objects are made, in no certain order between source files, so the
 * map sits in a function and exists from its first use. Of two kinds with the same name the first
 * stays.
 */
#include "engine/assets/AssetKind.h"

namespace engine {

namespace {

std::map<std::string, const AssetKind*, std::less<>>& kinds() {
    static std::map<std::string, const AssetKind*, std::less<>> kinds;
    return kinds;
}

}

AssetKind::AssetKind(std::string type) { kinds().emplace(std::move(type), this); }

const AssetKind* AssetKind::of(std::string_view type) {
    auto found = kinds().find(type);
    return found == kinds().end() ? nullptr : found->second;
}

}
