// A settings asset of which there is one: a built-in data asset that is named like its class.
//
//   class ElementLooks : public SingletonAssetlet<ElementLooks> { public: std::vector<ElementLook> looks; … };
//   ElementLooks::instance()->looks                   content/resources/ElementLooks.asset.yaml
#pragma once

#include "core/game.h"
#include "engine/assets/Assetlet.h"
#include "engine/assets/Assets.h"
#include "engine/base/Describe.h"

namespace game {

template<class T> class SingletonAssetlet : public Assetlet {
public:
    // When the content has none, one with the values of a new object.
    static Ref<T> instance() {
        static Ref<T> instance;
        if (!instance) instance = Assets::load<T>(Type::of<T>().name());
        if (!instance) instance = new T;
        return instance;
    }
};

}
