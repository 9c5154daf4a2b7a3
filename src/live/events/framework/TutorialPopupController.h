// Leads the player through an event's window once: one step after another, each until it was seen.
#pragma once

#include "live/events/framework/ClickableSceneNodeTutorial.h"

namespace game {

class TutorialPopupController : public Scriptlet {
public:
    std::vector<Ref<ClickableSceneNodeTutorial>> tutorials;

    void setup(const Ref<BaseSinglePlayerEvent>& event);
    void run(); // from the first step that the player hasn't had; one that isn't due yet holds up the others
    bool isTutorialRunned() const { return bool(step_); }
    bool isLeft() const { return isLeft_; } // by Back: none comes until the window opens again
    bool isAllTutorialsCompleted() const { return isAllTutorialsCompleted_; }

    void onDisable() override { isCovered_ = true; }
    static void describe(Describe<TutorialPopupController>&);

private:
    void onStepEnded(const Ref<AbstractLobbyTutorial>& step);

    Ref<BaseSinglePlayerEvent> singleEvent_;
    Ref<AbstractLobbyTutorial> step_; // that the player sees
    bool isLeft_ = false, isCovered_ = false, isAllTutorialsCompleted_ = false;
};

}
