/*
 * Holds loaded assets by their place, and asks their AssetKind, or else the object itself, whether
 * they are used and how to end them. An asset may end while its entry stays, so an empty handle
 * means the same as no entry. The table's handles count as uses like any others, which is why a
 * sweep has to drop them first.
 */
#include "engine/assets/AssetTable.h"

#include "engine/assets/AssetKind.h"
#include "engine/assets/Texture.h"
#include "engine/base/Type.h"

namespace engine {

namespace {

using Places = std::unordered_map<std::string, Ref<Object>>;

Places& places() {
    static auto* places = new Places; // never destroyed: it may be asked while the program ends
    return *places;
}

const AssetKind* kindOf(const Object& asset) { return AssetKind::of(Type::of(asset).name()); }

bool isUsed(const Object& asset) {
    auto* kind = kindOf(asset);
    return kind ? kind->isUsed(asset) : asset.record()->handles() > 0;
}

}

Object* AssetTable::find(const std::string& place) {
    auto found = places().find(place);
    return found == places().end() ? nullptr : found->second.get();
}

void AssetTable::add(const std::string& place, Object& asset) { places()[place] = &asset; }

std::unordered_map<std::string, Ref<Object>> AssetTable::all() {
    auto all = places();
    // Entries whose asset has ended are left out of the copy but stay in the table.
    std::erase_if(all, [](auto& one) { return !one.second; });
    return all;
}

std::unordered_set<std::string> AssetTable::textures() {
    std::unordered_set<std::string> textures;
    for (auto& [place, asset] : places())
        if (dynamic_cast<const Texture*>(asset.get())) textures.insert(place);
    return textures;
}

void AssetTable::end(Object& asset) {
    if (auto* kind = kindOf(asset))
        kind->end(asset);
    else
        Object::end(&asset);
}

void AssetTable::endIfLoaded(const std::string& place) {
    auto found = places().find(place);
    if (found == places().end()) return;
    if (found->second) end(*found->second);
    places().erase(found);
}

bool AssetTable::endUnused() {
    // Plain pointers, because handles in this list would count as uses and nothing would ever be
    // ended.
    std::vector<std::pair<std::string, Object*>> loaded;
    for (auto& [place, asset] : places())
        if (asset) loaded.emplace_back(place, asset.get());
    places().clear(); // the table's own references don't count

    // A copy, since ending assets changes the list behind Asset::all(). The set joins those that
    // are in both lists; blueprints, which aren't derived from Asset, come from the table alone.
    std::set<Object*> all(Asset::all().begin(), Asset::all().end());
    for (auto& [place, asset] : loaded) all.insert(asset);
    bool ended = false;
    for (Object* asset : all) {
        // Ending one asset may have ended another of this set, so its presence is asked before its
        // use.
        if (!asset->record()->isPresent() || isUsed(*asset)) continue;
        end(*asset);
        ended = true;
    }
    // Only the survivors return, under the same places as before.
    for (auto& [place, asset] : loaded)
        if (asset->record()->isPresent()) add(place, *asset);
    return ended;
}

void AssetTable::endAll() {
    for (auto& [place, asset] : places())
        if (asset) end(*asset);
    places().clear();
    for (Asset* asset : Asset::all()) Object::end(asset);
}

}
