// The parts may be missing.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "social/friends/BaseSocialPlayerView.h"

namespace game {

class VexelSocialPlayerView : public BaseSocialPlayerView {
public:
    // The rate needn't be a rank: FriendsRope passes a friend's shown level and sets no score.
    Ref<Label> rateLabel, scoreLabel;
    Ref<SceneNode> myBg; // below the player alone

    static void describe(Describe<VexelSocialPlayerView>&);

protected:
    void updateRate(int rate) override;
    void updateScore(int score) override;
    void setMe(bool isMe) override;
    // Touches the score label alone; the rate stays.
    void setPlayer(bool isPlayer) override;
};

}
