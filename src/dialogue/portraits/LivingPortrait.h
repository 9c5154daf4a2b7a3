// The life of a portrait: it blinks, breathes, moves its mouth while it speaks, and makes gestures. A new mood fades in
// over the old one. For a gesture, or a mood that needs it, another hand comes up from behind the panel.
#pragma once

#include "dialogue/portraits/PartActorPortraitFactory.h"
#include "dialogue/portraits/PortraitPicture.h"
#include "engine/base/Random.h"
#include "engine/motion/Animator.h"

namespace game {

class LivingPortrait : public Scriptlet, public virtual ILivingPortrait {
public:
    static constexpr double fadeTime = 0.08; // seconds; any longer, and two faces are seen

    Ref<PartActorPortraitFactory> portrait;
    Ref<PortraitPicture> before; // shows the mood that is being covered
    Ref<SceneNode> breath;       // what swells, from the panel's edge upwards
    Ref<Animator> gestures;      // has a trigger for each that moves something
    Ref<SceneNode> hands;        // below it one for each hand, by its name
    std::vector<std::string> moodHands;
    bool laughs = false; // with shut eyes

    void speak(bool isSpeaking) override;
    void playGesture(const std::string& name) override;

    void onCreate() override;
    void onEnable() override;
    void onFrame() override;
    static void describe(Describe<LivingPortrait>&);

private:
    Ref<PortraitPicture> picture(int mood) const;
    void onMoodChanged(int before);
    void uncover();
    std::string wantedHand() const;
    void showHand(const std::string& name);
    int eyelids();
    int mouth();

    static inline Random chance_{1}; // its own, so that it changes no game
    double breathAt_ = 0, blinkAt_ = 0, mouthAt_ = 0, coveredAt_ = 0;
    int mouth_ = 0;
    bool isSpeaking_ = false, isCovered_ = true;
    std::string gesture_;
    Ref<SceneNode> hand_;
};

}
