/*
 * Lists the quests with their states and asks for another state for the chosen one. The list is
 * built once the lobby is quiet and again on each QuestStateChanged. quests_ and the dropdown's
 * options are filled in step, so one index serves both and they must change together. Selecting a
 * quest moves the second list to its present state, and the button sends a "quest" act if another
 * state has been chosen there.
 */
#include "tools/debug/story/DebugToolQuestStates.h"

#include "core/eventbus/GameEvents.h"
#include "core/ports/ILobbyCycleController.h"
#include "dialogue/Events.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/QuestModel.h"
#include "engine/base/Text.h"
#include "engine/base/Type.h"
#include "quests/model/QuestController.h"
#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(DebugToolQuestStates) {
    d.base<DebugSceneDependedTool>();
    d.field("questsList", &DebugToolQuestStates::questsList);
    d.field("questStatesList", &DebugToolQuestStates::questStatesList);
    d.field("setStateButton", &DebugToolQuestStates::setStateButton);
}

void DebugToolQuestStates::init() {
    questStatesList->options = Type::of<QuestState>().valueNames();
    subscribe<QuestStateChanged>({this, &DebugToolQuestStates::onLocationLoaded});
    setStateButton->onClick.add({this, &DebugToolQuestStates::setStateAction});
    questsList->onChange.add({this, &DebugToolQuestStates::onQuestSelected});
    DebugSceneDependedTool::init();
}

Steplet DebugToolQuestStates::loadingSteplet() {
    while (!S::di<ILobbyCycleController>() || S::di<ILobbyCycleController>()->isSomethingHappening())
        co_yield nullptr;
    onLocationLoaded();
}

void DebugToolQuestStates::onLocationLoaded() {
    // The states are bits that can be joined into a mask, for the query as well as for the test of
    // a single state.
    constexpr int open = int(QuestState::Active) | int(QuestState::CanBeDone);
    quests_.clear();
    if (!questsList || !questStatesList) return; // news may still come after its end
    questsList->options.clear();
    int first = -1;
    for (auto& quest : D::i<QuestController>()->getAllQuestModelsByState(open | int(QuestState::Success))) {
        QuestState state = QuestLog::getQuestState(quest->name());
        if (first < 0 && (int(state) & open)) first = int(quests_.size());
        quests_.push_back({quest->name(), state});
        questsList->options.push_back(Text::format("{0}({1}): {2}", quest->name(), quest->requiredStars(),
                                                   QuestLog::stateToString(state)));
    }
    // With the states Success, Success, Active, the third quest, index 2, is chosen. If none is
    // open, first is still -1 and max makes it 0. An empty list gets -1.
    questsList->setValue(quests_.empty() ? -1 : std::max(first, 0));
    onQuestSelected(questsList->value()); // it may stand where another one has stood
}

void DebugToolQuestStates::onQuestSelected(int index) {
    auto& states = questStatesList->options;
    // Also covers the -1 of an empty quest list, for which no state is chosen.
    if (index < 0 || index >= int(quests_.size())) return questStatesList->setValue(-1);
    // The search goes by text, so stateToString has to give the same names as the enum's value
    // names that init put into the options.
    auto state = std::ranges::find(states, QuestLog::stateToString(quests_[size_t(index)].state));
    questStatesList->setValue(int(state - states.begin()));
}

void DebugToolQuestStates::setStateAction() {
    int index = questsList->value();
    if (index < 0 || index >= int(quests_.size())) return;
    auto& quest = quests_[size_t(index)];
    std::string state = questStatesList->chosen();
    // Asking for the state that the quest already has sends nothing.
    if (state != QuestLog::stateToString(quest.state)) ToolHand::doActs("quest " + quest.name + " " + state);
}

}
