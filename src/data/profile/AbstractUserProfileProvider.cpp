#include "data/profile/AbstractUserProfileProvider.h"

namespace game {

float AbstractUserProfileProvider::AverageOrderValue() const {
    return AmountProductsBuy() ? AmountMoneySpentUsd() / AmountProductsBuy() : 0;
}

std::string AbstractUserProfileProvider::FocusGroupId() const {
    if (!model_->focusGroupId.empty()) return model_->focusGroupId;
    return Text::toText(CustomBuildSettings::Instance()->defaultFocusGroupId);
}

FocusGroupInfo AbstractUserProfileProvider::FocusGroup() const {
    if (model_->focusGroupId.empty()) return FocusGroupInfo::GetDefaultFocusGroup();
    if (model_->currentFocusGroupInfo) return *model_->currentFocusGroupInfo;
    return FocusGroupInfo(Text::parse<int>(model_->focusGroupId).value_or(1));
}

std::vector<UserLevelModel> AbstractUserProfileProvider::WinLevelModelsInCurrentSession() const {
    std::vector<UserLevelModel> won;
    if (model_->SessionModels.empty()) return won;
    DateTime start = model_->SessionModels.back().StartTime;
    std::ranges::copy_if(model_->LevelModels, std::back_inserter(won),
                         [&](auto& attempt) { return attempt.IsWin && attempt.EndTime >= start; });
    return won;
}

void AbstractUserProfileProvider::finishLoading() {
    isLoaded_ = true;
    UserProfileDataLoaded.raise();
    for (auto& change : std::exchange(early_, {})) change();
}

}
