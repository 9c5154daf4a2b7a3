// A sign at an edge of the screen, which slides in and out with the others of its UIPanelItemsController. Its rectangle fills
// that of its parent, so that it stands at the same place in every window; the widgets lie below it.
#pragma once

#include "engine/ui/CanvasGroup.h"
#include "goods/views/FlyingRewardDestination.h"
#include "ui/tweens/PropertyTweeners.h"
#include "ui/tweens/TweenPanelPositionAndScaleSettings.h"

namespace game {

enum class PanelItemLocation { Left, Right, Top, Bottom };

class PanelItemView : public Scriptlet {
public:
    std::string viewName;             // by which code finds it; may be empty
    std::string overriddenView;       // the name of one whose place it takes as long as it lives
    PanelItemLocation location{};     // the edge that it comes from
    bool xMove = false;               // sideways
    bool comesOverWindows = false;    // for a reward: else that flies to where the sign has gone
    bool overrideControls = false;    // its tweens have curves and times of their own
    Ref<TweenPosition> showTweener;   // none: it appears at once
    Ref<TweenScale> scaleTweener;     // may be missing
    Ref<CanvasGroup> canvasGroup;     // what makes it invisible…
    Ref<SceneNode> artContainer;      // …or this
    Ref<SceneNode> tutorialTransform; // where a lesson points

    // One that a reward flies to comes, or stays, until that has landed. If it is there for that alone it takes no touches.
    void show(bool isAnimated);
    void hide(bool isAnimated);
    bool isHidden() const { return state_ == State::Hidden; }
    bool isAnimating() const { return state_ == State::Showing || state_ == State::Hiding; }

    Event<> leaves; // from now on it takes no taps

    void onCreate() override;
    void onStart() override;
    void onDestroy() override;
    static void describe(Describe<PanelItemView>&);

private:
    friend class UIPanelItemsController;
    enum class State { Shown, Hiding, Hidden, Showing };

    void setSettings(const Ref<TweenPanelPositionAndScaleSettings>& settings);
    void setCustomTweenDelay(float delay);
    float height() const; // where its widget stands
    void follow(bool isAnimated);
    static bool isWindowOpen();
    void play(bool isShowing, bool isAnimated);
    void onMoved();
    void setVisible(bool isVisible);

    State state_ = State::Shown;
    bool isWanted_ = true;
    std::vector<Ref<FlyingRewardDestination>> destinations_; // on it
    Ref<TweenPanelPositionAndScaleSettings> settings_;
    Ref<PanelItemView> override_; // whose place it has taken
};

}
