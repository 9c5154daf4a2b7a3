// A popup that comes and goes with a movement and a sound. Movements wait for each other: one that is closed while it
// appears appears first.
#pragma once

#include "ui/popups/Popup.h"
#include "ui/tweens/CustomTweener.h"

namespace game {

class VexelUIPopup : public Popup {
public:
    Ref<PopupTweenController> tweenController; // none: it comes and goes at once
    Ref<SceneNode> tweenTarget;
    bool playShowSound = true, playHideSound = true;

    void onCreate() override;
    static void describe(Describe<VexelUIPopup>&);

protected:
    virtual std::string popupShowSound() const { return "popupShow"; }
    virtual std::string popupCloseSound() const { return "popupClose"; }
    virtual void onPopupAppeared();

    void onShow(PopupState previous) override;
    void onPause(PopupState previous) override;
    void onResume(PopupState previous) override;
    void onHide(PopupState previous, bool isSilent) override;

private:
    struct TweenData {
        bool isAppearing;
        PopupState onlyFrom; // the tween is left out when the popup was in another state; Closed: any
        Action<> callback;
    };
    void appear();
    void add(TweenData tween);
    void startNext();
    void finish();
    void onPaused();
    void onHidden();

    std::deque<TweenData> animations_;
    PopupState previous_ = PopupState::Created;
    bool hasAppeared_ = false, isHiding_ = false;
};

}
