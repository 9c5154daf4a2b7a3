/*
 * Turns a path into a shared object: it picks the matching entries of the pack, asks AssetTable
 * for an object already made, and otherwise builds one from the packed block. Bundles share the
 * list of open ones and the table, whose keys are "bundle:path"; which assets are broken is kept
 * per bundle. loadAsync() reads ahead in a job and then goes through the same load() as a direct
 * request, so both give the same object. follow() does so for links, which may lead to another
 * open bundle.
 */
#include "engine/assets/Bundle.h"

#include "engine/assets/AssetKind.h"
#include "engine/assets/AssetTable.h"
#include "engine/assets/ByteReader.h"
#include "engine/assets/DamagedBundles.h"
#include "engine/assets/FieldReader.h"
#include "engine/assets/ReadAhead.h"
#include "engine/assets/Texture.h"
#include "engine/base/Log.h"
#include "engine/base/Workers.h"

#include <filesystem>

namespace engine {

namespace {

std::vector<Ref<Bundle>>& openBundles() {
    static std::vector<Ref<Bundle>> list;
    return list;
}

// Some folders of the built-in assets are bundles of their own, see Project. They keep their paths.
Ref<Bundle> portionOf(const Pack& pack, std::string_view path) {
    // The pack's own asset goes before one in a portion.
    if (!pack.find(path).empty()) return {};
    // The first folder names the portion: "ui/button_green" asks for the bundle "ui". A path
    // without a slash is taken whole.
    auto portion = Bundle::named(path.substr(0, path.find('/')));
    // A bundle must not be its own portion, or load() would call itself without end for a missing
    // path. As the portion looks up the same name and finds itself, a request is passed on once at
    // most.
    return portion && portion->pack().get() != &pack ? portion : nullptr;
}

}

Ref<Bundle> Bundle::open(const std::string& file, uint64_t offset) {
    try {
        return add(std::make_shared<Pack>(file, offset));
    } catch (const std::exception& error) {
        Log::error(error.what(), "Bundle");
        return {};
    }
}

BundleLoad Bundle::openAsync(std::string file, uint64_t offset) {
    BundleLoad load;
    // The job just opens the pack; the list of open bundles is changed in the second function,
    // which receives the result. That one shares ownership of the result's Ref, so it can fill it
    // even when the caller has dropped the BundleLoad.
    load.job_ = Workers::run([file, offset] { return std::make_shared<Pack>(file, offset); },
                             {[bundle = load.bundle_](const JobResult<std::shared_ptr<Pack>>& pack) {
                                 if (pack.error())
                                     Log::error(pack.error()->what(), "Bundle");
                                 else
                                     *bundle = add(*pack);
                             }});
    return load;
}

Ref<Bundle> Bundle::add(std::shared_ptr<Pack> pack) {
    // Names must be unique among the open bundles, because named() and the keys in AssetTable tell
    // bundles apart by name alone.
    if (named(pack->name())) {
        Log::warning(pack->file() + ": a bundle of this name is open already", pack->name());
        return {};
    }
    return openBundles().emplace_back(new Bundle(std::move(pack)));
}

Ref<Bundle> Bundle::named(std::string_view name) {
    for (auto& bundle : openBundles())
        if (bundle->pack_->name() == name) return bundle;
    return {};
}

const std::vector<Ref<Bundle>>& Bundle::all() { return openBundles(); }

std::vector<std::shared_ptr<Pack>> Bundle::packs() {
    std::vector<std::shared_ptr<Pack>> packs;
    for (auto& bundle : openBundles()) packs.push_back(bundle->pack_);
    return packs;
}

std::vector<std::string> Bundle::paths() const {
    std::vector<std::string> paths;
    for (auto& asset : pack_->assets()) paths.emplace_back(asset.path);
    return paths;
}

AssetLoad Bundle::loadAsync(std::string path) {
    if (auto portion = portionOf(*pack_, path)) return portion->loadAsync(std::move(path));
    // For a path that isn't in the pack this is true as well, as there is nothing to check; then
    // nothing is read ahead and load() finds nothing.
    bool isKnown =
        std::ranges::all_of(pack_->find(path), [this](size_t i) { return AssetTable::find(place(i)); });
    // Pictures take most of the time. One that is in memory isn't read again; should it go meanwhile, load() reads it.
    auto ahead = std::make_shared<ReadAhead>(packs(), isKnown ? ReadAhead::Places() : AssetTable::textures());
    auto load = [this, ahead, path] { // also when something is damaged: load() tells what
        ReadAhead::Use use(*ahead);
        // The bundle may have ended while the job ran, so this is checked before its members are
        // used.
        if (record()->isPresent()) this->load<Object>(path);
    };
    // Holds the pack itself, not the bundle, so the pack stays open for the job even if the bundle
    // goes.
    auto read = [ahead, pack = pack_, path, isKnown] {
        if (!isKnown) ahead->read(pack, path);
    };
    Job job = Workers::run(read, {this, load});
    return {this, std::move(path), std::move(job)};
}

void Bundle::unload(bool withAssets) {
    if (withAssets)
        for (size_t i = 0; i < pack_->assets().size(); ++i) AssetTable::endIfLoaded(place(i));
    // Taken off the list before it ends, so that named() can't hand out an ended bundle and its
    // name is free for a new one.
    std::erase(openBundles(), Ref<Bundle>(this));
    Object::end(this);
}

// unload() erases from the list, which would break a loop over it; taking the last until none is
// left also ends the bundles opened first at the end.
void Bundle::unloadAll() {
    while (!openBundles().empty()) openBundles().back()->unload(true);
}

Object* Bundle::load(std::string_view path, const Type& wanted) {
    if (auto portion = portionOf(*pack_, path)) return portion->load(path, wanted);
    auto found = pack_->find(path);
    // Several assets may match one path. First choice is one whose own class fits; its result is
    // final, even when it turns out broken and gives null.
    for (size_t i : found) {
        const Type* type = Type::find(pack_->assets()[i].type);
        if (type && type->isA(wanted)) return load(i);
    }
    // Otherwise each candidate is loaded and asked for a part or form of itself that fits, such as
    // a component of a blueprint. A request for a plain Object takes the first as it is.
    for (size_t i : found) {
        Object* asset = load(i);
        if (!asset || &wanted == &Type::of<Object>()) return asset;
        auto* kind = AssetKind::of(pack_->assets()[i].type);
        if (Object* other = kind ? kind->as(*asset, wanted) : static_cast<Asset*>(asset)->as(wanted))
            return other;
    }
    return nullptr;
}

Object* Bundle::load(size_t asset) {
    // Asked before isBroken_, so an asset that outlived an earlier bundle of this name is used
    // again without reading the pack.
    if (Object* known = AssetTable::find(place(asset))) return known;
    if (isBroken_[asset]) return nullptr;
    try {
        return make(asset);
    } catch (const std::exception& error) {
        Log::error(std::string(pack_->assets()[asset].path) + ": " + error.what(), name());
        // make() may have entered the asset in the table before it failed; left there, the
        // half-filled object would be handed out by the next request.
        AssetTable::endIfLoaded(place(asset));
        isBroken_[asset] = true;
        // An unknown class, for example, is a plain Error: it is logged, but doesn't count as
        // damage to the bundle.
        if (dynamic_cast<const DamagedData*>(&error)) DamagedBundles::found.raise(name());
        return nullptr;
    }
}

// The table knows the asset before its fields are filled: others may refer to it in a circle.
Object* Bundle::make(size_t number) {
    auto& entry = pack_->assets()[number];
    ReadAhead::Block block = ReadAhead::take(*pack_, number);
    // Types with a kind of their own build their object themselves. They get a function to enter
    // it in the table, since they alone know when it exists.
    if (auto* kind = AssetKind::of(entry.type))
        return kind->read(block.fields, *this, [&](Object& made) { AssetTable::add(place(number), made); });
    const Type* type = Type::find(entry.type);
    // The class is tested before anything is made, because the static_cast below is valid for an
    // Asset only.
    Object* made = type && type->isA(Type::of<Asset>()) ? type->make() : nullptr;
    if (!made) throw Error("there is no asset class " + std::string(entry.type));
    Asset* asset = static_cast<Asset*>(made);
    AssetTable::add(place(number), *asset);
    std::filesystem::path path(entry.path);
    // The last part of the path without its ending: "ui/button_green" gives "button_green".
    asset->name = path.stem().string();
    FieldReader(*this).fill(*asset, *type, block.fields);
    auto* texture = block.pixels.empty() ? nullptr : dynamic_cast<Texture*>(asset);
    // Width and height come from the fields, so this has to follow fill(). Ready pixels are taken
    // if their number fits, 2048 for 64 by 32; otherwise the asset gets its packed bytes, if it
    // has some.
    if (texture && block.pixels.size() == size_t(texture->width) * texture->height) {
        texture->pixels() = std::move(block.pixels);
        texture->apply();
    } else if (entry.bytes.size) {
        asset->onBytes(std::move(block.bytes));
    }
    // Comes last, so the asset can rely on its fields and its pixels or bytes.
    asset->onLoaded();
    return asset;
}

Object* Bundle::follow(const AssetLink& link, const Type& wanted) {
    auto [bundle, path] = link.parts();
    // "ui:button" looks in the bundle "ui", plain "button" in this one.
    Ref<Bundle> home = bundle.empty() ? this : named(bundle);
    if (!home) {
        Log::warning("bundle " + std::string(bundle) + " isn't open", name());
        return nullptr;
    }
    Object* found = home->load(path, wanted);
    auto isKnownAsBroken = [&](size_t asset) { return home->isBroken_[asset]; };
    // A broken asset was logged when its loading failed, so a second message is left out. The
    // numbers belong to the pack of home, which may be another than this one's.
    if (!found && std::ranges::none_of(home->pack_->find(path), isKnownAsBroken))
        Log::warning("no asset " + link.path, name());
    return found;
}

}
