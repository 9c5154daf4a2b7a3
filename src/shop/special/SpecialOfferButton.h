// A button for one special offer, which is there while that runs. It opens the window of several things.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"
#include "shop/special/SpecialOfferModel.h"

namespace game {

class SpecialOfferButton : public Scriptlet {
public:
    std::string offerName;
    Ref<SceneNode> gridContainer; // the layout that it stands in

    bool canButtonBeShown() const;
    void onButtonClick();
    void initButton(); // is there, or not

    void onCreate() override;
    static void describe(Describe<SpecialOfferButton>&);

private:
    std::shared_ptr<SpecialOfferModel> offerModel_;
};

}
