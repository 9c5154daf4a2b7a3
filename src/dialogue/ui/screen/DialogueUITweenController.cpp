/*
 * Hears of each line that the NPC's subtitle shows and moves bubble, postcard and portraits to
 * suit it. onOpen compares the line with what is remembered of the ones before (the last speaker,
 * who stands on either side, whether a card is up), and only a difference starts a movement.
 * Bubble and card use the tweeners of the template through play(), while portraits slide with
 * tweens kept by name in slides_. The closing animations send things on their way back and then
 * clear the memory, so that the next line counts as a first one.
 */
#include "dialogue/ui/screen/DialogueUITweenController.h"

#include "core/registry/SceneComponentProvider.h"
#include "dialogue/ui/screen/SubtitleControls.h"

namespace game {

DESCRIBE(DialogueUITweenController::TweenSettings) {
    using S = DialogueUITweenController::TweenSettings;
    d.field("forwardDuration", &S::forwardDuration);
    d.field("forwardDelay", &S::forwardDelay);
    d.field("curveForward", &S::curveForward);
    d.field("reverseDuration", &S::reverseDuration);
    d.field("reverseDelay", &S::reverseDelay);
    d.field("curveReverse", &S::curveReverse);
    d.field("forwardFromX", &S::forwardFromX);
    d.field("forwardFromY", &S::forwardFromY);
    d.field("forwardToX", &S::forwardToX);
    d.field("forwardToY", &S::forwardToY);
    d.field("reverseToX", &S::reverseToX);
    d.field("reverseToY", &S::reverseToY);
}

DESCRIBE(DialogueUITweenController) {
    using C = DialogueUITweenController;
    d.base<Scriptlet>();
    d.field("persScaleSettings", &C::persScaleSettings);
    d.field("persColor", &C::persColor);
    d.field("leftActorPositionSettings", &C::leftActorPositionSettings);
    d.field("rightActorPositionSettings", &C::rightActorPositionSettings);
    d.field("additionalDelayIfCharacterChanged", &C::additionalDelayIfCharacterChanged);
    d.field("leftTail", &C::leftTail);
    d.field("rightTail", &C::rightTail);
    d.field("messengerPosition", &C::messengerPosition);
    d.field("messengerScale", &C::messengerScale);
    d.field("messengerPositionSettings", &C::messengerPositionSettings);
    d.field("messengerScaleSettings", &C::messengerScaleSettings);
    d.field("phonePosition", &C::phonePosition);
    d.field("phoneActorPosition", &C::phoneActorPosition);
    d.field("phoneScale", &C::phoneScale);
    d.field("phonePositionSettings", &C::phonePositionSettings);
    d.field("phoneActorPositionSettings", &C::phoneActorPositionSettings);
    d.field("phoneScaleSettings", &C::phoneScaleSettings);
}

namespace {

void play(const Ref<PropertyTweener<Vec3>>& tweener, const DialogueUITweenController::TweenSettings& s,
          bool forward) {
    if (!tweener) return;
    tweener->duration = forward ? s.forwardDuration : s.reverseDuration;
    tweener->delay = forward ? s.forwardDelay : s.reverseDelay;
    tweener->animationCurve = forward ? s.curveForward : s.curveReverse;
    // The way back begins where the forward one ended and may lead elsewhere than to its start:
    // from x -500 to 0, and then from 0 to 800.
    tweener->from = forward ? Vec3(s.forwardFromX, s.forwardFromY, 0) : Vec3(s.forwardToX, s.forwardToY, 0);
    tweener->to = forward ? Vec3(s.forwardToX, s.forwardToY, 0) : Vec3(s.reverseToX, s.reverseToY, 0);
    tweener->resetToBeginning();
    // Set at once, so that during the delay the object already stands at its start and not where
    // it was before.
    tweener->setValue(tweener->from);
    // Forward in both cases, because from and to already hold the direction.
    tweener->playForward();
}

}

void DialogueUITweenController::onCreate() {
    // DialogueUI::forgetPlaces finds the controller through this registration.
    SceneComponentProvider::registerComponent<DialogueUITweenController>(this);
}

void DialogueUITweenController::onStart() {
    dialogueUI_ = S::di<IDialogueUI>().as<AbstractDialogueUI>();
    // Without subtitles of this kind nothing is listened to, and onOpen is not reached. It and the
    // methods it calls rely on that when they use subtitles() without a check.
    if (subtitles()) listen(subtitles()->showSubtitleEvent, {this, &DialogueUITweenController::onOpen});
}

SubtitleControls* DialogueUITweenController::subtitles() const {
    return dialogueUI_ ? dynamic_cast<SubtitleControls*>(&dialogueUI_->dialogueControls().npcSubtitle())
                       : nullptr;
}

// Empties the memory only. Tweens that run go on, which the closing animations need, and
// isMessengerLeft_ keeps the last side.
void DialogueUITweenController::clear() {
    lastSpeakerName_.clear();
    leftActor_.clear();
    rightActor_.clear();
    phoneActive_ = false;
}

void DialogueUITweenController::onOpen(const std::shared_ptr<Subtitle>& subtitle) {
    auto& speaker = *subtitle->speakerInfo;
    auto pos = SubtitleControls::subtitleViewParameters(subtitle.get());
    // The bubble flies only to a new speaker. A second line of the same one, or a line without
    // text or listener, leaves it where it is.
    if (subtitle->hasText() && subtitle->listenerInfo && lastSpeakerName_ != speaker.nameInDatabase) {
        lastSpeakerName_ = speaker.nameInDatabase;
        isMessengerLeft_ = subtitle->dialogueEntry->actorPosition == parlivo::ActorPosition::Left;
        // Writing is held back until the bubble has arrived. Without a tweener there is no flight
        // to wait for, so the typewriter is not paused at all.
        auto effect = messengerPosition ? subtitles()->typewriter() : nullptr;
        if (effect) effect->pause();
        startMessangerTween(true, isMessengerLeft_, [effect] {
            if (effect) effect->unpause();
        });
    }
    // True as soon as a speaker was stored above, or while a card is up from an earlier line.
    if (isDialogueStarted() && subtitle->hasText()) {
        auto* listener = subtitle->listenerInfo.get();
        // A side that the parameters leave out gets null and becomes empty. With both sides taken
        // and the speaker on the left, the listener goes to the right.
        moveActor(false, !pos.right ? nullptr : pos.speakerIsLeft ? listener : &speaker);
        moveActor(true, !pos.left ? nullptr : pos.speakerIsLeft ? &speaker : listener);
    }
    bool isCard = subtitle->dialogueEntry->customView;
    // The exchange stores the new state and returns the old one, so the card moves only when it
    // comes or goes, not with each line in between.
    if (std::exchange(phoneActive_, isCard) != isCard) startPhoneTween(isCard);
}

// The first one to stand on a side comes with it, and the last one leaves with it.
void DialogueUITweenController::moveActor(bool isLeft, const CharacterInfo* character) {
    std::string now = character ? character->nameInDatabase : "";
    std::string before = std::exchange(isLeft ? leftActor_ : rightActor_, now);
    if (before == now) return;
    // They may stand on the other side by now.
    bool isLeaving = !before.empty() && before != (isLeft ? rightActor_ : leftActor_);
    auto leaving = isLeaving ? subtitles()->enableAndGetPortrait(before) : nullptr;
    auto disable = [leaving] {
        if (leaving) leaving->disablePortrait();
    };
    // Somebody slides out only when another takes the place. Their portrait is switched off at the
    // end of the slide, not before.
    if (leaving && !now.empty()) startActorTween(before, isLeft, false, 0, disable);
    // If A gives way to B, B's slide waits for the additional delay on top of its own. On a side
    // that nobody leaves, B is put in place without a slide.
    if (!now.empty())
        leaving ? startActorTween(now, isLeft, true, additionalDelayIfCharacterChanged, {})
                : place(now, isLeft);
}

void DialogueUITweenController::place(const std::string& name, bool isLeft) {
    auto portrait = subtitles()->portrait(name);
    auto& s = isLeft ? leftActorPositionSettings : rightActorPositionSettings;
    // A slide that still runs would pull the portrait away from the place it gets here.
    slides_[name].cancel();
    if (portrait) portrait->sceneNode()->setLocalPosition({s.forwardToX, s.forwardToY, 0});
}

void DialogueUITweenController::startActorTween(const std::string& name, bool isLeft, bool forward,
                                                double delay, Action<> onFinish) {
    auto portrait = subtitles()->portrait(name);
    // There is nothing to slide, but onFinish still has to run, or a close that waits for it would
    // not end.
    if (!portrait) return onFinish();
    auto& s = isLeft ? leftActorPositionSettings : rightActorPositionSettings;
    auto node = portrait->sceneNode();
    slides_[name].cancel();
    // The portrait waits out the delay at this start. The tween below changes x alone, so y stays
    // as it is set here.
    node->setLocalPosition(forward ? Vec3(s.forwardFromX, s.forwardFromY, 0)
                                   : Vec3(s.forwardToX, s.forwardToY, 0));
    // Both delays add up: 0.3 seconds passed in and a forwardDelay of 0.1 make the slide begin
    // after 0.4.
    slides_[name] = Tween::moveLocalX(node, forward ? s.forwardToX : s.reverseToX,
                                      forward ? s.forwardDuration : s.reverseDuration)
                        .delay(delay + (forward ? s.forwardDelay : s.reverseDelay))
                        .ease(forward ? s.curveForward : s.curveReverse)
                        .realTime()
                        .onComplete(std::move(onFinish));
}

void DialogueUITweenController::startMessangerTween(bool forward, bool isLeft, Action<> onFinish) {
    play(messengerScale, messengerScaleSettings, forward);
    // A copy, because the side is changed for this one flight and the settings are used again for
    // the next.
    auto settings = messengerPositionSettings;
    float& side = forward ? settings.forwardFromX : settings.reverseToX;
    // On the left the far end gets a negative x whatever its sign was: 300 and -300 both become
    // -300. On the right the value is taken as it is set.
    if (isLeft) side = -std::abs(side);
    play(messengerPosition, settings, forward);
    if (leftTail) leftTail->setActive(isLeft);
    if (rightTail) rightTail->setActive(!isLeft);
    // Without the tweener nobody would report an end, so onFinish is called at once.
    messengerPosition ? messengerPosition->addOnFinished(std::move(onFinish)) : onFinish();
}

void DialogueUITweenController::startPhoneTween(bool forward, Action<> onFinish) {
    play(phoneScale, phoneScaleSettings, forward);
    play(phonePosition, phonePositionSettings, forward);
    play(phoneActorPosition, phoneActorPositionSettings, forward);
    // The position alone decides when the movement counts as finished; scale and actor may take
    // longer or shorter.
    phonePosition ? phonePosition->addOnFinished(std::move(onFinish)) : onFinish();
}

void DialogueUITweenController::startCloseAnimation(Action<> onFinish) {
    startMessangerTween(false, isMessengerLeft_, {});
    bool isTaken = false;
    for (bool isLeft : {true, false}) {
        auto& name = isLeft ? leftActor_ : rightActor_;
        if (name.empty()) continue;
        // Only the first one to leave carries onFinish, so with people on both sides it does not
        // run twice. With nobody there it is called at the end of this method.
        startActorTween(name, isLeft, false, 0, isTaken ? Action<>() : onFinish);
        isTaken = true;
    }
    // Must come after the loop, which reads the names that this empties.
    clear();
    if (subtitles()) subtitles()->clear();
    if (!isTaken) onFinish();
}

void DialogueUITweenController::startClosePhoneAnimation(Action<> onFinish) {
    startPhoneTween(false, std::move(onFinish));
    // With phoneActive_ false again, the next line without a card does not send the card back a
    // second time.
    clear();
}

}
