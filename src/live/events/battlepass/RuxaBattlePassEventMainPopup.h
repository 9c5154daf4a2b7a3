// The voyage's own chart, which a finger moves from side to side. Only the stops that are seen are there.
#pragma once

#include "live/events/battlepass/BattlePassEventMainPopup.h"

namespace game {

class RuxaBattlePassEventMainPopup : public BattlePassEventMainPopup {
public:
    Ref<SceneNode> boat;
    float firstStop = 300; // where the harbour lies
    float swing = 17;      // by which every other stop lies higher

    void focusOn(int stage, double seconds) override;

    void objectiveInit(const PopupArguments& arguments) override;
    static void describe(Describe<RuxaBattlePassEventMainPopup>&);

protected:
    void place(const Ref<BattlePassPopupRewardViewContainer>& container) override;
    void showBoat(float stage, double seconds) override;

private:
    const Ref<ScrollView>& scroll() const { return focusUpdateController->scrollRect; }
    void onScrollView(Vec2);
    Vec2 wayAt(float stage) const;
    float boatPlace_ = 0;
};

}
