#pragma once

#include "ui/popups/VexelUIPopup.h"

namespace game {

// Offers a fresh start to a player whose focus group has ended, with a gift. The only argument is the gift's product.
class DropProgressPopup : public VexelUIPopup {
public:
    std::vector<std::string> products{"kit_pack_2", "kit_pack_4", "kit_pack_5", "kit_pack_6"};
    std::vector<Ref<SceneNode>> rewards; // what each of them looks like

    Action<> onAccepted;

    void objectiveInit(const PopupArguments& arguments) override;
    void acceptButtonClick();
    static void describe(Describe<DropProgressPopup>&);
};

}
