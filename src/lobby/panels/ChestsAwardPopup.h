// What the next chest that is due holds. The player gets it by taking it, however the popup is closed.
#pragma once

#include "goods/views/ResourceViewFactoryMap.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class ChestsAwardPopup : public VexelUIPopup {
public:
    static constexpr const char* blueprintName = "ChestPopups/ChestAwardPopup";

    Ref<ResourceViewFactoryMap> resourceFactory;

    void click();
    void onCloseButton() override { click(); }

    void onStart() override;
    static void describe(Describe<ChestsAwardPopup>&);

private:
    bool isTaken_ = false;
};

}
