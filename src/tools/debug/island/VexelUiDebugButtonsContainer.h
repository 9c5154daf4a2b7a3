// All things of the island by their names, and the states of the one that is chosen.
#pragma once

#include "engine/ui/InputField.h"
#include "tools/debug/BaseDebugTool.h"
#include "tools/debug/ButtonList.h"
#include "tools/debug/DebugToolsList.h"

namespace game {

class VexelUiDebugButtonsContainer : public DebugToolsList {
public:
    Ref<ButtonList> rootPanelForObject, rootPanelForStates;
    Ref<InputField> inputFieldObjectName; // a part of the names that are seen

    void show();
    void hide() { node()->setActive(false); }
    void onObjectNameValueChange();
    void onButtonClick(const std::string& buttonName);
    void onStateSelected(const std::string& stateName);
    static void describe(Describe<VexelUiDebugButtonsContainer>&);

private:
    std::string currentObject_;
};

// The button that opens them.
class IsoStaticStateChanger : public BaseDebugTool {
public:
    Ref<VexelUiDebugButtonsContainer> buttonsContainer;

    void switchSomeState();
    static void describe(Describe<IsoStaticStateChanger>&);

private:
    void showSwitchSomeStateMenuAction();
};

}
