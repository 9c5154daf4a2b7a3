/*
 * Each frame turns the downloader's count of operations left and the bytes of the current one into
 * a single progress number, and draws the bar and the label from it. onStart() fixes the total
 * against which later frames measure. The kept number only grows, and its growth is also the sign
 * of life: after hangTime without any, question_ asks the player what to do, and new progress
 * closes that popup again.
 */
#include "app/bundles/download/DownloadingSceneView.h"

#include "app/bundles/download/AssetBundleDownloader.h"
#include "app/bundles/download/DownloadingSceneController.h"
#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/scene/Time.h"
#include "ui/popups/QuestionPopupInvoker.h"

namespace game {

DESCRIBE(DownloadingSceneView) {
    using V = DownloadingSceneView;
    d.base<Scriptlet>();
    d.field("progressBar", &V::progressBar);
    d.field("progressLabel", &V::progressLabel);
    d.field("noInternetPopup", &V::noInternetPopup).tag("names", "popups");
}

void DownloadingSceneView::onStart() {
    auto& bundle = DownloadingSceneController::instance()->currentBundle();
    // At least 1 even when nothing is left to fetch, because onFrame() divides by it.
    totalOperations_ = std::max(1, AssetBundleDownloader::instance()->numOperationsUpTo(bundle));
    lastTime_ = Time::real();
}

void DownloadingSceneView::onFrame() {
    auto controller = DownloadingSceneController::instance();
    auto downloader = AssetBundleDownloader::instance();
    int left = downloader->numOperationsUpTo(controller->currentBundle());
    double total = downloader->currentOperationTotal();
    double share = total > 0 ? downloader->currentOperationProgress() / total : 0;
    // Counted in operations, not bytes: with 4 in all, 2 left and half of the current one here, it
    // is 4 - 2 + 0.5 = 2.5.
    double progress = totalOperations_ - left + share;
    if (controller->completed()) progress = totalOperations_;
    if (progress > lastProgress_) {
        lastProgress_ = progress;
        lastTime_ = Time::real();
        if (question_.isRunning()) closeQuestion();
    }
    // Between two attempts there is no progress; neither the boat nor the number goes back.
    show(lastProgress_ / totalOperations_);
    bool isLost = Time::real() - lastTime_ > hangTime;
    // In the same example this is operation 3 of 4, and its percentage is (2.5 - 3 + 1) * 100 =
    // 50. With none left the sum would give 5, so the clamp holds it at 4.
    int number = std::clamp(totalOperations_ - left + 1, 1, totalOperations_);
    int percent = std::clamp(int(std::lround((lastProgress_ - number + 1) * 100)), 0, 100);
    progressLabel->text = isLost
                              ? Localization::get("no_connection")
                              : Localization::get("downloading") + "... (" + std::to_string(number) + "/" +
                                    std::to_string(totalOperations_) + ") " + std::to_string(percent) + "%";
    if (isLost && !question_.isRunning()) question_ = startSteplet(onNoInternet());
}

void DownloadingSceneView::show(double share) {
    constexpr double speed = 3;
    // Covers a part of the remaining way in each frame, 30% of it after 0.1 seconds. The limit of
    // 1 keeps a long frame from carrying the bar past its goal.
    shown_ += (share - shown_) * std::min(1.0, speed * Time::unscaledDelta());
    progressBar->setSilently(float(shown_));
}

void DownloadingSceneView::closeQuestion() {
    auto popups = D::i<IPopupManager>();
    if (popups->isPopupActive(noInternetPopup)) popups->closePopup(popups->activePopup());
}

Steplet DownloadingSceneView::onNoInternet() {
    auto question =
        D::i<QuestionPopupInvoker>()->customPopupAsk(noInternetPopup, {"network_error", "retry", "later"});
    co_yield question.steplet();
    // The wait begins anew with the answer; with the old time the next frame would still count the
    // connection as lost and ask again at once.
    lastTime_ = Time::real();
    if (question.result() == Value(1))
        DownloadingSceneController::instance()->goOnWithoutIt();
    else
        AssetBundleDownloader::instance()->tryAgain();
}

}
