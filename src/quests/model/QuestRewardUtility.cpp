/*
 * Names a claim for each reward, tells from it whether the reward was received, and opens the
 * popup that gets product, claim and title. giveReward doesn't ask isRewardReceived itself, so
 * that question is the caller's.
 */
#include "quests/model/QuestRewardUtility.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Awaited.h"
#include "engine/base/Text.h"
#include "goods/claims/Claims.h"
#include "ui/popups/IPopupManager.h"

namespace game {

namespace {

// Claims are looked up by these names, so another prefix would make rewards already received look
// open. A quest "Roof" gets Reward_quest_Roof, a day "Roof" gets Reward_Roof.
std::string claimOf(const parlivo::Quest& quest) { return "Reward_quest_" + quest.name; }
std::string claimOf(const parlivo::Location& day) { return "Reward_" + day.name; }

template<class T> bool isReceived(const T& record) {
    return record.rewardProduct.empty() || Claims::isPaid(claimOf(record));
}

// The strings are taken by value, because the coroutine goes on after the caller's temporaries are
// gone.
Steplet give(std::string product, std::string claim, std::string title) {
    auto popups = D::i<IPopupManager>();
    if (!popups) co_return;
    Awaited<> end;
    popups->openPopup(QuestRewardUtility::popup, {.opened =
                                                      [=](const Ref<Popup>& popup) {
                                                          popup->objectiveInit({product, claim, title});
                                                      },
                                                  .closed = end,
                                                  .aborted = end,
                                                  .hidePreviousPopup = false});
    // Closing and aborting complete the same Awaited, so the caller goes on in either case.
    co_yield end;
}

}

bool QuestRewardUtility::isRewardReceived(const parlivo::Quest& quest) { return isReceived(quest); }
bool QuestRewardUtility::isRewardReceived(const parlivo::Location& day) { return isReceived(day); }
std::string QuestRewardUtility::titleFor(const parlivo::Location& day) {
    return Text::format(Localization::get("day_done"), day.id);
}

Steplet QuestRewardUtility::giveReward(const parlivo::Quest& quest) {
    return give(quest.rewardProduct, claimOf(quest),
                parlivo::Field::lookupLocalizedValue(quest.fields, "Title"));
}
Steplet QuestRewardUtility::giveReward(const parlivo::Location& day) {
    return give(day.rewardProduct, claimOf(day), titleFor(day));
}

}
