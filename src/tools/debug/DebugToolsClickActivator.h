// Opens the panel when its button is pressed so many times within so many seconds.
#pragma once

#include "engine/ui/Button.h"
#include "tools/debug/DebugToolsActivator.h"

namespace game {

class DebugToolsClickActivator : public DebugToolsActivator {
public:
    Ref<Button> selfButton;
    int amountOfClicks = 1;
    float timeToClicks = 3;

    static void describe(Describe<DebugToolsClickActivator>&);

protected:
    void init() override;

private:
    void onClicked();

    std::vector<double> timeStamps_; // of the presses that still count
};

// On the loading screen: the third press shows what lies below its node.
class PreloaderDebugToolsActivator : public Scriptlet {
public:
    void onClicked();
    static void describe(Describe<PreloaderDebugToolsActivator>&);

private:
    int clicks_ = 0;
};

}
