/*
 * Shows one reward and counts up to its amount. setup fills in name, picture and tag and leaves
 * the counter at zero; the two show methods then read the stored reward.
 */
#include "presentation/rewards/WinRewardPanel.h"

#include "core/i18n/Localization.h"

namespace game {

DESCRIBE(WinRewardPanel) {
    d.base<BaseRewardPanel>();
    d.field("nameText", &WinRewardPanel::nameText);
    d.field("countText", &WinRewardPanel::countText);
    d.field("rewardImage", &WinRewardPanel::rewardImage);
    d.field("rewardTag", &WinRewardPanel::rewardTag);
}

void WinRewardPanel::setup(const RewardView& reward) {
    reward_ = reward;
    if (nameText) nameText->text = Localization::get(reward.translationKey);
    rewardImage->sprite = reward.image;
    // A multiplier of 3 shows "x3"; 1 hides the tag.
    setRewardTag(reward.multiplier > 1, "x" + std::to_string(reward.multiplier));
    countText->animateCounter(0, 0, 0, convertCountToString(0));
}

void WinRewardPanel::setRewardTag(bool active, const std::string& text) {
    if (!rewardTag) return;
    rewardTag->setActive(active);
    // The tag may just have been switched off, so the search must include inactive nodes.
    rewardTag->inChildren<Label>(Inactive::Include)->text = text;
}

// Only the count is shown anew; name, picture and tag stay as setup left them.
void WinRewardPanel::updateView(const RewardView& reward) {
    reward_ = reward;
    onAnimatedShow();
}

void WinRewardPanel::onAnimatedShow() {
    countText->animateCounter(0, reward_.count, animatedShowTime, "+{0}");
}
void WinRewardPanel::onImmediatelyShow() {
    countText->animateCounter(reward_.count, reward_.count, 0, "+{0}");
}

}
