// What the story tells about a quest. How far the player has come with it is in its game entity (QuestModel).
#pragma once

#include "dialogue/QuestScene.h"
#include "dialogue/database/ConversationLink.h"
#include "dialogue/database/Item.h"
#include "dialogue/database/Transition.h"
#include "engine/base/Rect.h"

namespace game {
class QuestModel;
}

namespace game::parlivo {

class Quest : public Item {
public:
    std::string locationBlueprint;                           // the part of the island where it happens
    std::vector<std::string> notHidingPers;                  // who stays while it runs
    std::vector<std::shared_ptr<Transition>> outTransitions; // to the quests that follow
    std::vector<std::shared_ptr<ConversationLink>> linkedConversations;
    QuestScene questScene = QuestScene::mainLobby;
    std::string parentQuestName, rewardProduct;
    int seasonId = 1;
    std::string requiredResource = "star";
    Rect nodeRect; // in the author's tool
    int questIconType = 0;
    int baseRequiredStars = 0;
    int requiredLevel = 0, location = -1, questDelta = 0;
    std::string waitTarget; // what is being built meanwhile
    bool isFinal = false;
    std::string requiredBundleName;
    std::weak_ptr<QuestModel> questModel;

    int requiredStars() const; // the model's, if there is one
    void link(std::shared_ptr<QuestModel> model);
    void addOutTransition(const Transition& transition); // one that starts here and leads to a new place
    void removeOutTransition(const std::string& destination);

    void migrateToFields() override;
    static void describe(Describe<Quest>&);
};

}
