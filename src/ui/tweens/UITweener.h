// Moves one property of its node from a start to an end value while it is enabled: forwards, backwards, over and over.
//
//   UITweener::begin<TweenAlpha>(node, 0.3f)->to = 0;       from where it is; the kinds are in PropertyTweeners.h
//   tweener->addOnFinished({this, &Hint::onGone});  tweener->playReverse();
//
// The finished event also comes when the tween is cut short, so nobody waits for ever.
#pragma once

#include "core/game.h"
#include "engine/base/Curve.h"
#include "engine/base/Event.h"
#include "engine/scene/SceneNode.h"

namespace game {

class UITweener : public Scriptlet {
public:
    enum class Method { Linear, EaseIn, EaseOut, EaseInOut, BounceIn, BounceOut };
    enum class Style { Once, Loop, PingPong };

    Method method = Method::Linear;
    Style style = Style::Once;
    Curve animationCurve = Curve::linear(0, 0, 1, 1);
    bool ignoreTimeScale = true;
    float delay = 0, duration = 1; // seconds
    int tweenGroup = 0;            // Begin uses only those of group 0 again
    Event<> onFinished;

    void play(bool forward); // from where it is, at once
    void playForward() { play(true); }
    void playReverse() { play(false); }
    void toggle();
    void resetToBeginning(); // of the present direction; the delay counts anew
    void forcedFinish();
    void addOnFinished(Action<> action) { oneShots_.push_back(std::move(action)); } // for one end
    float tweenFactor() const { return factor_; }
    bool isForward() const { return isForward_; }

    template<class T> static Ref<T> begin(const Ref<SceneNode>& node, float duration) {
        Ref<T> chosen;
        for (auto& one : node->getAll<T>())
            if (!one->tweenGroup && !chosen) chosen = one;
        if (!chosen) chosen = node->add<T>();
        chosen->begin(duration);
        return chosen;
    }

    void onEnable() override;
    void onStart() override { step(); }
    void onFrame() override { step(); }
    void onDisable() override;
    static void describe(Describe<UITweener>&);

protected:
    virtual void onUpdate(float factor, bool isFinished) = 0;
    virtual void setStartToCurrentValue() {}

private:
    void begin(float duration);
    void step();
    void sample(bool isFinished);
    void finish();

    float factor_ = 0;
    bool isForward_ = true, isStarted_ = false;
    double startTime_ = 0;
    std::vector<Action<>> oneShots_;
};

}
