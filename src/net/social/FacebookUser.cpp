/*
 * Fills a user from the graph's answer and makes the picture only when somebody asks. parse()
 * keeps the profile, profilePicture() builds a source from it, and loadProfilePicture() runs that
 * source and answers everybody through one event.
 */
#include "net/social/FacebookUser.h"

#include "core/util/PlayerName.h"
#include "net/social/PictureDataSource.h"

namespace game {

bool FacebookUser::parse(const JSONNode& data) {
    std::string id = data["id"].value();
    // Checked before anything is written, so an answer without an id leaves the earlier data
    // whole.
    if (id.empty()) return false;
    setObjectId(id);
    name_ = PlayerName::shown(data["name"].value());
    isAppInstalled_ = data["installed"].asBool();
    profileData_ = data;
    // A new profile may bring a new picture, so the old source is dropped. During loading it must
    // stay: onProfilePictureLoaded() still uses it to take its handlers off.
    if (!isPictureLoading_) profilePicture_ = nullptr;
    return true;
}

std::shared_ptr<IPictureDataSource> FacebookUser::profilePicture() const {
    if (profilePicture_ || profileData_ == nullptr) return profilePicture_;
    std::string url = profileData_["picture"]["data"]["url"].value();
    if (url.empty()) url = FacebookSdkHelper::getPictureURL(id());
    if (!url.empty()) profilePicture_ = std::make_shared<PictureDataSource>(url, true);
    return profilePicture_;
}

void FacebookUser::onGetAction(const JSONNode& answer) {
    // Comes before the event, so that listeners find the new name and profile.
    parse(answer);
    FacebookGraphNode::onGetAction(answer);
}

void FacebookUser::updateUserData(const std::string& userId) {
    setObjectId(userId);
    get({{"fields", "id,name,picture"}});
}

void FacebookUser::loadProfilePicture(int, int) {
    if (isPictureLoading_) return; // its answer is for all
    if (!profilePicture() || profilePicture_->isPictureLoaded())
        return profilePictureLoadingComplete_.raise(this);
    // The flag and the handlers are in place before load(), so even an immediate answer would be
    // caught.
    isPictureLoading_ = true;
    profilePicture_->pictureLoaded().add({this, &FacebookUser::onProfilePictureLoaded});
    profilePicture_->pictureLoadingFailed().add({this, &FacebookUser::onProfilePictureLoaded});
    profilePicture_->setPreventPictureLoading(false);
    profilePicture_->load();
}

// Serves success and failure alike: the event says that the attempt is over, not that there is a
// picture.
void FacebookUser::onProfilePictureLoaded() {
    isPictureLoading_ = false;
    profilePicture_->pictureLoaded().remove({this, &FacebookUser::onProfilePictureLoaded});
    profilePicture_->pictureLoadingFailed().remove({this, &FacebookUser::onProfilePictureLoaded});
    profilePicture_->setPreventPictureLoading(true);
    profilePictureLoadingComplete_.raise(this);
}

}
