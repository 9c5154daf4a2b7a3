// Fetches the pictures of the friends who play, one after the other, so that lists of them find them there.
#pragma once

#include "core/game.h"
#include "core/ports/ISocialNetworkService.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class FriendAvatarLoader : public Scriptlet {
public:
    // Whoever has more friends waits for the others' while scrolling.
    static constexpr size_t mostPictures = 200;

    void onFrame() override;
    void onDestroy() override { stopListening(); }
    static void describe(Describe<FriendAvatarLoader>&);

private:
    void loadNext();
    void stopListening();
    void onPictureLoaded();

    std::optional<SocialUsers> friends_; // as they were when the player was first seen logged in
    size_t currentFriend_ = 0;
};

}
