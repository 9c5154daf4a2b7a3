// Puts a copy of a template from a bundle below itself, and hands it a value before it starts. The template needs a
// component that is an IInjectableOf<T>.
#pragma once

#include "core/ports/ILoadedBundles.h"
#include "core/registry/ComponentProvider.h"
#include "core/util/IInjectableOf.h"
#include "ui/bundles/AssetReference.h"

namespace game {

template<class T> class AbstractDependedObjectLoader : public Scriptlet {
public:
    PathAndBundleNamePair pathToBlueprint;
    bool autoLoad = true;        // when it is enabled
    Ref<SceneNode> objectParent; // absent: the own node

    Steplet load() {
        auto bundles = D::i<ILoadedBundles>();
        if (loaded_ || !bundles || !bundles->existsCurrentOrIncludedBundle(pathToBlueprint.assetBundleName))
            co_return;
        T value = getDependedComponent();
        if (!value) co_return;
        AssetReference reference(pathToBlueprint);
        co_yield reference.loadAssetAsyncSteplet();
        auto blueprint = reference.template asset<SceneNode>();
        if (loaded_ || !blueprint || !blueprint->template get<IInjectableOf<T>>()) co_return;
        // Switched off until it has the value: its start hook counts on that.
        bool isActive = blueprint->isActive();
        blueprint->setActive(false);
        auto copy = instantiate(blueprint, objectParent ? objectParent : node());
        blueprint->setActive(isActive);
        copy->template get<IInjectableOf<T>>()->inject(value);
        copy->setActive(true);
        loaded_ = true;
    }

    void onEnable() override {
        if (autoLoad) startSteplet(load());
    }

    template<class Loader> static void describeFields(Describe<Loader>& d) {
        d.template base<Scriptlet>();
        d.field("pathToBlueprint", &Loader::pathToBlueprint);
        d.field("autoLoad", &Loader::autoLoad);
        d.field("objectParent", &Loader::objectParent);
    }

protected:
    virtual T getDependedComponent() = 0; // nothing: there is nothing to load

private:
    bool loaded_ = false;
};

}
