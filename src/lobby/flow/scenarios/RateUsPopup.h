// Five stars to tap. Who gives four or five is led to the store, anybody else may say what is missing.
#pragma once

#include "core/json/JSONNode.h"
#include "engine/ui/Button.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class RateUsPopup : public VexelUIPopup {
public:
    std::string ratingFeedbackResource = "RatingFeedback/RatingFeedback";
    std::vector<Ref<SceneNode>> stars; // the bright ones
    std::vector<Ref<Button>> buttons;  // of each
    std::vector<Ref<SceneNode>> inactiveRateButtons, activeRateButtons,
        helpUsButtons; // before and after a choice
    Ref<SceneNode> neverAskButton;

    // The player's RateRecord comes first: what the player chooses is written there, and the opener stores it.
    void objectiveInit(const PopupArguments& arguments) override;
    void onRateButton();
    void onNeverAskClick();

    void onCreate() override;
    static void describe(Describe<RateUsPopup>&);

private:
    void choose(int stars);

    int rating_ = 0;
    JSONNode record_ = JSONClass();
};

}
