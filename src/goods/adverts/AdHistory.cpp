/*
 * Answers how many films were seen lately and how long ago the last one was, and adds new ones to
 * the profile. Ages are measured against the present time at each call.
 */
#include "goods/adverts/AdHistory.h"

#include "data/profile/UserProfileSessionInfoController.h"
#include "goods/claims/PlayerWallet.h"

namespace game {

std::shared_ptr<UserProfileProvider> AdHistory::profile() {
    auto controller = UserProfileController::instance();
    return controller ? controller->userProfile() : nullptr;
}

int AdHistory::currentSession() {
    auto controller = UserProfileController::instance();
    auto sessions = controller ? controller->infoController<UserProfileSessionInfoController>() : nullptr;
    return sessions ? sessions->currentSessionID() : UserSessionModel::unknownId;
}

double AdHistory::secondsSince(DateTime time) {
    std::chrono::duration<double> age = DateTimeProvider::now() - time;
    // A negative age becomes infinite, so such a film fails every finite limit in count and can't
    // win the minimum in youngest, which is also infinite for an empty list.
    return age.count() < 0 ? never : age.count();
}

int AdHistory::count(const Models& models, double seconds, const std::string& location) {
    return int(std::ranges::count_if(models, [&](const AdvertismentModel& model) {
        return (location.empty() || model.location == location) && secondsSince(model.showTime) <= seconds;
    }));
}

double AdHistory::youngest(const Models& models, const std::string& location) {
    double least = never;
    for (auto& model : models)
        if (location.empty() || model.location == location)
            least = std::min(least, secondsSince(model.showTime));
    return least;
}

void AdHistory::add(const std::string& location, int sessionId) {
    auto player = profile();
    if (!player) return;
    player->advertisementModels().push_back({DateTimeProvider::now(), location, sessionId});
    // The film counts in memory at once; only the saving waits. The captured pointer keeps the
    // profile alive until then.
    PlayerWallet::whenSaved([player] { player->saveUserProfile(); });
}

}
