/*
 * Runs the stages by index: runStage() starts the current one, its finished event moves the index
 * on, and its failed event asks the player and starts the same one again. When the index has
 * passed the last stage, the bar is filled and onSuccessLoading() is called. Meanwhile onFrame()
 * works out the bar's position from the stage lengths and the progress of the current stage.
 */
#include "app/startup/LoaderView.h"

#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"
#include "ui/popups/QuestionPopupInvoker.h"

namespace game {

DESCRIBE(LoaderView) {
    d.base<Scriptlet>();
    d.field("stages", &LoaderView::stages);
    d.field("stageLengths", &LoaderView::stageLengths);
    d.field("loadingProgressBar", &LoaderView::loadingProgressBar);
    d.field("loadingProgressLabel", &LoaderView::loadingProgressLabel);
    d.field("loadingProgressLabelStr", &LoaderView::loadingProgressLabelStr);
    d.field("loading", &LoaderView::loading);
    d.field("patience", &LoaderView::patience);
    d.field("loadingPeriod", &LoaderView::loadingPeriod);
    d.field("loadingStep", &LoaderView::loadingStep);
    d.field("loadingObjects", &LoaderView::loadingObjects);
}

static Ref<LoaderView> latest;

Ref<LoaderView> LoaderView::instance() { return latest; }

void LoaderView::onStart() {
    latest = this;
    viewStart_ = Time::real();
    // All handlers are added before the first stage starts, because a stage may raise its event
    // inside startStage().
    for (auto& stage : stages) {
        stage->stageFinished.add({this, &LoaderView::onStageFinished});
        stage->stageFailed.add({this, &LoaderView::onStageFailed});
    }
    runStage();
}

void LoaderView::runStage() {
    stageStart_ = Time::real();
    if (!isAllStagesLoaded()) return stages[currentStage_]->startStage();
    updateLoadingProgressBar(1);
    loadingObjects.on();
    onSuccessLoading();
}

void LoaderView::onStageFinished() {
    ++currentStage_;
    runStage();
}

void LoaderView::onStageFailed(const std::string& reason) { startSteplet(askToTryAgain(reason)); }

// Takes the reason by value, as the steplet goes on after the event that brought it is over.
Steplet LoaderView::askToTryAgain(std::string reason) {
    auto question = D::i<QuestionPopupInvoker>()->localizedAsk({reason, "retry"});
    co_yield question.steplet();
    runStage();
}

void LoaderView::onFrame() {
    if (isAllStagesLoaded()) return;
    if (loading && Time::real() - viewStart_ > patience) loading->setActive(true);
    // Sums the lengths of the finished stages. With lengths 0.2 and 0.8 and the second stage half
    // done, the bar stands at 0.2 + 0.5 * 0.8 = 0.6.
    float start = std::accumulate(stageLengths.begin(), stageLengths.begin() + long(currentStage_), 0.f);
    updateLoadingProgressBar(start + progressOfStage() * stageLengths[currentStage_]);
}

float LoaderView::progressOfStage() const {
    auto& stage = stages[currentStage_];
    if (auto provider = stage.as<ILoadingProgressProvider>())
        return std::clamp(provider->progress(), 0.f, 1.f);
    // With the default period and step, 5 seconds cover 0.05 of the bar; in a stage of length 0.2
    // that is a quarter of it. A length below loadingStep, even 0, is replaced by loadingStep in
    // the division. The result stops at 1 until the stage reports its end.
    float covered = float((Time::real() - stageStart_) / loadingPeriod) * loadingStep;
    return std::min(covered / std::max(stageLengths[currentStage_], loadingStep), 1.f);
}

void LoaderView::updateLoadingProgressBar(float progress) {
    if (!loadingProgressBar || progress <= loadingProgressBar->value()) return;
    loadingProgressBar->setValue(progress);
    if (loadingProgressLabel)
        loadingProgressLabel->text =
            Text::format(loadingProgressLabelStr, int(std::lround(loadingProgressBar->value() * 100)));
}

}
