// Fetches the bundles that don't ship, one after the other while the player plays. A bundle serves from the next change of
// scene on. What fails is tried again, for as long as the game runs; when all is there, files of older versions go.
#pragma once

#include "app/bundles/download/AssetBundleDownloadOrder.h"
#include "app/bundles/download/NetworkRequestDownloadOperation.h"
#include "core/registry/Singleton.h"

namespace game {

class AssetBundleDownloader : public Singleton<AssetBundleDownloader> {
public:
    Ref<AssetBundleDownloadOrder> downloadOrder; // absent: that of the build

    // Nothing holds the bundles up to this one back any more: the player waits for it.
    void forceDownload(const std::string& bundleName);
    int downloadForcedUpToIndex() const { return downloadForcedUpToIndex_; } // -1: none was

    void pause() { isPaused_ = true; }
    void resume() { isPaused_ = false; }
    void restart();  // from the first bundle on
    void tryAgain(); // now, in place of after the pause that follows a failure

    // Of the bundle that is under way, in bytes; 0 when there is none.
    double currentOperationProgress() const { return operation_ ? operation_->progress() : 0; }
    double currentOperationTotal() const { return operation_ ? operation_->total() : 0; }
    int completedOperations() const;
    // How many bundles have to come until this one is there; 0 for one that is, or never will be.
    int numOperationsUpTo(const std::string& bundleName) const;

    void onCreate() override;
    void onStart() override;
    static void describe(Describe<AssetBundleDownloader>&);

private:
    using Failure = IDownloadOperation::Failure;
    static constexpr int retriesBeforeSecondary = 2;
    static constexpr double longestPause = 60; // seconds between two attempts

    Steplet loadAndCacheBundles();
    Steplet loadInOrder();
    Steplet pauseBeforeStart();
    Steplet pauseDownloadIfNeeded(int index);
    Steplet pauseAfterFailure(Failure failure);
    std::string nameOf(const AssetBundleDownloadInfo& info) const;
    std::string getBundleUrl(const std::string& name) const;                      // empty: there is no server
    std::shared_ptr<IDownloadOperation> createOperation(const std::string& name); // null: there is no server
    void onLoaded(const std::string& name);
    void onFailed(const IDownloadOperation& operation);
    static void removeUnusedBundles();

    bool isDownloading_ = false, shouldRestart_ = false, isPaused_ = false;
    int downloadForcedUpToIndex_ = -1, currentOperationIndex_ = 0;
    std::shared_ptr<IDownloadOperation> operation_;
    std::shared_ptr<DownloadHandlerFile> part_; // of the bundle that is tried again
    int retries_ = 0, failures_ = 0;
    bool usesSecondServer_ = false, isTriedAgain_ = false, isRoomMissing_ = false;
};

}
