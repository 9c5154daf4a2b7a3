#include "social/friends/FriendAgregator.h"

#include "core/registry/ComponentProvider.h"

namespace game {

FriendAgregator::FriendAgregator() : progress_(D::i<UserProgressController>()) {}

void FriendAgregator::recieveFriends(SocialUsers users) {
    users_ = std::move(users);
    agregate();
}

void FriendAgregator::loadUserProgress() {
    if (!progress_) return;
    stopListening();
    progress_->userResultsLoaded.add({this, &FriendAgregator::onResults});
    progress_->loadUsersResults();
}

void FriendAgregator::stopListening() {
    if (progress_) progress_->userResultsLoaded.remove({this, &FriendAgregator::onResults});
}

// After a failure the next request of anybody answers this one, too.
void FriendAgregator::onResults(bool isLoaded, const UserResults& results) {
    if (!isLoaded) return;
    stopListening();
    results_ = results;
    agregate();
}

void FriendAgregator::agregate() {
    if (!users_ || !results_) return;
    std::unordered_map<const ISocialUser*, const UserResult*> byUser;
    for (auto& result : *results_) byUser.try_emplace(result.user.get(), &result);
    std::vector<std::pair<std::string, SocialUserWithProgress>> byName;
    for (auto& user : *users_) {
        SocialUserWithProgress one(user);
        if (auto result = byUser.find(user.get()); result != byUser.end()) one.setResult(*result->second);
        byName.emplace_back(one.name(), std::move(one));
    }
    std::ranges::stable_sort(byName, {}, [](auto& one) -> const std::string& { return one.first; });
    SocialUsersWithProgress all;
    for (auto& [name, one] : byName) all.push_back(std::move(one));
    aggregationComplete.raise(all);
}

}
