// The plus on the gold.
#pragma once

#include "ui/popups/PopupButton.h"

namespace game {

class GoldsPopupButton : public ButtonControl {
public:
    std::vector<Ref<SceneNode>> objectsToHide; // while the shop is open

    void click() override;
    static void describe(Describe<GoldsPopupButton>&);

private:
    void showObjects(bool areShown) const;
};

}
