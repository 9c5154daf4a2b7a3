// Shows how much the player has of a resource, and when it grows back. A change is counted up or down.
//
// Whoever lets a reward fly there freezes it without what is on the way, and unfreezes it when that lands.
#pragma once

#include "data/resources/ResourceUserData.h"
#include "ui/view/AnimatableLabel.h"

namespace game {

class TrackingResourceView : public Scriptlet {
public:
    std::string resourceName;
    Ref<AnimatableLabel> resourceValueLabel;
    Ref<Label> timeLabel;          // to the next one; optional
    Ref<SceneNode> icon;           // jumps when there is more; optional
    Ref<SceneNode> infiniteSprite; // in place of the amount while it is unlimited; optional

    void freeze(int onTheWay = 0) {
        onTheWay_ = onTheWay;
        onFrame();
        isFrozen_ = true;
    }
    void unfreeze() {
        isFrozen_ = false;
        onTheWay_ = 0;
    }

    void onFrame() override;
    static void describe(Describe<TrackingResourceView>&);

private:
    void showAmount(int amount);
    std::string time(const ResourceUserData& resource) const;

    int shown_ = -1; // none yet
    int onTheWay_ = 0;
    bool isFrozen_ = false;
};

}
