// Lets rewards fly from where they are seen to where they are counted, above all popups: each to the FlyingRewardDestination
// of its name, one after the other. Counters that were frozen count as something lands. What has no destination now fades on
// the spot. It lives until it is over; the flying nodes end with it.
//
//   auto flight = FlyingRewardAnimation::create(FlyingRewardAnimation::picturesIn(gifts->node()));
//   flight->animationCompleted.add({this, &Chest::close});
//   flight->play();
//
// What flies has been paid before: see Claims, and RewardAnimatedPurchase, which does both.
#pragma once

#include "engine/motion/Tween.h"
#include "goods/views/FlyingReward.h"
#include "goods/views/FlyingRewardDescriptionComponent.h"
#include "ui/popups/Popup.h"

namespace game {

class FlyingRewardAnimation : public std::enable_shared_from_this<FlyingRewardAnimation> {
public:
    static constexpr const char* fakePopupPath = "FakePopup";

    using Targets = std::vector<Ref<FlyingRewardDescriptionComponent>>;

    static Targets picturesIn(const Ref<SceneNode>& node);

    // The fake popup keeps the player's fingers off the screen meanwhile.
    static std::shared_ptr<FlyingRewardAnimation> create(Targets targets, bool useFakePopup = false,
                                                         bool ignoreTimeScale = true);

    Event<> animationCompleted; // once for each play()
    void play(FlightPath path = {});
    bool isActive() const { return isActive_; }

private:
    FlyingRewardAnimation() = default;

    void openFakePopup();
    void launch(const FlightPath& path);
    void onLanded();
    void complete();

    Targets targets_;
    bool useFakePopup_ = false, ignoreTimeScale_ = true, isActive_ = false;
    int remaining_ = 0;  // things in the air
    double end_ = 0;     // seconds after play() at which the last one lands
    Ref<SceneNode> sky_; // what flies lies below it
    Ref<Popup> fakePopup_;
    Tween fallback_;
};

}
