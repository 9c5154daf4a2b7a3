/*
 * A steplet started at init writes two labels: once when the level manager has loaded, then in
 * each frame while the updater is loading, and a last time when that ends. After that one load the
 * steplet is over and the labels keep their texts.
 */
#include "tools/debug/player/DebugToolLevelsLoadingView.h"

#include "app/focus/ServerIngameModelsUpdater.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "models/catalogue/RuxaLevelManager.h"

namespace game {

DESCRIBE(DebugToolLevelsLoadingView) {
    d.base<BaseDebugComponent>();
    d.field("label", &DebugToolLevelsLoadingView::label);
    d.field("isMainSeasonLoadedLabel", &DebugToolLevelsLoadingView::isMainSeasonLoadedLabel);
}

Steplet DebugToolLevelsLoadingView::follow() {
    co_yield nullptr;
    while (!RuxaLevelManager::instance() || !RuxaLevelManager::instance()->isLoaded()) co_yield nullptr;
    refresh();
    while (!D::i<ServerIngameModelsUpdater>() || !D::i<ServerIngameModelsUpdater>()->isLoading())
        co_yield nullptr;
    while (D::i<ServerIngameModelsUpdater>()->isLoading()) {
        refresh();
        co_yield nullptr;
    }
    refresh();
}

void DebugToolLevelsLoadingView::refresh() {
    auto updater = D::i<ServerIngameModelsUpdater>();
    // With 10 in the queue and the index at 3, 7 are left. Without an updater the number is 0.
    int left = updater ? updater->loadingQueueSize() - updater->loadingIndex() : 0;
    if (label) label->text = Text::format("Left to update levels: {0}", left);
    if (isMainSeasonLoadedLabel)
        isMainSeasonLoadedLabel->text =
            updater && updater->isMainSeasonLoaded() ? "Main season is loaded" : "Main season is not loaded";
}

}
