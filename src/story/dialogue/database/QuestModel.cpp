#include "story/dialogue/database/QuestModel.h"

namespace game {

DESCRIBE(QuestModelUserData) {
    d.base<GEUserData>().creates<GEUserData, GEModelRef>().tag(geUserDataSection, "quests");
}
DESCRIBE(QuestModel) {
    d.base<GEModel>().creates<GEModel, int, std::string>().tag(serverModelType, "Quests");
    d.field("baseRequiredStars", &QuestModel::baseRequiredStars);
    d.field("sortingNum", &QuestModel::sortingNum);
}

QuestState QuestModelUserData::questState() const {
    switch (state.value()) {
    case UNASSIGNED_STATE_IND:
        return QuestState::Unassigned;
    case ACTIVE_STATE_IND:
        return QuestState::Active;
    case CAN_BE_DONE_STATE_IND:
        return QuestState::CanBeDone;
    case SUCCESS_STATE_IND:
        return QuestState::Success;
    case BUILDING_IN_PROCESS_STATE_IND:
        return QuestState::BuildingInProcess;
    case FINAL_STATE_IND:
        return QuestState::FinalState;
    case READY_TO_BE_ABANDONED_STATE_IND:
        return QuestState::ReadyToBeAbandoned;
    case ABANDONED_STATE_IND:
        return QuestState::Abandoned;
    }
    return QuestState::Failure;
}

std::shared_ptr<QuestModelUserData> QuestModel::questUserData() const {
    return std::dynamic_pointer_cast<QuestModelUserData>(userData());
}

}
