/*
 * Runs one steplet that loads a banner in the lobby and destroys it in a level. It starts once the
 * game parameters are loaded, and again at each change of them, with the start delay read anew. It
 * ends when the profile no longer wants banners.
 */
#include "outreach/adverts/BannerController.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/ports/IDialogueController.h"
#include "core/registry/ComponentProvider.h"
#include "data/parameters/GameParameters.h"
#include "goods/adverts/AdHistory.h"
#include "goods/adverts/AdvertisementManager.h"
#include "telemetry/analytics/TimeInApp.h"

namespace game {

DESCRIBE(BannerController) {
    d.base<Scriptlet>();
    d.field("BannerLocation", &BannerController::bannerLocation);
}

void BannerController::onCreate() {
    ComponentProvider::registerComponent<BannerController>(this);
    startSteplet(start());
}

Steplet BannerController::start() {
    auto parameters = D::i<GameParameters>();
    for (; !parameters || !parameters->isLoaded(); parameters = D::i<GameParameters>()) co_yield nullptr;
    listen(parameters->onChanged, {this, &BannerController::updateParameters});
    updateParameters();
}

void BannerController::updateParameters() {
    bannerStartTimeout_ =
        D::i<GameParameters>()->data()["ads"]["banner"]["bottom"].getInt("start", defaultStartTimeout);
    // The old steplet stops first, or two of them would load banners side by side.
    showing_.stop();
    showing_ = startSteplet(show());
}

Steplet BannerController::show() {
    auto isIn = [](SceneType type) { return SceneLoaderManager::activeSceneType() == type; };
    bannersAreShowing_ = false;
    while (!isIn(SceneType::Lobby)) co_yield nullptr;
    auto time = D::i<TimeInApp>();
    // The delay counts from when the lobby was found: with 60 seconds and a first reading of 130,
    // the loop below starts at 190.
    for (double start = time->leftTime(); time->leftTime() - start < bannerStartTimeout_;) co_yield nullptr;
    // The pause sits in the loop's head, so that continue waits, too, instead of spinning.
    for (;; co_yield nullptr) {
        auto adverts = D::i<AdvertisementManager>();
        auto people = D::i<IDialogueController>();
        auto profile = AdHistory::profile();
        if (!adverts || !profile) continue;
        bool isOver = !profile->showBannerAds();
        if (bannersAreShowing_ && (isOver || isIn(SceneType::InGame))) {
            adverts->destroyBanner();
            bannersAreShowing_ = false;
        }
        // Comes after the banner was destroyed; otherwise this steplet would end and leave it
        // standing.
        if (isOver) co_return;
        if (!bannersAreShowing_ && isIn(SceneType::Lobby) && !(people && people->isConversationActive())) {
            adverts->loadBanner(bannerLocation, BannerSize::Smart, BannerPosition::Bottom);
            bannersAreShowing_ = true;
        }
    }
}

}
