// Moves what stands on the screen of a conversation: portraits slide in from their sides when somebody comes, and out
// when they go; a postcard flies in, and a bubble to whoever speaks. It also says how speaker and listener look.
//
// It follows the lines of the scene's screen. Movements that the template has no tweener for are left out.
#pragma once

#include "dialogue/ui/base/AbstractDialogueUI.h"
#include "engine/base/Colour.h"
#include "engine/base/Curve.h"
#include "engine/base/OrderedMap.h"
#include "engine/motion/Tween.h"
#include "ui/tweens/PropertyTweeners.h"

namespace game {

class SubtitleControls;

class DialogueUITweenController : public Scriptlet {
public:
    struct TweenSettings { // of a movement and its way back, which begins where the first one ends
        float forwardDuration = 0, forwardDelay = 0, reverseDuration = 0, reverseDelay = 0; // seconds
        Curve curveForward = Curve::linear(0, 0, 1, 1), curveReverse = Curve::linear(0, 0, 1, 1);
        float forwardFromX = 0, forwardFromY = 0, forwardToX = 0, forwardToY = 0, reverseToX = 0,
              reverseToY = 0;
        static void describe(Describe<TweenSettings>&);
    };

    TweenSettings persScaleSettings; // of portraits: forward those who speak, reverse those who listen
    Colour persColor;                // of those who listen
    // Slides of portraits. One who takes another's place waits until that one has left.
    TweenSettings leftActorPositionSettings, rightActorPositionSettings;
    float additionalDelayIfCharacterChanged = 0;

    Ref<SceneNode> leftTail, rightTail; // of the bubble
    Ref<TweenPosition> messengerPosition, phonePosition, phoneActorPosition;
    Ref<TweenScale> messengerScale, phoneScale;
    TweenSettings messengerPositionSettings, messengerScaleSettings, phonePositionSettings,
        phoneActorPositionSettings, phoneScaleSettings;

    bool isDialogueStarted() const { return !lastSpeakerName_.empty() || phoneActive_; }
    bool isPhoneActive() const { return phoneActive_; }

    void startCloseAnimation(Action<> onFinish);
    void startClosePhoneAnimation(Action<> onFinish);
    void clear(); // the next line begins a conversation

    void onCreate() override;
    void onStart() override;
    void onDisable() override { clear(); }
    static void describe(Describe<DialogueUITweenController>&);

private:
    SubtitleControls* subtitles() const;
    void onOpen(const std::shared_ptr<Subtitle>& subtitle);
    void moveActor(bool isLeft, const CharacterInfo* character);
    void place(const std::string& name, bool isLeft);
    void startActorTween(const std::string& name, bool isLeft, bool forward, double delay, Action<> onFinish);
    void startMessangerTween(bool forward, bool isLeft, Action<> onFinish);
    void startPhoneTween(bool forward, Action<> onFinish = {});

    Ref<AbstractDialogueUI> dialogueUI_;
    std::string lastSpeakerName_;
    std::string leftActor_, rightActor_; // who stands there
    OrderedMap<std::string, Tween> slides_;
    bool isMessengerLeft_ = true, phoneActive_ = false;
};

}
