// Five stars to tap. Who gives four or five is led to the store, anybody else may say what is missing; both only where the build
// has an address for it.
//
//   RateUsPopup::ask("RatingPopup", {this, &Item::finishExecute});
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
        helpUsButtons;                        // before and after a choice
    std::vector<Ref<SceneNode>> notedButtons; // in place of the last ones where nobody can be told
    Ref<SceneNode> neverAskButton;

    // What the player says goes into the one record of all such questions.
    static void ask(const std::string& popupName, Action<> done = {});

    // The player's RateRecord comes first: what the player chooses is written there, and the opener stores it.
    void objectiveInit(const PopupArguments& arguments) override;
    void onRateButton();
    void onNeverAskClick();

    void onCreate() override;
    static void describe(Describe<RateUsPopup>&);

private:
    void choose(int stars);
    static bool canTell(); // the makers have an address

    int rating_ = 0;
    JSONNode record_ = JSONClass();
};

}
