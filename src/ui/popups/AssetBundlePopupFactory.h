// Makes popups from whatever bundle their templates are in.
#pragma once

#include "ui/popups/PopupsList.h"
#include "ui/popups/ResourcesPopupFactory.h"

namespace game {

class AssetBundlePopupFactory : public ResourcesPopupFactory {
public:
    std::vector<std::string> preloadedPopups; // by name: their templates are loaded early, and kept

    bool showGuiLocker(const std::string& name) const override {
        return PopupsList::instance()->getInfoByName(name).showLockGui;
    }
    bool isPopupExist(const std::string& name) const override {
        return PopupsList::instance()->isPopupExist(name);
    }

    void onStart() override { startSteplet(preload()); }
    static void describe(Describe<AssetBundlePopupFactory>&);

protected:
    Steplet loadAsset(std::string name) override;

private:
    Steplet preload();
    Steplet waitForPreloaded(std::string name);
    static Steplet loadFromBundle(std::string name);

    std::map<std::string, Ref<SceneNode>> preloaded_;
};

// Comes with a bundle and makes the one popup that is in it.
class SpecificAssetBundlePopupFactory : public ResourcesPopupFactory {
public:
    std::string bundleName, path;

    bool isPopupExist(const std::string&) const override { return true; }
    static void describe(Describe<SpecificAssetBundlePopupFactory>&);

protected:
    Steplet loadAsset(std::string name) override;
};

}
