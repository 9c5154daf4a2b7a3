// The lesson of the long press, for whoever has never done one: the camera goes to a thing, a finger presses on it, and a
// bubble beside it says what that does. It goes after a while or with any touch, and nothing waits for it. Each step is told
// as a game event.
#pragma once

#include "engine/ui/Label.h"
#include "lobby/Events.h"
#include "lobby/objects/IsoAlive.h"
#include "ui/tweens/PropertyTweeners.h"

namespace game {

class SelectUIChangeTutorial : public Scriptlet {
public:
    std::string tutorialTarget, tutorialClickTarget; // at which the hint points; what has to be pressed
    std::string characterName;                       // comes along, if there is such a person
    int posX = 0, posY = 0;                          // the tile for that person
    float direction = 0;
    Ref<UITweener> mainTweener; // of the hint; forwards: in
    Ref<SceneNode> blob;        // the hint
    Ref<TweenPosition> arrow;   // the finger
    Ref<Label> tutorialLabel;
    std::string secondBlobText = "selectui_change_hint2"; // after a press that was too short
    double patience = 6;                                  // seconds

    bool canBeShown() const; // the player doesn't know yet
    void startTutorial();    // without its thing, or when that has no looks yet, nothing happens
    bool isWaiting() const { return arrow->node()->isActive(); } // for the long press

    void onCreate() override;
    static void describe(Describe<SelectUIChangeTutorial>&);

private:
    static constexpr const char* wasShownPref = "selectUIChangeTutorialWasShown";

    Steplet teach();
    Steplet bring(Ref<IsoAlive> person);
    Steplet lookAt(Ref<SceneNode> target);
    void showHint(const SceneNode& target);
    Steplet followPresses();
    Steplet followPress();
    bool isOver() const;
    bool isOnTarget(Vec2 point) const;
    void onSelectUIShown(const ImageSelectShown& event);
    void hideHint();
    static void remember(); // that it needn't be shown again
    void tell(const std::string& step) const;

    Steplet lesson_;
    bool isDone_ = false;
    SelectUITutorialUserClick click_; // the last one
};

}
