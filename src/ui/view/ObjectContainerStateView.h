// One look of a thing, and the ways in which looks come and go.
#pragma once

#include "engine/ui/Image.h"
#include "ui/bundles/ImageAssetReference.h"

namespace game {

class AbstractObjectContainerStateView;

// The base changes nothing: the look is there at once.
class ObjectContainerSetStateBehaviour : public Scriptlet {
public:
    virtual Steplet setState(Ref<AbstractObjectContainerStateView> state); // into what its isActive says
    static void describe(Describe<ObjectContainerSetStateBehaviour>&);
};

class ObjectContainerSetStateAlphaBehaviour : public ObjectContainerSetStateBehaviour {
public:
    float time = 1; // seconds of real time
    Steplet setState(Ref<AbstractObjectContainerStateView> state) override;
    static void describe(Describe<ObjectContainerSetStateAlphaBehaviour>&);
};

// Lets a skeleton begin its move anew.
class ObjectContainerSetDefaultStateSpineBehaviour : public ObjectContainerSetStateBehaviour {
public:
    std::string animationName = "Idle";
    Steplet setState(Ref<AbstractObjectContainerStateView> state) override;
    static void describe(Describe<ObjectContainerSetDefaultStateSpineBehaviour>&);
};

class AbstractObjectContainerStateView : public Scriptlet {
public:
    virtual std::string name() const;
    virtual Ref<Sprite> preview() = 0;
    virtual Ref<Graphic> graphic() const = 0;
    bool isActive() const { return isActive_; }

    Steplet setActive(bool activeState, Ref<ObjectContainerSetStateBehaviour> tweener);
    void showNow(); // or hides it, as isActive says
    void vanish();

    void onCreate() override { showNow(); }
    static void describe(Describe<AbstractObjectContainerStateView>&);

protected:
    virtual Steplet setActiveState(Ref<ObjectContainerSetStateBehaviour> tweener);

private:
    bool isActive_ = false;
};

// A picture from a bundle.
class ImageObjectContainerStateView : public AbstractObjectContainerStateView {
public:
    ImageAssetReference view;
    Ref<Image> image;

    std::string name() const override { return view.pathToAsset().shortName; }
    Ref<Sprite> preview() override { return view.sprite(); }
    Ref<Graphic> graphic() const override { return image; }
    static void describe(Describe<ImageObjectContainerStateView>&);

protected:
    Steplet setActiveState(Ref<ObjectContainerSetStateBehaviour> tweener) override;
};

}
