#include "social/friends/VexelSocialUserView.h"

#include "engine/scene/SceneNode.h"
#include "social/friends/SocialUserWithProgress.h"

namespace game {

DESCRIBE(VexelSocialUserView) {
    d.base<BaseSocialUserView>();
    d.field("pictureHolder", &VexelSocialUserView::pictureHolder);
    d.field("userName", &VexelSocialUserView::userName);
    d.field("standIn", &VexelSocialUserView::standIn);
}

void VexelSocialUserView::updateUserProfilePicture() {
    if (userName) userName->text = SocialUserWithProgress(user()).name();
    // Must come before the base call, or it could wipe a picture that is set during it. It also
    // removes the face of the user shown before.
    showPicture({});
    BaseSocialUserView::updateUserProfilePicture();
}

void VexelSocialUserView::onProfilePictureLoadingComplete(ISocialUser* user) {
    BaseSocialUserView::onProfilePictureLoadingComplete(user);
    auto picture = user->profilePicture();
    if (picture && picture->isPictureLoaded()) showPicture(picture->pictureSprite());
}

void VexelSocialUserView::showPicture(Ref<Sprite> picture) {
    pictureHolder->setEnabled(bool(picture));
    pictureHolder->sprite = picture;
    if (standIn) standIn->setActive(!picture);
}

}
