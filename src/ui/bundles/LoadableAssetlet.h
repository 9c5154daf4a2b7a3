// A data asset of which there is one, and which lies in a bundle. Where, says the built-in asset that is named after its
// class, with "Settings" behind it.
//
//   class PicturesList : public LoadableAssetlet<PicturesList> { … };
//   if (auto pictures = PicturesList::instance()) …
#pragma once

#include "core/ports/ILoadedBundles.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/AssetletSettings.h"

namespace game {

template<class T> class LoadableAssetlet : public Assetlet {
public:
    static Ref<T> instance() { // absent as long as it can't be had
        static Ref<T> instance;
        auto bundles = D::i<ILoadedBundles>();
        auto settings = instance ? nullptr : AssetletSettings::getSettings(Type::of<T>());
        if (settings && bundles) instance = bundles->template loadAssetFromBundle<T>(settings->link);
        return instance;
    }
};

}
