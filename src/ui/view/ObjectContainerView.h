// A thing with several looks, of which one is shown. The old look is gone before the new one comes.
//
//   container->setState("sea", false);
#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/ui/Button.h"
#include "ui/view/ObjectContainerStateView.h"

namespace game {

class AbstractObjectContainerViewUI;

// Lets the player choose the looks of the things in a scene. Found in the scene's registry.
class IObjectViewSelection {
public:
    virtual ~IObjectViewSelection() = default;
    virtual void registerContainer(Ref<AbstractObjectContainerViewUI> container) = 0;
    virtual void unRegisterContainer(const Ref<AbstractObjectContainerViewUI>& container) = 0;
};

class AbstractObjectContainerViewUI : public Scriptlet {
public:
    std::vector<Ref<AbstractObjectContainerStateView>> states;
    Ref<Button> button; // a press asks for another look; may be missing
    Event<Ref<AbstractObjectContainerViewUI>> clicked;

    std::vector<std::string> activeStates() const;                              // the names of all looks
    Ref<AbstractObjectContainerStateView> state(const std::string& name) const; // absent: there is none
    const std::string& activeState() const { return activeStateName_; }
    virtual std::string name() const { return node()->name; }

    // Does nothing for an unknown look and for the present one.
    void setState(const std::string& state, bool useDefaultBehaviour);

    void onCreate() override;
    void onEnable() override { startSteplet(join()); }
    void onDestroy() override;
    static void describe(Describe<AbstractObjectContainerViewUI>&);

protected:
    virtual void change(const Ref<AbstractObjectContainerStateView>& to, bool useDefaultBehaviour) = 0;
    Ref<AbstractObjectContainerStateView> activeView_;

private:
    Steplet join();

    std::string activeStateName_;
    Ref<IObjectViewSelection> selection_;
};

class ObjectContainerViewUI : public AbstractObjectContainerViewUI {
public:
    Ref<ObjectContainerSetStateBehaviour> defaultStateBehaviour, setStateBehaviour; // none: at once

    static void describe(Describe<ObjectContainerViewUI>&);

protected:
    void change(const Ref<AbstractObjectContainerStateView>& to, bool useDefaultBehaviour) override;

private:
    static Steplet switchState(Ref<AbstractObjectContainerStateView> from,
                               Ref<AbstractObjectContainerStateView> to,
                               Ref<ObjectContainerSetStateBehaviour> behaviour);
    Steplet switch_;
};

// Several that change together.
class CompositeObjectContainerViewUI : public AbstractObjectContainerViewUI {
public:
    std::vector<Ref<AbstractObjectContainerViewUI>> objects;

    static void describe(Describe<CompositeObjectContainerViewUI>&);

protected:
    void change(const Ref<AbstractObjectContainerStateView>& to, bool useDefaultBehaviour) override;
};

}
