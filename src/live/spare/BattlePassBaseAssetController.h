// A panel of the voyage in somebody else's window: it comes from the voyage's bundle, and only while there is something to say.
#pragma once

#include "live/events/battlepass/BattlePassEvent.h"

namespace game {

class BattlePassBaseAssetController : public Scriptlet {
public:
    PathAndBundleNamePair battlePassAsset;

    void onEnable() override;
    static void describe(Describe<BattlePassBaseAssetController>&);

protected:
    virtual bool cancelAssetLoad() const;
    virtual void initAsset(const Ref<SceneNode>& instance) = 0;
    const Ref<BattlePassEvent>& battlePassEvent() const { return battlePassEvent_; }

private:
    Steplet loadPanel();

    Ref<BattlePassEvent> battlePassEvent_;
    Ref<SceneNode> panel_;
};

// The ticket, sold on the spot.
class BattlePassInshopController : public BattlePassBaseAssetController {
public:
    static void describe(Describe<BattlePassInshopController>&);

protected:
    bool cancelAssetLoad() const override;
    void initAsset(const Ref<SceneNode>& instance) override;
};

}
