// The kinds of UITweener, each for one property of its node or of a component beside it. Without that component it does
// nothing.
#pragma once

#include "ui/tweens/UITweener.h"

namespace game {

template<class T> class PropertyTweener : public UITweener {
public:
    T from{}, to{};

    virtual T value() const = 0;
    virtual void setValue(const T& value) = 0;

protected:
    void onUpdate(float factor, bool) override { setValue(from * (1 - factor) + to * factor); }
    void setStartToCurrentValue() override { from = value(); }
};

class TweenAlpha : public PropertyTweener<float> {
public:
    TweenAlpha() { from = to = 1; }
    float value() const override;
    void setValue(const float& alpha) override;
    static void describe(Describe<TweenAlpha>&);
};

class TweenPosition : public PropertyTweener<Vec3> {
public:
    bool worldSpace = false;
    Vec3 value() const override;
    void setValue(const Vec3& place) override;
    static void describe(Describe<TweenPosition>&);
};

class TweenScale : public PropertyTweener<Vec3> {
public:
    TweenScale() { from = to = {1, 1, 1}; }
    Vec3 value() const override { return node()->localScale(); }
    void setValue(const Vec3& scale) override { node()->setLocalScale(scale); }
    static void describe(Describe<TweenScale>&);
};

// In degrees, through all that lie between.
class TweenRotation : public PropertyTweener<Vec3> {
public:
    Vec3 value() const override { return node()->localEuler(); }
    void setValue(const Vec3& euler) override { node()->setLocalEuler(euler); }
    static void describe(Describe<TweenRotation>&);
};

// Goes where another node is, with its rotation and size. It begins at `from`, or where it stood at the first step.
class TweenTransform : public UITweener {
public:
    Ref<SceneNode> from, to;
    bool parentWhenFinished = false; // it then becomes a child of `to`
    static void describe(Describe<TweenTransform>&);

protected:
    void onUpdate(float factor, bool isFinished) override;
    void setStartToCurrentValue() override { start_.reset(); }

private:
    struct Pose {
        Vec3 position;
        Quat rotation;
        Vec3 scale;
    };
    static Pose poseOf(const SceneNode& node) {
        return {node.position(), node.rotation(), node.localScale()};
    }
    std::optional<Pose> start_;
};

// Of the AudioSource, which is switched off while it can't be heard.
class TweenVolume : public PropertyTweener<float> {
public:
    TweenVolume() { from = to = 1; }
    float value() const override;
    void setValue(const float& volume) override;
    static void describe(Describe<TweenVolume>&);
};

// Of the Camera: what it sees grows and shrinks.
class TweenOrthoSize : public PropertyTweener<float> {
public:
    TweenOrthoSize() { from = to = 1; }
    float value() const override;
    void setValue(const float& size) override;
    static void describe(Describe<TweenOrthoSize>&);
};

class TweenFOV : public PropertyTweener<float> {
public:
    TweenFOV() { from = to = 45; }
    float value() const override;
    void setValue(const float& degrees) override;
    static void describe(Describe<TweenFOV>&);
};

}
