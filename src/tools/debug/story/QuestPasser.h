// Ends quests that are open, that the player's stars pay for, or all of this day.
#pragma once

#include "data/resources/ResourceUserData.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "tools/debug/DebugSceneDependedTool.h"

namespace game {

class QuestPasser : public DebugSceneDependedTool {
public:
    Ref<Label> starsText; // its text in the scene stands before the stars
    Ref<Button> skipAvailableQuestsButton, spendAllStarsButton, skipCurrentLocationButton;

    void skipAvailableQuests();
    void spendAllStars();
    void skipCurrentLocation();

    static void describe(Describe<QuestPasser>&);

protected:
    void init() override;
    Steplet loadingSteplet() override { co_return; }
    void turnOff() override {}

private:
    void showStars();

    std::shared_ptr<ResourceUserData> stars_;
    std::string caption_;
};

}
