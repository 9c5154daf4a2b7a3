// Runs the stages of the start one after another, and shows how far it has come once that takes longer. A stage that fails is
// explained to the player and tried again.
#pragma once

#include "app/startup/LoadingStage.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "ui/view/OnOffObjects.h"

namespace game {

class LoaderView : public Scriptlet {
public:
    std::vector<Ref<LoadingStage>> stages;
    std::vector<float> stageLengths; // the share of each in the bar
    Ref<Slider> loadingProgressBar;
    Ref<Label> loadingProgressLabel;
    std::string loadingProgressLabelStr = "{0} %";
    Ref<SceneNode> loading;      // bar and dots
    double patience = 1;         // seconds without them
    double loadingPeriod = 1;    // seconds in which a stage that doesn't know its progress…
    float loadingStep = 0.01f;   // …moves the bar so far
    OnOffObjects loadingObjects; // on when all is done

    static Ref<LoaderView> instance(); // the last one that started, as long as it is there
    bool isAllStagesLoaded() const { return currentStage_ == stages.size(); }
    void updateLoadingProgressBar(float progress); // never goes back

    void onStart() override;
    void onFrame() override;
    static void describe(Describe<LoaderView>&);

protected:
    virtual void onSuccessLoading() {}

private:
    void runStage();
    void onStageFinished();
    void onStageFailed(const std::string& reason);
    Steplet askToTryAgain(std::string reason);
    float progressOfStage() const;

    size_t currentStage_ = 0;
    double viewStart_ = 0, stageStart_ = 0;
};

}
