// One gift on the chart: what it is and how much of it, whether it can be taken, and whether it is taken.
#pragma once

#include "engine/ui/Button.h"
#include "goods/views/ResourceViewFactoryMap.h"
#include "live/events/battlepass/BattlePassChestsProvider.h"
#include "ui/view/OnOffObjects.h"

namespace game {

class BattlePassPopupRewardView : public Scriptlet {
public:
    enum class State { Ahead, Locked, Ready, Received };

    Ref<ResourceViewFactoryMap> factory; // of small pictures; a template will do
    Ref<SceneNode> rewardViewContainer;
    Ref<SceneNode> several;                       // shown in place of more than one thing
    Ref<Button> receiveRewardButton, takeButton;  // the gift itself, and the one below it that says so
    Ref<BattlePassChestsProvider> chestsProvider; // optional
    OnOffObjects ready, received, locked;
    Colour letters{0.42f, 0.23f, 0.07f, 1};
    bool areLettersRimmed = false;

    void init(const std::shared_ptr<ProductModel>& product, int stop, bool isGold);
    void updateView(State state);
    const std::shared_ptr<ProductModel>& product() const { return product_; }

    static void describe(Describe<BattlePassPopupRewardView>&);

private:
    std::shared_ptr<ProductModel> product_;
};

}
