// Fades a part of the conversation's screen in and out.
#pragma once

#include "dialogue/ui/base/DialogueUITweener.h"
#include "engine/ui/CanvasGroup.h"

namespace game {

class AlphaDialogueTween : public DialogueUITweener {
public:
    Ref<CanvasGroup> panelTarget; // none: the one on its node
    float duration = 0.2f;        // seconds

    bool isPlaying() const override { return fading_.isRunning(); }
    void playForward(Action<> onComplete = {}, float overrideDuration = ownDuration) override {
        play(true, std::move(onComplete), overrideDuration);
    }
    void playBackward(Action<> onComplete = {}, float overrideDuration = ownDuration) override {
        play(false, std::move(onComplete), overrideDuration);
    }
    float secondsToAppear() const override;

    static void describe(Describe<AlphaDialogueTween>&);

protected:
    virtual bool canShow(); // may be asked before its creation
    // From 0, not to be seen, to 1.
    virtual float shown() const { return panelTarget ? panelTarget->alpha : 0; }
    virtual void show(float share) { panelTarget->alpha = share; }

private:
    void play(bool isForward, Action<> onComplete, float overrideDuration);
    Steplet fade(double seconds);

    Steplet fading_;
    Action<> onComplete_;
    bool isForward_ = true;
    int frameDelay_ = 0;
};

}
