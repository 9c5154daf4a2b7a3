// Beside a won level: the three friends who had the most moves left there, and the player, who climbs to the own place.
// BvLevelCompleteFriendsGO on its node has the friends.
#pragma once

#include "engine/ui/Label.h"
#include "social/friends/UserResult.h"
#include "social/friends/VexelSocialPlayerView.h"

namespace game {

class FriendsLadder : public Scriptlet {
public:
    Ref<SceneNode> ladder; // hidden until somebody is known
    Ref<SceneNode> own, ownFace;
    Ref<Label> ownScore;
    float rungHeight = 102;
    double begin = 1.2, climb = 0.45; // seconds: after the win, and for a rung

    void onStart() override;
    static void describe(Describe<FriendsLadder>&);

private:
    void onTop(bool isLoaded, const UserLevelResults& top);
    std::vector<Ref<VexelSocialPlayerView>> views() const;
    Steplet show(UserLevelResults top, int score);
    float heightOf(int rung) const { return top_ - rungHeight * float(rung); }

    std::string level_;
    float top_ = 0; // where the first one stands
};

}
