// The ticket is there, and what it brings; or, once the voyage is over, the sum of all that was earned and not taken. That was
// paid before; closed, it flies to where it is counted.
#pragma once

#include "core/i18n/UILocalize.h"
#include "goods/views/FlyingRewardAnimation.h"
#include "goods/views/ResourceViewFactoryMap.h"
#include "live/events/battlepass/BattlePassEvent.h"
#include "live/events/framework/SinglePlayerEventStartPopup.h"

namespace game {

class BattlePassEventRewardPopup : public SinglePlayerEventStartPopup {
public:
    OnOffObjects finalReward; // on for the sum
    Ref<ResourceViewFactoryMap> goods;
    Ref<SceneNode> place; // for their pictures
    Ref<UILocalize> aboutTicket;

    void objectiveInit(const PopupArguments& arguments) override;
    void onCloseButton() override;
    static void describe(Describe<BattlePassEventRewardPopup>&);

protected:
    std::string popupShowSound() const override { return "gift"; }
    void onTimeoutEvent(ITimer*) override {} // what it says stays true

private:
    std::shared_ptr<FlyingRewardAnimation> flight_;
};

}
