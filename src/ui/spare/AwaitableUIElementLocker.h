// A widget that can't be used while the work lasts that it has started.
#pragma once

#include "engine/ui/Button.h"
#include "ui/view/OnOffObjects.h"

namespace game {

class AwaitableUIElementLocker : public Scriptlet {
public:
    Ref<Selectable> uiElement;
    OnOffObjects awaitableElements; // show that the player has to wait

    void init(Ref<Selectable> element, OnOffObjects indicators = {});
    Steplet await(Steplet routine); // ends with it
    void run();
    void stop(); // whether the work is done or not; the widget is then as it was
    void enable() { setUsable(true); }
    void disable() { setUsable(false); }

    void onDisable() override { stop(); }
    static void describe(Describe<AwaitableUIElementLocker>&);

private:
    void setUsable(bool isUsable);

    bool previousValue_ = true;
    Steplet runningSteplet_;
};

// A button that does its work under such a lock.
class AwaitableButtonLocker : public AwaitableUIElementLocker {
public:
    using Work = std::function<Steplet()>;

    // Takes the place of what code had told the button to do before.
    void init(Work work);
    void click();

    static void describe(Describe<AwaitableButtonLocker>&);
};

}
