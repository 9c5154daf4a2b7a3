// In the window of a level's goals: the friend who was best there, with the moves that were left.
#pragma once

#include "engine/ui/Label.h"
#include "social/friends/UserResult.h"
#include "social/friends/VexelSocialPlayerView.h"

namespace game {

class BestFriendFace : public Scriptlet {
public:
    static constexpr int limit = 3; // of those that are asked for: the won level's ladder shows them, too

    Ref<VexelSocialPlayerView> view;
    Ref<Label> line; // both stand on a node that is hidden until somebody is known

    void onStart() override;
    static void describe(Describe<BestFriendFace>&);

private:
    void show(const UserLevelResults& top);
    void onTop(bool isLoaded, const UserLevelResults& top);

    std::string level_;
};

}
