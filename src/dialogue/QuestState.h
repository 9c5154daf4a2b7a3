// A quest is in one of them; conditions may name several.
#pragma once

namespace game {

enum class QuestState {
    Unassigned = 1,
    Active = 2,
    CanBeDone = 4,
    Failure = 8,
    BuildingInProcess = 16,
    Success = 32,
    FinalState = 64,
    ReadyToBeAbandoned = 128,
    Abandoned = 256,
};

}
