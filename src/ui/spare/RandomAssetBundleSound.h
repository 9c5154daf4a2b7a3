// Several clips of bundles, of which each play takes one by chance.
#pragma once

#include "ui/spare/AssetBundleSound.h"

namespace game {

class RandomAssetBundleSound : public AssetBundleSound {
public:
    std::vector<AssetReference> links;

    bool isLoaded() const override; // all of them
    void play() override;
    void load() override;
    Steplet loadAndPlaySteplet() override;

    void onCreate() override;
    static void describe(Describe<RandomAssetBundleSound>&);

protected:
    Steplet loadingSteplet() override;

private:
    void randomizeLink();

    std::vector<Ref<AudioClip>> clips_; // one a link
};

}
