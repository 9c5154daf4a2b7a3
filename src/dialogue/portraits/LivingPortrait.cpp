/*
 * Animates a portrait from timestamps of unscaled time. The frame step is the hub: it scales the
 * breathing node, completes a running change of mood, chooses the hand and writes eyelid and mouth
 * indices into the picture of the current mood. A mood change comes in through the portrait's
 * event, which copies the old face onto a cover and starts a fade that later frames finish.
 * Speaking and gestures leave behind state that those frames read.
 */
#include "dialogue/portraits/LivingPortrait.h"

#include "engine/base/Maths.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(LivingPortrait) {
    d.base<Scriptlet>().implements<ILivingPortrait>();
    d.field("portrait", &LivingPortrait::portrait);
    d.field("before", &LivingPortrait::before);
    d.field("breath", &LivingPortrait::breath);
    d.field("gestures", &LivingPortrait::gestures);
    d.field("hands", &LivingPortrait::hands);
    d.field("moodHands", &LivingPortrait::moodHands);
    d.field("laughs", &LivingPortrait::laughs);
}

namespace {

constexpr double breathTime = 3.6; // seconds
constexpr float breathDepth = 0.008f;
constexpr double blinkTime = 0.18;
constexpr int happy = 2;
constexpr float hiddenHand = -260; // units: wholly behind the panel

}

void LivingPortrait::onCreate() {
    portrait->portraitChanged.add({this, &LivingPortrait::onMoodChanged});
    // A random phase within one breath, so that portraits created together don't breathe in step.
    breathAt_ = Time::unscaled() - chance_.range(0.0, breathTime);
    blinkAt_ = Time::unscaled() + chance_.range(0.5, 4.0);
}

void LivingPortrait::onEnable() {
    isSpeaking_ = false;
    gesture_.clear();
    before->node()->setActive(false);
    for (SceneNode* hand : hands->children()) {
        Tween::cancelAll(hand);
        hand->setLocalPosition({});
        hand->setActive(hand->name == wantedHand());
        // Remembered as already shown, so that showHand() doesn't slide it in again on the first
        // frame.
        if (hand->isActive()) hand_ = hand;
    }
}

// Null for -1, for an index past the end and for an empty slot, so callers may pass any mood.
Ref<PortraitPicture> LivingPortrait::picture(int mood) const {
    bool isThere = mood >= 0 && mood < int(portrait->portraits.size()) && portrait->portraits[size_t(mood)];
    return isThere ? portrait->portraits[size_t(mood)]->get<PortraitPicture>() : nullptr;
}

void LivingPortrait::onMoodChanged(int mood) {
    // The event is raised after the switch: `mood` is the old index, while currentPortrait()
    // already gives the new one.
    auto old = picture(mood), now = picture(portrait->currentPortrait());
    if (old == now || !old || !now || !isActive()) return;
    gesture_.clear();
    before->showAs(*old);
    before->fade(1, 0, true);
    before->node()->setActive(true);
    isCovered_ = false;
    coveredAt_ = Time::unscaled() + fadeTime;
    // The new face takes over mouth and lids, so that neither jumps when the mood changes in
    // mid-word or mid-blink.
    now->mouth = old->mouth;
    now->eyelids = old->eyelids;
    now->fade(0, 0, true);
    now->fade(1, fadeTime, true);
}

void LivingPortrait::speak(bool isSpeaking) { isSpeaking_ = isSpeaking; }

void LivingPortrait::playGesture(const std::string& name) {
    // This must come before gesture_ is set: the change of mood runs onMoodChanged(), which clears
    // it.
    if (name == "laughs") portrait->setPortrait(happy);
    gesture_ = name;
    if (gestures->has(name)) gestures->setTrigger(name);
}

void LivingPortrait::onFrame() {
    float breathing = float(std::sin((Time::unscaled() - breathAt_) / breathTime * 2 * pi));
    breath->setLocalScale({1, 1 + breathDepth * breathing, 1});
    uncover();
    showHand(wantedHand());
    if (auto face = picture(portrait->currentPortrait())) {
        face->eyelids = eyelids();
        face->mouth = mouth();
    }
}

// What looks out behind the new mood fades, too.
void LivingPortrait::uncover() {
    // The exchange lets the fade start once for each change: the cover begins to fade after 0.08 s
    // and its node goes off after 0.12 s.
    if (Time::unscaled() >= coveredAt_ && !std::exchange(isCovered_, true))
        before->fade(0, fadeTime / 2, true);
    if (Time::unscaled() >= coveredAt_ + fadeTime / 2) before->node()->setActive(false);
}

std::string LivingPortrait::wantedHand() const {
    // A gesture with a hand of its own name outranks the mood, until another gesture, a new mood
    // or onEnable() replaces it.
    if (hands->child(gesture_)) return gesture_;
    int mood = std::max(portrait->currentPortrait(), 0);
    return mood < int(moodHands.size()) ? moodHands[size_t(mood)] : "";
}

void LivingPortrait::showHand(const std::string& name) {
    auto hand = hands->child(name);
    // Runs each frame, so the tweens below may start only when the hand changes.
    if (hand == hand_) return;
    if (hand_) {
        Tween::cancelAll(hand_);
        Tween::moveLocalY(hand_, hiddenHand, 0.15)
            .ease(Ease::InQuad)
            .realTime()
            .onComplete({hand_, [hand = hand_] { hand->setActive(false); }});
    }
    hand_ = hand;
    if (!hand) return;
    // A hand still on its way down would be switched off on arrival; cancelling that lets it turn
    // round and rise from where it is.
    Tween::cancelAll(hand);
    if (!hand->isActive()) hand->setLocalPosition({0, hiddenHand, 0});
    hand->setActive(true);
    Tween::moveLocalY(hand, 0, 0.3).delay(0.05).ease(Ease::OutBack).realTime();
}

// Open, half shut, shut, and back. Now and then it blinks twice.
int LivingPortrait::eyelids() {
    if (laughs) return 2;
    double since = Time::unscaled() - blinkAt_;
    if (since < 0) return 0;
    // Of the 0.18 s the lids are half shut for the first and last 0.045 s and shut in between.
    if (since < blinkTime) return since < blinkTime / 4 || since > blinkTime * 3 / 4 ? 1 : 2;
    // In 15 of 100 cases the next blink follows after 0.1 s, otherwise after 2 to 6 s.
    blinkAt_ = Time::unscaled() + (chance_.value() < 0.15f ? 0.1 : chance_.range(2.0, 6.0));
    return 0;
}

int LivingPortrait::mouth() {
    if (!isSpeaking_) return mouth_ = 0;
    if (Time::unscaled() < mouthAt_) return mouth_;
    mouthAt_ = Time::unscaled() + chance_.range(0.07, 0.12);
    // The upper bound is excluded, so the step is 1 or 2: from 2 it leads to 0 or 1.
    return mouth_ = (mouth_ + chance_.range(1, 3)) % 3; // always another one
}

}
