/*
 * Remembers in the prefs which rewards of quests and days were received, and shows the popup for
 * one that is to be given. Quests and days share the same check and the same steplet, and differ
 * only in their keys. giveReward does not ask isRewardReceived itself, so the caller has to do it
 * first.
 */
#include "story/quests/model/QuestRewardUtility.h"

#include "core/registry/ComponentProvider.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "ui/popups/IPopupManager.h"

namespace game {

namespace {

// The two prefixes keep a quest and a day of the same name apart: "garden" gives
// "Reward_quest_garden" and "Reward_garden".
std::string keyOf(const parlivo::Quest& quest) { return "Reward_quest_" + quest.name; }
std::string keyOf(const parlivo::Location& day) { return "Reward_" + day.name; }

template<class T> bool isReceived(const T& record) {
    auto prefs = D::i<PersistentPrefsManager>();
    // No product to give, or no prefs to remember it in, counts as received, so such a reward is
    // not offered.
    return record.rewardProduct.empty() || !prefs || !prefs->get(keyOf(record)).empty();
}

// Takes its texts by value, as the steplet lives on after the call that made it.
Steplet give(std::string product, std::string key) {
    auto popups = D::i<IPopupManager>();
    if (!popups) co_return;
    auto isOver = std::make_shared<bool>(false);
    PopupRequest request{.opened = [product](const Ref<Popup>& popup) { popup->objectiveInit({product}); },
                         .closed =
                             [isOver, key] {
                                 // The key is set on closing alone; after an abort the steplet
                                 // ends too, but the reward still counts as not received.
                                 D::i<PersistentPrefsManager>()->set(key, "1");
                                 *isOver = true;
                             },
                         .aborted = [isOver] { *isOver = true; },
                         .hidePreviousPopup = false};
    popups->openPopup(QuestRewardUtility::popup, request);
    while (!*isOver) co_yield nullptr;
}

}

bool QuestRewardUtility::isRewardReceived(const parlivo::Quest& quest) { return isReceived(quest); }
bool QuestRewardUtility::isRewardReceived(const parlivo::Location& day) { return isReceived(day); }
Steplet QuestRewardUtility::giveReward(const parlivo::Quest& quest) {
    return give(quest.rewardProduct, keyOf(quest));
}
Steplet QuestRewardUtility::giveReward(const parlivo::Location& day) {
    return give(day.rewardProduct, keyOf(day));
}

}
