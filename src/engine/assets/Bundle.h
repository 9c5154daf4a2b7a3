// An open file of packed assets. Each asset is loaded once and shared. Paths ignore letter case, their ending may be
// left out, and any picture ending finds a picture. A damaged asset is reported once and is absent from then on.
#pragma once

#include "engine/assets/AssetLoad.h"
#include "engine/assets/BundleLoad.h"
#include "engine/assets/Pack.h"

namespace engine {

class Bundle : public Object {
public:
    // Absent when the file can't be read, and when a bundle of that name is already open. `offset`: where the bundle
    // starts in the file.
    static Ref<Bundle> open(const std::string& file, uint64_t offset = 0);
    static BundleLoad openAsync(std::string file, uint64_t offset = 0);
    static Ref<Bundle> named(std::string_view name); // among the open ones

    std::string name() const { return std::string(pack_->name()); }
    std::vector<std::string> paths() const;
    bool has(std::string_view path) const { return !pack_->find(path).empty(); }

    // Absent when there is none, or no T. A component class finds a component of a blueprint, Texture a picture.
    template<class T = Object> Ref<T> load(std::string_view path) {
        return Ref<Object>(load(path, Type::of<T>())).template as<T>();
    }
    AssetLoad loadAsync(std::string path); // a missing one is told in a later frame, too

    // Destroys its assets as well, or leaves those alive that were loaded: a bundle of the same name that is opened
    // later hands them out again.
    void unload(bool withAssets);

    // For the engine. Null when there is no such asset.
    Object* load(std::string_view path, const Type& wanted);
    Object* follow(const AssetLink& link, const Type& wanted); // a broken one is a warning
    const std::shared_ptr<Pack>& pack() const { return pack_; }
    static const std::vector<Ref<Bundle>>& all(); // the open ones
    static std::vector<std::shared_ptr<Pack>> packs();
    static void unloadAll();

private:
    explicit Bundle(std::shared_ptr<Pack> pack) : pack_(std::move(pack)), isBroken_(pack_->assets().size()) {}
    static Ref<Bundle> add(std::shared_ptr<Pack> pack);
    Object* load(size_t asset);
    Object* make(size_t asset);
    std::string place(size_t asset) const { return name() + ":" + std::string(pack_->assets()[asset].path); }

    std::shared_ptr<Pack> pack_;
    std::vector<bool> isBroken_;
};

}
