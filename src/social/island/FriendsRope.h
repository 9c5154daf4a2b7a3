// Three faces on a rope above the button that plays the next level: the nearest friend ahead, the player, the nearest one behind.
// Who comes past a friend sees them change places, once. Without a log-in nothing hangs there.
#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/UiRect.h"
#include "social/friends/UserResult.h"
#include "social/friends/VexelSocialPlayerView.h"
#include "social/island/OvertakeMapNotification.h"

namespace game {

class FriendsRope : public Scriptlet {
public:
    // A persistent pref: the level of the last look.
    static constexpr const char* passedKey = "friendsPassedAt";

    Ref<SceneNode> rope;                      // all of it
    Ref<VexelSocialPlayerView> ahead, behind; // with their levels as the place
    Ref<SceneNode> own, ownFace;
    Ref<Label> ownLevel;
    Ref<OvertakeMapNotification> notification; // beside who is behind
    Ref<SceneNode> post;                       // where a letter may wait, but not behind the notification
    Ref<UiRect> icons, moreIcons;              // a column that ends above the rope, and the arrow at its end
    float ropeHeight = 48;

    void open(); // all friends
    bool isShown() const { return rope->isActive(); }

    void onStart() override;
    static void describe(Describe<FriendsRope>&);

private:
    Steplet begin();
    void show();
    void onResults(bool isLoaded, const UserResults& results);
    static const UserResult* nearest(const UserResults& results, int ownLevel, bool isAhead);
    void lookForOvertaken(const UserResult* behind, int ownLevel);
    Steplet changePlaces(int level, Action<> done);
    Steplet sway();

    float ownX_ = 0, behindX_ = 0;
};

}
