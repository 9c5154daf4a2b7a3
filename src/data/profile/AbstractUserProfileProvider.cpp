/*
 * Answers questions that need more than one field of the profile, and holds changes back until it
 * is loaded. The setters come through setAfterLoadingCompleted, which queues them in early_;
 * finishLoading runs them in the order they were made.
 */
#include "data/profile/AbstractUserProfileProvider.h"

namespace game {

float AbstractUserProfileProvider::averageOrderValue() const {
    return amountProductsBuy() ? amountMoneySpentUsd() / amountProductsBuy() : 0;
}

std::string AbstractUserProfileProvider::focusGroupId() const {
    if (!model_->focusGroupId.empty()) return model_->focusGroupId;
    return Text::toText(CustomBuildSettings::instance()->defaultFocusGroupId);
}

FocusGroupInfo AbstractUserProfileProvider::focusGroup() const {
    if (model_->focusGroupId.empty()) return FocusGroupInfo::getDefaultFocusGroup();
    if (model_->currentFocusGroupInfo) return *model_->currentFocusGroupInfo;
    // An id alone, such as "7", stands for all four groups; one that is no number gives 1.
    return FocusGroupInfo(Text::parse<int>(model_->focusGroupId).value_or(1));
}

std::vector<UserLevelModel> AbstractUserProfileProvider::winLevelModelsInCurrentSession() const {
    std::vector<UserLevelModel> won;
    if (model_->sessionModels.empty()) return won;
    DateTime start = model_->sessionModels.back().startTime;
    // The end decides, so an attempt begun before this session but won in it counts.
    std::ranges::copy_if(model_->levelModels, std::back_inserter(won),
                         [&](auto& attempt) { return attempt.isWin && attempt.endTime >= start; });
    return won;
}

void AbstractUserProfileProvider::setAfterLoadingCompleted(std::function<void()> change) {
    if (isLoaded_)
        change();
    else
        early_.push_back(std::move(change));
}

void AbstractUserProfileProvider::finishLoading() {
    // Set before the event, so that what a listener changes is applied at once and not queued.
    isLoaded_ = true;
    userProfileDataLoaded.raise();
    for (auto& change : std::exchange(early_, {})) change();
}

}
