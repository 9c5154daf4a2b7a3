// Data assets that hand out others by name: the i-th name means the i-th asset.
#pragma once

#include "core/game.h"
#include "engine/assets/Assetlet.h"
#include "engine/assets/Sprite.h"

namespace game {

template<class AssetType> class TypedAssetsStorage : public Assetlet {
public:
    std::vector<Ref<AssetType>> assets;
    std::vector<std::string> assetNames;

    size_t length() const { return assets.size(); }
    const Ref<AssetType>& item(size_t index) const { return assets.at(index); }
    // Absent for an unknown name, and for every name when there aren't as many as assets.
    Ref<AssetType> item(std::string_view name) const {
        int index = assetNames.size() == assets.size() ? indexByName(name) : -1;
        return index < 0 ? nullptr : assets[size_t(index)];
    }
    int indexByName(std::string_view name) const { // -1: there is none
        auto found = std::ranges::find(assetNames, name);
        return found == assetNames.end() ? -1 : int(found - assetNames.begin());
    }
};

// With something else beside each asset. Where that is missing, one with the values of a new object.
template<class AssetType, class PropertyType> class TypedAssetsStorageWithProperty
    : public TypedAssetsStorage<AssetType> {
public:
    std::vector<PropertyType> properties;

    const PropertyType& getProperty(int index) const {
        static const PropertyType defaultPropertyValue;
        return index >= 0 && size_t(index) < properties.size() ? properties[size_t(index)]
                                                               : defaultPropertyValue;
    }
    const PropertyType& getProperty(std::string_view assetName) const {
        return getProperty(this->indexByName(assetName));
    }
};

class AssetsStorage : public TypedAssetsStorage<Object> {
public:
    static void describe(Describe<AssetsStorage>&);
};

// Of pictures. A texture counts as a sprite that shows the whole of it.
class SpritesStorage : public AssetsStorage {
public:
    virtual Ref<Sprite> sprite(std::string_view name) const;
    Ref<Sprite> sprite(size_t index) const { return sprite(assetNames.at(index)); }

    static void describe(Describe<SpritesStorage>&);
};

// Here it doesn't.
class RealSpritesStorage : public SpritesStorage {
public:
    using SpritesStorage::sprite;
    Ref<Sprite> sprite(std::string_view name) const override { return item(name).as<Sprite>(); }

    static void describe(Describe<RealSpritesStorage>&);
};

}
