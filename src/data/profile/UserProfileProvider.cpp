/*
 * Loads the profile, completes and prunes it, and saves it, where a save before the end of loading
 * does nothing, so that defaults can't replace the stored profile.
 */
#include "data/profile/UserProfileProvider.h"

#include "core/files/FileUtils.h"
#include "core/files/SavedDocument.h"

namespace game {

void UserProfileProvider::loadUserProfile() {
    SavedDocument::read(FileUtils::getSandBoxPathToFile(fileName), {this, &UserProfileProvider::onRead});
}

void UserProfileProvider::onRead(const JSONClass& document) {
    model_->read(document);
    if (!model_->currentFocusGroupInfo)
        model_->currentFocusGroupInfo = FocusGroupInfo::getDefaultFocusGroup();
    for (auto* ads : {&advertisementModels(), &advertisementVisitModel()})
        std::erase_if(*ads, [now = DateTimeProvider::now()](auto& ad) {
            return now - ad.showTime >= clearAdvertisementDelay;
        });
    // Has to come before the save, which checks `modelLoaded`.
    finishLoading();
    if (!document.count()) saveUserProfile();
}

void UserProfileProvider::saveUserProfile() {
    if (!modelLoaded()) return;
    // Raised before `write`, so that what listeners add still gets into the document.
    saving.raise();
    SavedDocument::write(FileUtils::getSandBoxPathToFile(fileName), model_->write());
}

}
