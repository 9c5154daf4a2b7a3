// Lists the moments of the game that were kept.
#pragma once

#include "engine/ui/DropDown.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

class SaveListWidget : public BaseDebugComponent {
public:
    Ref<DropDown> savesPopupList;

    void updateSaveList();
    void onMakeSaveClick() { startSteplet(waitForSave()); }

    void onEnable() override;
    static void describe(Describe<SaveListWidget>&);

private:
    Steplet waitForSave();
};

}
