#include "social/friends/BaseSocialUserView.h"

namespace game {

DESCRIBE(BaseSocialUserView) { d.base<Scriptlet>(); }

void BaseSocialUserView::setUser(const SocialUserPtr& user) {
    if (!user || user == user_) return;
    stopListening();
    user_ = user;
    updateUserProfilePicture();
}

void BaseSocialUserView::stopListening() {
    if (user_)
        user_->profilePictureLoadingComplete().remove(
            {this, &BaseSocialUserView::onProfilePictureLoadingComplete});
}

void BaseSocialUserView::updateUserProfilePicture() {
    auto picture = user_->profilePicture();
    if (!picture || picture->isPictureLoaded()) return onProfilePictureLoadingComplete(user_.get());
    listen(user_->profilePictureLoadingComplete(),
           {this, &BaseSocialUserView::onProfilePictureLoadingComplete});
    user_->loadProfilePicture(pictureSize, pictureSize);
}

void BaseSocialUserView::onProfilePictureLoadingComplete(ISocialUser*) { stopListening(); }

}
