/*
 * Adds the version text and the step to the next scene to the staged loading screen. The play
 * button and the end of the last stage both lead to goToNextScene(), where a shared flag lets the
 * first one through.
 */
#include "app/startup/SimpleLoaderView.h"

#include "app/startup/Events.h"
#include "core/eventbus/GameEvents.h"
#include "core/i18n/Localization.h"
#include "core/util/PerformanceEstimater.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"

namespace game {

DESCRIBE(SimpleLoaderView) {
    d.base<LoaderView>();
    d.field("versionLabel", &SimpleLoaderView::versionLabel);
    d.field("versionLocalizationKey", &SimpleLoaderView::versionLocalizationKey);
    d.call("OnPlayButtonClicked", &SimpleLoaderView::onPlayButtonClicked);
}

void SimpleLoaderView::onStart() {
    // Starts the stages; if all of them finish inside this call, goToNextScene() has run before
    // the lines below.
    LoaderView::onStart();
    if (versionLabel)
        versionLabel->text = Text::format(Localization::get(versionLocalizationKey), Device::appVersion());
    notify(PreloaderEntered(Text::toText(PerformanceEstimater::getLevel())));
}

void SimpleLoaderView::goToNextScene() {
    if (std::exchange(wentToNextScene_, true)) return;
    notify(NextSceneAsked());
    destroy(node());
}

}
