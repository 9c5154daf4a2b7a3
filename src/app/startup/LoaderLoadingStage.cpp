/*
 * Makes a Loader usable as a stage: its two outcomes become the stage's events, and init() runs on
 * the first start only, so a retry just repeats load().
 */
#include "app/startup/LoaderLoadingStage.h"

namespace game {

DESCRIBE(LoaderLoadingStage) {
    d.base<LoadingStage>();
    d.field("loader", &LoaderLoadingStage::loader);
}

void LoaderLoadingStage::startStage() {
    if (!std::exchange(isInited_, true)) {
        loader->successLoadingEventHandler.add({this, [this] { stageFinished.raise(); }});
        loader->failedLoadingEventHandler.add(
            {this, [this](const std::string& reason) { stageFailed.raise(reason); }});
        loader->init();
    }
    loader->load();
}

}
