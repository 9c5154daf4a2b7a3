// The gift for a new version of the game. The player gets it by taking it, however the popup is closed.
#pragma once

#include "goods/claims/Claims.h"
#include "goods/views/ResourceViewFactoryMap.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class UpdateInfoPopup : public VexelUIPopup {
public:
    Ref<ResourceViewFactoryMap> factory;

    // What is given together with the product is one change with it.
    void init(const std::shared_ptr<ProductModel>& product, UDModifications together);
    void onCloseButton() override;

    static void describe(Describe<UpdateInfoPopup>&);

private:
    std::shared_ptr<ProductModel> gift_; // null once it is taken
    Claim claim_;
};

}
