// Shows the player the download of a bundle that is needed now, in the scene "Downloading", and then goes where the player
// wanted to.
//
//   if (DownloadingSceneController::instance()->runBundleDownloading("cape", SceneType::Lobby)) return; // it comes first
#pragma once

#include "core/registry/Singleton.h"
#include "core/settings/ScenesContainer.h"

namespace game {

class DownloadingSceneController : public Singleton<DownloadingSceneController> {
public:
    // False when there is nothing to wait for. With `returnTo` Unknown the caller shows the download, and no scene changes;
    // without `startLoading` nothing happens but the answer.
    bool runBundleDownloading(const std::string& bundleName, SceneType returnTo, bool startLoading = true);
    // The same for the one that comes last.
    bool runBundlesDownloading(const std::vector<std::string>& bundleNames, SceneType returnTo);

    const std::string& currentBundle() const { return currentBundle_; } // empty: none is shown
    bool completed() const;
    void goOnWithoutIt(); // to the lobby

    void onCreate() override;
    static void describe(Describe<DownloadingSceneController>&);

private:
    void onSceneLoaded();
    Steplet returnWhenItIsThere();

    std::string currentBundle_;
    SceneType returnTo_ = SceneType::Unknown;
};

}
