// The night sky, links, ranks and other ways on which the player gets further.
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "tools/debug/BaseDebugTool.h"
#include "tools/debug/DebugSceneDependedTool.h"

namespace game {

class DarkModeDebugTools : public BaseDebugTool {
public:
    Ref<InputField> passLvlQuantity; // levels that are lit

    void toolAction() override;
    static void describe(Describe<DarkModeDebugTools>&);
};

class DarkModeSkipConstellation : public BaseDebugTool {
public:
    void toolAction() override;
    static void describe(Describe<DarkModeSkipConstellation>&);
};

class DeepLinkDebugTool : public DebugSceneDependedTool {
public:
    Ref<Button> setFakeDeeplinkValue;
    Ref<InputField> link; // or the id of its gift

    void setValue();
    static void describe(Describe<DeepLinkDebugTool>&);

protected:
    void init() override;
    Steplet loadingSteplet() override { co_return; }
    void turnOff() override {}
};

class DebugToolsExperience : public BaseDebugComponent {
public:
    Ref<Label> expText, lvlText;
    Ref<InputField> countExpInput;

    void addExp();

    void onFrame() override;
    static void describe(Describe<DebugToolsExperience>&);
};

class DebugToolAvgPurchaseWeight : public BaseDebugTool {
public:
    Ref<InputField> currentValue;

    void setNewValue();
    static void describe(Describe<DebugToolAvgPurchaseWeight>&);

protected:
    void init() override;
};

// The lessons of an event come again, from this one on.
class ResetValentinesTutorials : public BaseDebugTool {
public:
    static constexpr int tutorials = 6;

    Ref<InputField> startTutorForReset;

    void onClick();
    static void describe(Describe<ResetValentinesTutorials>&);
};

class SkipChestWaitng : public BaseDebugTool {
public:
    void skipWaiting();
    static void describe(Describe<SkipChestWaitng>&);

private:
    void skipWaitingAction();
};

}
