#include "data/profile/UserProfileProvider.h"

#include "core/files/FileUtils.h"
#include "core/files/SavedDocument.h"

namespace game {

void UserProfileProvider::LoadUserProfile() {
    SavedDocument::Read(FileUtils::GetSandBoxPathToFile(FILE_NAME), {this, &UserProfileProvider::onRead});
}

void UserProfileProvider::onRead(const JSONClass& document) {
    model_->Read(document);
    if (!model_->currentFocusGroupInfo)
        model_->currentFocusGroupInfo = FocusGroupInfo::GetDefaultFocusGroup();
    for (auto* ads : {&AdvertisementModels(), &AdvertisementVisitModel()})
        std::erase_if(*ads, [now = DateTimeProvider::Now()](auto& ad) {
            return now - ad.ShowTime >= CLEAR_ADVERTISEMENT_DELAY;
        });
    finishLoading();
    if (!document.Count()) SaveUserProfile();
}

void UserProfileProvider::SaveUserProfile() {
    if (!ModelLoaded()) return;
    Saving.raise();
    SavedDocument::Write(FileUtils::GetSandBoxPathToFile(FILE_NAME), model_->Write());
}

}
