// The lesson of the long press: the camera goes to a thing, a hint and an arrow show where to hold the finger, until the
// panel for its looks opens. Meanwhile only that thing can be touched. Each step is told as a game event.
#pragma once

#include "engine/base/Lock.h"
#include "engine/ui/IPointer.h"
#include "engine/ui/Label.h"
#include "lobby/Events.h"
#include "lobby/world/objects/IsoAlive.h"
#include "ui/tweens/PropertyTweeners.h"

namespace game {

class SelectUIChangeTutorial : public Scriptlet, public virtual IPointer {
public:
    std::string tutorialTarget, tutorialClickTarget; // at which the hint points; what has to be pressed
    std::string characterName;                       // comes along, if there is such a person
    int posX = 0, posY = 0;                          // the tile for that person
    float direction = 0;
    Ref<UITweener> mainTweener; // of the hint; forwards: in
    Ref<SceneNode> blob;        // the hint
    Ref<TweenPosition> arrow;
    Ref<Label> tutorialLabel;
    std::string secondBlobText = "selectui_change_hint2"; // after a press that was too short
    Ref<SceneNode> blocker;                               // takes all touches

    bool canBeShown() const; // it never was, to this player
    void startTutorial();    // without its thing, or when that has no looks yet, nothing happens
    bool isWaiting() const { return blob->isActive() && blocker->isActive(); } // for the long press

    void onDown(const PointerEvent&) override;
    void onUp(const PointerEvent&) override;

    void onCreate() override;
    static void describe(Describe<SelectUIChangeTutorial>&);

private:
    static constexpr const char* wasShownPref = "selectUIChangeTutorialWasShown";

    Steplet teach();
    Steplet bring(Ref<IsoAlive> person);
    Steplet lookAt(Ref<SceneNode> target);
    void showHint();
    Steplet followPress();
    bool isOnTarget(Vec2 point) const;
    Vec2 measurePress(); // gives the point of the ground under the finger
    void endPress();
    void onSelectUIShown();
    void onSelectUIHidden();
    void stopTutorial();
    void tell(const std::string& step) const;

    Steplet lesson_;
    bool isRunning_ = false;
    bool wasPressed_ = false; // the press reached the thing
    std::optional<SelectUITutorialUserClick> click_;
    Vec2 pressedAt_; // on the screen
    double pressedSince_ = 0;
    std::vector<Lock> locks_; // of all that has to wait for its end
};

}
