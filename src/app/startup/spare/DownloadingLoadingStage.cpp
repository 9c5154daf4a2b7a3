/*
 * Verifies the bundles and counts the operations left up to the current one. With none left it
 * finishes at once; otherwise it shows the view and waits, frame by frame, until the scene
 * controller has completed. Both ways end in finish().
 */
#include "app/startup/spare/DownloadingLoadingStage.h"

#include "app/bundles/download/AssetBundleDownloader.h"
#include "app/bundles/download/DownloadingSceneController.h"
#include "app/bundles/download/UserDataBundleVerifier.h"
#include "app/startup/Events.h"
#include "core/eventbus/GameEvents.h"

namespace game {

DESCRIBE(DownloadingLoadingStage) {
    d.base<LoadingStage>();
    d.field("downloadingView", &DownloadingLoadingStage::downloadingView);
}

static int operationsLeft() {
    return AssetBundleDownloader::instance()->numOperationsUpTo(
        DownloadingSceneController::instance()->currentBundle());
}

void DownloadingLoadingStage::startStage() {
    notify(DownloadingStarted());
    UserDataBundleVerifier::verify(SceneType::Unknown);
    // Fixed from here on, as progress() divides by it.
    totalOperations_ = operationsLeft();
    if (!totalOperations_) return finish();
    downloadingView->setActive(true);
    startSteplet(wait());
}

Steplet DownloadingLoadingStage::wait() {
    while (!DownloadingSceneController::instance()->completed()) co_yield nullptr;
    downloadingView->setActive(false);
    finish();
}

void DownloadingLoadingStage::finish() {
    notify(DownloadingFinished());
    stageFinished.raise();
}

float DownloadingLoadingStage::progress() const {
    // Before the start the count is 0 too, so that also reads as complete.
    if (!totalOperations_) return 1;
    auto downloader = AssetBundleDownloader::instance();
    double total = downloader->currentOperationTotal();
    double current = total > 0 ? downloader->currentOperationProgress() / total : 0;
    // With 4 operations at the start, 3 left and the current one half done: (4 - 3 + 0.5) / 4 =
    // 0.375.
    return float((totalOperations_ - operationsLeft() + current) / totalOperations_);
}

}
