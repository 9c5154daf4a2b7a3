// A popup that stays awake while it is covered: it waits far off the screen. Unlike VexelUIPopup it tells at once that it
// is shown, covered or over, and when a movement has ended by events of its own. It can't be closed before it has
// appeared for the first time.
#pragma once

#include "ui/popups/Popup.h"
#include "ui/tweens/CustomTweener.h"

namespace game {

class BaseNGUIPopup : public Popup {
public:
    Ref<PopupTweenController> tweenController; // none: it comes and goes at once
    Ref<SceneNode> tweenTarget;                // none: the first child
    bool playShowSound = true, playHideSound = true;

    Event<Ref<Popup>> popupAppeared, popupHidden;

    void runAnim(const Ref<CustomTweener>& anim, Action<> callback);

    void onCreate() override;
    static void describe(Describe<BaseNGUIPopup>&);

protected:
    bool isReadyToClose(bool, bool) override { return !firstAppearance_.isRunning(); }

    void onShow(PopupState previous) override;
    void onPause(PopupState previous) override;
    void onResume(PopupState previous) override;
    void onHide(PopupState previous, bool isSilent) override;

private:
    Ref<CustomTweener> appearing() const { return tweenController ? tweenController->appAnim : nullptr; }
    Ref<CustomTweener> disappearing() const {
        return tweenController ? tweenController->disappAnim : nullptr;
    }
    Steplet letGo();

    Tween firstAppearance_; // waits until the popup is shown
    Vec3 home_;
};

}
