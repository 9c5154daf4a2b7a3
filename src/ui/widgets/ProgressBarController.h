// A bar that fills, in real time: with the numbers of what is reached, things that show while it fills, and callbacks at
// marks on the way, which open the reward boxes along it.
//
//   bar->addRewardBox(0.5f, box, {this, &Panel::onOpened});
//   bar->setObservable(score);         the bar follows the value from here on
#pragma once

#include "core/registry/Service.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "ui/view/AnimatableBehaviour.h"

namespace game {

class IProgressBarObservable {
public:
    virtual ~IProgressBarObservable() = default;
    virtual int value() const = 0;
    virtual int maxValue() const = 0;
    virtual Event<int>& onValueChanged() = 0; // with the value before
};

class ProgressBarController : public Scriptlet {
public:
    using Callbacks = std::map<float, Action<>>; // by mark, 0 to 1

    Ref<Slider> slider;
    float animationTime = 2;                  // seconds
    std::string textFormatString = "{0}/{1}"; // what is reached, all, the share
    Ref<Label> textFormat, maxProgressText;   // optional
    Ref<SceneNode> zeroPosition, hundredPosition;
    OnOffObjects animateObjects;
    Ref<Material> additiveMaterial; // of the fill while it grows; optional

    virtual float currentValue() const { return currentValue_; } // a share
    virtual void setCurrentValue(float value);
    int currentAbsoluteValue() const { return currentAbsoluteValue_; }
    void setCurrentAbsoluteValue(int value) { setCurrentValue(shareOf(value)); }
    int maxValue() const { return maxValue_; }
    void setMaxValue(int value); // what is reached stays

    void addProgressCallback(float progress, Action<> callback); // the first one of a mark counts
    // Puts the box to its mark; it plays when the bar gets there, and the callback is called at its end.
    void addRewardBox(float progress, const Ref<AbstractAnimatableBehaviour>& box, Action<> callback = {},
                      bool reparent = true);
    void animate(float from, float to);
    void animateInAbsoluteValues(int from, int to) { animate(shareOf(from), shareOf(to)); }
    // A running fill only gets another end.
    virtual void fillProgressBar(float from, float to, bool playAnimation, const Callbacks& callbacks = {});
    void setObservable(Service<IProgressBarObservable> observable);
    Vec3 positionOfPercent(int percent) const;

    void onCreate() override { animateObjects.off(); }
    void onDisable() override;
    void onDestroy() override { setObservable(nullptr); }
    static void describe(Describe<ProgressBarController>&);

private:
    float shareOf(int value) const { return maxValue_ ? float(value) / float(maxValue_) : 0; }
    void shine(bool isFilling);
    void onValueChanged(int before);
    void end();

    int maxValue_ = 100, currentAbsoluteValue_ = 0;
    float currentValue_ = 0, target_ = 0;
    Service<IProgressBarObservable> observable_;
    Callbacks callbacks_;
    Tween filling_;
    std::vector<Tween> marks_; // that the running fill has yet to reach
};

// Moves a thing along a line instead. Its shares are percents.
class TransformProgressBarController : public ProgressBarController {
public:
    Ref<SceneNode> progressObject, progressEnd;

    float currentValue() const override;
    void fillProgressBar(float from, float to, bool, const Callbacks& = {}) override;

    void onCreate() override;
    static void describe(Describe<TransformProgressBarController>&);

private:
    Vec3 startPosition_, direction_;
};

}
