/*
 * Supplies what the merge of two progresses needs from the story. It reports the levels that
 * brought a star and the quests paid with their prices, and it joins the story's preferences, both
 * those that hold one variable and the saved text with many assignments.
 */
#include "quests/model/StoryOfTwo.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "dialogue/PersistentDataManager.h"
#include "dialogue/database/QuestModel.h"
#include "goods/claims/PlayerWallet.h"
#include "lobby/avatars/UserAvatarContainer.h"
#include "models/catalogue/LvlModel.h"
#include "models/catalogue/LvlUserData.h"
#include "presentation/rewards/StarsRewardProvider.h"
#include "quests/model/FMUserDataBinder.h"

namespace game {

DESCRIBE(StoryOfTwo) { d.base<ProgressKnowledge>().creates<ProgressKnowledge>(); }

void StoryOfTwo::tell(ProgressFacts& facts) const {
    facts.starResource = PlayerWallet::starResource;
    auto models = D::i<AbstractGEManager>()->getModelManager();
    for (auto& level : models->getModels<LvlModel>())
        if (level->lvlUD() && level->lvlUD()->isComplete() && StarsRewardProvider::isOfStory(*level))
            facts.levelsWithStar.insert(level->name());
    // From the success state upwards a quest counts as paid, at the price that requiredStars gives
    // now.
    for (auto& quest : models->getModels<QuestModel>())
        if (auto data = quest->questUserData();
            data && data->state.value() >= QuestModelUserData::SUCCESS_STATE_IND)
            facts.paidQuests[quest->name()] = quest->requiredStars();
}

std::optional<std::string> StoryOfTwo::join(const std::string& pref, const std::string& account,
                                            const std::string& device, bool isDeviceFurther) const {
    const std::string prefix = UserDataBinder::variablePrefix;
    if (pref.starts_with(prefix)) {
        std::string name = pref.substr(prefix.size());
        bool isPerson =
            name == FMUserDataBinder::nameVariable || name == UserAvatarContainer::userAvatarLuaName;
        auto isEmpty = [&](auto& text) { return PersistentDataManager::findAssignment(text, name).empty(); };
        // An empty account value gives way to the device. Otherwise the name and face stay with
        // the account unless it has none, and other variables follow the further progress.
        return account.empty() || (isPerson ? isEmpty(account) : isDeviceFurther) ? device : account;
    }
    // For other preferences the story has no answer.
    if (pref != UserDataBinder::savedGamePrefsKey) return {};
    // Of several values of a variable the last one counts.
    std::string story = isDeviceFurther ? account + device : device + account;
    // The name and face are appended again behind both texts, the device's first and the account's
    // last, so that the account's win whichever progress is further. If the account has none, the
    // device's stays last.
    for (const char* name : {FMUserDataBinder::nameVariable, UserAvatarContainer::userAvatarLuaName})
        for (auto& text : {device, account}) // an empty one is none
            story += PersistentDataManager::findAssignment(text, name);
    return story;
}

}
