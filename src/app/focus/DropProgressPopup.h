// Offers a fresh start to a player whose focus group has ended, with a gift. The arguments are the products in it.
#pragma once

#include "goods/views/GoodsRow.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class DropProgressPopup : public VexelUIPopup {
public:
    Ref<GoodsRow> rewards;

    Action<> onAccepted;

    void objectiveInit(const PopupArguments& arguments) override;
    void acceptButtonClick();
    static void describe(Describe<DropProgressPopup>&);
};

}
