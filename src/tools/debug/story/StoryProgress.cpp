#include "tools/debug/story/StoryProgress.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/Player.h"
#include "data/sync/WaitForSyncOperation.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/StoryQuests.h"
#include "goods/claims/PlayerWallet.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/objects/IsoObjectPatcher.h"
#include "lobby/save/IsoModel.h"
#include "lobby/save/IsoModelUserData.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "quests/model/QuestTopologySorter.h"
#include "quests/triggers/DialogueFactoriesController.h"

namespace game {

namespace {

bool isOver(const QuestModel& quest) {
    return QuestLog::isQuestInStateMask(quest.name(), int(QuestState::Abandoned));
}

bool isOpen(const QuestModel& quest) {
    return QuestLog::isQuestInStateMask(quest.name(), int(QuestState::Active) | int(QuestState::CanBeDone));
}

void add(UDModifications& changes, const UDModifications& more) {
    changes.insert(changes.end(), more.begin(), more.end());
}

}

StoryProgress::Quests StoryProgress::inOrder() {
    QuestTopologySorter sorter(*DialogueDatabaseController::instance()->masterDatabase());
    return {sorter.black().rbegin(), sorter.black().rend()};
}

StoryProgress::Quests StoryProgress::open() {
    auto quests = inOrder();
    std::erase_if(quests, [](auto& quest) { return !isOpen(*quest); });
    return quests;
}

StoryProgress::Quests StoryProgress::partsOf(const QuestModel& quest) {
    Quests parts;
    for (auto& one : quest.subQuests)
        if (auto part = one.lock()) parts.push_back(part);
    return parts;
}

void StoryProgress::winLevels(int count) {
    auto levels = RuxaLevelManager::instance();
    for (; count > 0; --count) {
        auto level = levels->getLastAvailableLevel();
        if (!level) return;
        Player::data()->applyUDModifications(RuxaLevelManager::createCompletionModifications(level),
                                             {.mayWait = false});
    }
}

// The price and what it pays for are one change.
void StoryProgress::finish(const Quests& quests, int stars) {
    UDModifications changes;
    for (auto& quest : quests)
        add(changes, quest->questUserData()->createQuestStateModifications(QuestState::Abandoned));
    if (stars) add(changes, PlayerWallet::of(PlayerWallet::starResource)->createModificationByValue(-stars));
    Player::data()->applyUDModifications(changes, {.mayWait = false});
}

// No rule of the player's data lets them go back: their values are set as they are.
void StoryProgress::takeBack(const Quests& quests) {
    for (auto& quest : quests) {
        auto data = quest->questUserData();
        data->state.setValue(QuestModelUserData::UNASSIGNED_STATE_IND, false, true);
        data->seen.setValue(0, false, true);
    }
    auto field = S::di<IsoFieldController>();
    for (auto& quest : StoryQuests::instance()->quests) {
        if (!field || std::ranges::find(quests, quest.name, &QuestModel::name) == quests.end()) continue;
        for (auto& [name, state] : quest.changes())
            if (auto thing = field->getIsoFieldObjectByName(name).as<AbstractIsoStaticObject>();
                thing && (thing->currentStateInd() != 0 || thing->buildingStateInd() >= 0))
                field->changeIsoStaticObjectState(thing, 0);
    }
}

// Who is due comes when the island opens again.
static void sendPeopleAway() {
    for (auto& person : S::di<IsoFieldController>()->isoAlives()) {
        person->hardCancel();
        person->node()->setActive(false);
        if (auto change = person->model()->isoUserData()->createModification(JSONClass().toString()))
            Player::data()->applyUDModifications({change}, {.mayWait = false});
    }
}

void StoryProgress::jumpTo(const Quest& chosen) {
    Quests before, after{chosen};
    int stars = 0;
    bool isBehind = false;
    for (auto& quest : inOrder()) {
        auto& side = isBehind ? after : before;
        if (quest != chosen) side.push_back(quest);
        std::ranges::copy(partsOf(*quest), std::back_inserter(quest == chosen ? after : side));
        if (!isBehind) stars += quest->requiredStars();
        isBehind |= quest == chosen;
    }
    winLevels(stars - Player::level());
    takeBack(after);
    finish(before, 0);
    Player::data()->applyUDModifications(
        chosen->questUserData()->createQuestStateModifications(QuestState::Active), {.mayWait = false});
    int won = Player::level() - 1, spent = stars - chosen->requiredStars();
    PlayerWallet::add(PlayerWallet::starResource,
                      std::max(won - spent, chosen->requiredStars()) -
                          PlayerWallet::of(PlayerWallet::starResource)->balance());
    sendPeopleAway();
    Player::data()->saveAllUserDatas();
}

bool StoryProgress::spendStars() {
    Quests paid;
    int stars = PlayerWallet::of(PlayerWallet::starResource)->balance(), left = stars;
    auto pay = [&](const Quest& quest) {
        if (quest->requiredStars() > left) return false;
        left -= quest->requiredStars();
        paid.push_back(quest);
        return true;
    };
    for (auto& quest : inOrder()) {
        if (isOver(*quest)) continue;
        auto parts = partsOf(*quest);
        std::erase_if(parts, [](auto& part) { return isOver(*part); });
        if (!std::ranges::all_of(parts, pay) || !pay(quest)) break;
    }
    finish(paid, stars - left);
    return !paid.empty();
}

void StoryProgress::finishPlace() {
    auto current = open();
    if (current.empty()) return;
    Quests quests;
    int levels = 0;
    bool isReached = false;
    for (auto& quest : inOrder()) {
        isReached |= quest == current.front();
        if (isReached && quest->location != current.front()->location) break;
        Quests all = partsOf(*quest);
        all.push_back(quest);
        for (auto& one : all)
            if (!isOver(*one)) {
                levels += one->requiredStars();
                quests.push_back(one);
            }
    }
    winLevels(levels);
    finish(quests, 0);
}

Steplet StoryProgress::show() {
    D::i<DialogueFactoriesController>()->updateAllTriggers();
    IsoObjectPatcher::instance()->patchAgain();
    auto scenes = SceneLoaderManager::instance();
    scenes->reloadScene(std::make_shared<WaitForSyncOperation>());
    while (scenes->isLoading()) co_yield nullptr;
}

}
