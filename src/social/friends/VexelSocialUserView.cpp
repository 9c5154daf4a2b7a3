#include "social/friends/VexelSocialUserView.h"

#include "core/registry/ComponentProvider.h"
#include "lobby/avatars/UserAvatarContainer.h"
#include "social/friends/SocialUserWithProgress.h"

namespace game {

DESCRIBE(VexelSocialUserView) {
    d.base<BaseSocialUserView>();
    d.field("pictureHolder", &VexelSocialUserView::pictureHolder);
    d.field("userName", &VexelSocialUserView::userName);
}

void VexelSocialUserView::updateUserProfilePicture() {
    if (userName) userName->text = SocialUserWithProgress(user()).name();
    auto avatars = D::i<UserAvatarContainer>();
    if (avatars && !avatars->items.empty()) pictureHolder->sprite = avatars->getSprite(avatars->items[0].name);
    BaseSocialUserView::updateUserProfilePicture();
}

void VexelSocialUserView::onProfilePictureLoadingComplete(ISocialUser* user) {
    BaseSocialUserView::onProfilePictureLoadingComplete(user);
    auto picture = user->profilePicture();
    if (picture && picture->isPictureLoaded() && picture->pictureSprite())
        pictureHolder->sprite = picture->pictureSprite();
}

}
