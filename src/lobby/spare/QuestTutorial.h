// Shows the player where the tasks are.
#pragma once

#include "lobby/scenarios/AbstractLobbyTutorial.h"
#include "ui/popups/Popup.h"

namespace game {

class QuestTutorial : public AbstractLobbyTutorial {
public:
    static constexpr const char* questPopup = "QuestLog/questLogPopup";

    Ref<SceneNode> firstHint, blob; // at the button, and what is said there

    bool isTutorialCompleted() const override; // throws: nobody remembers it
    void onQuestButtonClicked();
    void onHintComplete() { completeTutorial(); }

    static void describe(Describe<QuestTutorial>&);

protected:
    void startTutorial() override { startSteplet(showHint()); }
    void markTutorialAsCompleted(bool) override {}

private:
    Steplet showHint();
    void onPopupOpened();

    bool clickAllowed_ = false;
};

}
