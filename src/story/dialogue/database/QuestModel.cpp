/*
 * Translates between a quest's stored state code and the QuestState that the game works with, and
 * announces its changes. One table serves both directions. Each user data listens to its own state
 * field and passes changes on through a static event, so one subscription covers all quests.
 */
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

namespace {

// Both sides are searched, so codes and states must each stay unique. A stored 15 reads as
// CanBeDone, while 16 isn't found.
constexpr std::pair<int, QuestState> codes[] = {
    {QuestModelUserData::UNASSIGNED_STATE_IND, QuestState::Unassigned},
    {QuestModelUserData::ACTIVE_STATE_IND, QuestState::Active},
    {QuestModelUserData::CAN_BE_DONE_STATE_IND, QuestState::CanBeDone},
    {QuestModelUserData::SUCCESS_STATE_IND, QuestState::Success},
    {QuestModelUserData::BUILDING_IN_PROCESS_STATE_IND, QuestState::BuildingInProcess},
    {QuestModelUserData::FINAL_STATE_IND, QuestState::FinalState},
    {QuestModelUserData::READY_TO_BE_ABANDONED_STATE_IND, QuestState::ReadyToBeAbandoned},
    {QuestModelUserData::ABANDONED_STATE_IND, QuestState::Abandoned},
};

}

QuestModelUserData::QuestModelUserData(GEModel& model) : GEUserData(model) {
    state.valueChangeEvent.add([this](int64_t before, int64_t now) {
        if (now != before) stateChangedEvent.raise(*this);
    });
}

QuestState QuestModelUserData::questState() const {
    auto found = std::ranges::find(codes, int(state.value()), &std::pair<int, QuestState>::first);
    return found == std::end(codes) ? QuestState::Failure : found->second;
}

// Failure has no row, so a state that questState made up for an unknown code can't be turned back
// into one.
std::optional<int> QuestModelUserData::codeOf(QuestState state) {
    auto found = std::ranges::find(codes, state, &std::pair<int, QuestState>::second);
    return found == std::end(codes) ? std::nullopt : std::optional(found->first);
}

// Also null when the user data is of another type, because of the dynamic cast.
std::shared_ptr<QuestModelUserData> QuestModel::questUserData() const {
    return std::dynamic_pointer_cast<QuestModelUserData>(userData());
}

}
