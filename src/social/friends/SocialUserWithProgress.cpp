/*
 * Gives an entry a name that can always be shown and tells whether the face has arrived, also for
 * an entry that has no user yet.
 */
#include "social/friends/SocialUserWithProgress.h"

#include "core/i18n/Localization.h"
#include "core/util/PlayerName.h"

namespace game {

std::string SocialUserWithProgress::name() const {
    std::string name = user_ ? PlayerName::shown(user_->name()) : "";
    return name.empty() ? Localization::get("friend_without_name") : name;
}

bool SocialUserWithProgress::isPictureLoaded() const {
    auto picture = user_ ? user_->profilePicture() : nullptr;
    return picture && picture->isPictureLoaded();
}

}
