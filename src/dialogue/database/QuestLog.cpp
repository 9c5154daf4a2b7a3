/*
 * Keeps the state, texts and steps of quests as fields of the scripts' item table, under the
 * quest's name, so that scripts and game code see the same values. States are stored there as
 * words and turned back into QuestState on reading. setQuestState() is the guarded way in: it
 * compares progress codes, writes the word and then tells the listeners. addQuest() and the step
 * functions write directly, without that comparison and without events. Texts are read through the
 * localized lookup but written to the plain field.
 */
#include "dialogue/database/QuestLog.h"

#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/Events.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/database/QuestModel.h"

namespace game {

namespace {

// Serves both directions, so a state and its word must each appear once: the first match wins. The
// words end up in the script table, and scripts that compare them depend on the spelling.
constexpr std::pair<QuestState, const char*> names[] = {
    {QuestState::Unassigned, "Unassigned"},
    {QuestState::Active, "Active"},
    {QuestState::CanBeDone, "CanBeDone"},
    {QuestState::Failure, "Failure"},
    {QuestState::BuildingInProcess, "BuildingInProcess"},
    {QuestState::Success, "Success"},
    {QuestState::FinalState, "FinalState"},
    {QuestState::ReadyToBeAbandoned, "ReadyToBeAbandoned"},
    {QuestState::Abandoned, "Abandoned"},
};

std::string text(const std::string& questName, const std::string& field) {
    return DialogueLua::getLocalizedTableField(DialogueLua::itemTable, questName, field).asString();
}

// States other than Success and Failure share "Description", so a text set for Active is also the
// one for CanBeDone.
const char* descriptionField(QuestState state) {
    return state == QuestState::Success   ? "Success Description"
           : state == QuestState::Failure ? "Failure Description"
                                          : "Description";
}

std::string entryField(int entryNumber) { return "Entry " + std::to_string(entryNumber); }

}

std::string QuestLog::stateToString(QuestState state) {
    // Looks for an exact match, so a mask of several states combined finds nothing and gives
    // "Unassigned".
    auto found = std::ranges::find(names, state, &std::pair<QuestState, const char*>::first);
    return found == std::end(names) ? "Unassigned" : found->second;
}

QuestState QuestLog::stringToState(const std::string& text) {
    // "Done" is accepted as a second word for Success but is not written back: stateToString()
    // gives "Success". Empty or unknown text counts as Unassigned.
    if (text == "Done") return QuestState::Success;
    auto found = std::ranges::find(names, text, &std::pair<QuestState, const char*>::second);
    return found == std::end(names) ? QuestState::Unassigned : found->first;
}

QuestState QuestLog::getQuestState(const std::string& questName) {
    return stringToState(DialogueLua::getQuestField(questName, stateField).asString());
}

void QuestLog::setQuestState(const std::string& questName, QuestState state, bool isSilent) {
    // Read before the write below, since both the comparison and the event need the old state.
    QuestState previous = getQuestState(questName);
    auto code = QuestModelUserData::codeOf(state);
    if (!code) {
        DebugConsole::log("Unsupported quest state: " + stateToString(state), LogType::Warning);
        return;
    }
    // Codes decide what is forward, not the order of the enum. From Success (20) to Active (10)
    // nothing happens, nor from Active to Active; from Success to BuildingInProcess (30) is
    // allowed. Failure has no code and counts as 0, so a quest that failed can still become
    // Active. Unassigned, being 0 itself, can't be set here at all.
    if (*code <= QuestModelUserData::codeOf(previous).value_or(0)) return;
    // Written before anybody is told, so listeners that ask for the state get the new one. It is
    // also written for a silent change and for a quest that the database doesn't know.
    DialogueLua::setQuestField(questName, stateField, stateToString(state));
    auto record = DialogueDatabaseController::instance()->masterDatabase()->getQuest(questName);
    if (isSilent || !record) return;
    stateSet.raise(questName, state);
    QuestStateChanged event{.questName = questName, .questState = state, .prevQuestState = previous};
    // The parent and the cost are filled in only where they exist; a record whose model is gone or
    // was never linked leaves the cost at its default.
    if (!record->parentQuestName.empty()) event.parentQuest = record->parentQuestName;
    if (auto model = record->questModel.lock()) event.questCost = model->requiredStars();
    notify(event);
}

std::string QuestLog::getQuestTitle(const std::string& questName) { return text(questName, "Name"); }

std::string QuestLog::getQuestDescription(const std::string& questName) {
    std::string description = getQuestDescription(questName, getQuestState(questName));
    // A finished quest without a "Success Description" shows the general one. The overload that
    // takes a state has no such fallback and may return an empty text.
    return description.empty() ? text(questName, "Description") : description;
}
std::string QuestLog::getQuestDescription(const std::string& questName, QuestState state) {
    return text(questName, descriptionField(state));
}
void QuestLog::setQuestDescription(const std::string& questName, QuestState state, const std::string& text) {
    DialogueLua::setQuestField(questName, descriptionField(state), text);
}

void QuestLog::addQuest(const std::string& title, const std::string& description, QuestState state) {
    if (title.empty()) return;
    DialogueLua::setQuestField(title, "Name", title);
    DialogueLua::setQuestField(title, "Description", description);
    // Goes past setQuestState(), so adding a quest that already exists can set its state back, and
    // no event is raised.
    DialogueLua::setQuestField(title, stateField, stateToString(state));
}
void QuestLog::deleteQuest(const std::string& title) {
    // The key has to go through stringToTableIndex() here because the table is addressed directly,
    // not through setQuestField().
    if (!title.empty()) Script::table(DialogueLua::itemTable).set(DialogueLua::stringToTableIndex(title), {});
}

int QuestLog::getQuestEntryCount(const std::string& questName) {
    return DialogueLua::getQuestField(questName, "Entry Count").asInt();
}
void QuestLog::addQuestEntry(const std::string& questName, const std::string& text) {
    // With a count of 2, the new step is number 3: "Entry Count" becomes 3, the text goes to
    // "Entry 3" and "Unassigned" to "Entry 3 State".
    int number = getQuestEntryCount(questName) + 1;
    DialogueLua::setQuestField(questName, "Entry Count", number);
    setQuestEntry(questName, number, text);
    setQuestEntryState(questName, number, QuestState::Unassigned);
}
std::string QuestLog::getQuestEntry(const std::string& questName, int entryNumber) {
    return text(questName, entryField(entryNumber));
}
void QuestLog::setQuestEntry(const std::string& questName, int entryNumber, const std::string& text) {
    DialogueLua::setQuestField(questName, entryField(entryNumber), text);
}
QuestState QuestLog::getQuestEntryState(const std::string& questName, int entryNumber) {
    return stringToState(
        DialogueLua::getQuestField(questName, entryField(entryNumber) + " State").asString());
}
// Unlike a quest, a step may go back to an earlier state, and Failure is accepted.
void QuestLog::setQuestEntryState(const std::string& questName, int entryNumber, QuestState state) {
    DialogueLua::setQuestField(questName, entryField(entryNumber) + " State", stateToString(state));
}

bool QuestLog::isQuestTrackingEnabled(const std::string& questName) {
    // Both must hold: "Trackable" says that the quest may be tracked, "Track" that it is.
    // setQuestTracking() changes only the second, so turning it on has no effect here for a quest
    // that isn't trackable.
    return DialogueLua::getQuestField(questName, "Trackable").asBool() &&
           DialogueLua::getQuestField(questName, "Track").asBool();
}
void QuestLog::setQuestTracking(const std::string& questName, bool value) {
    DialogueLua::setQuestField(questName, "Track", value);
}
bool QuestLog::isQuestAbandonable(const std::string& questName) {
    return DialogueLua::getQuestField(questName, "Abandonable").asBool();
}

std::string QuestLog::getQuestAbandonSequence(const std::string& questName) {
    return text(questName, "Abandon Sequence");
}
void QuestLog::setQuestAbandonSequence(const std::string& questName, const std::string& text) {
    DialogueLua::setQuestField(questName, "Abandon Sequence", text);
}

std::vector<std::string> QuestLog::getAllQuests(int stateMask) {
    std::vector<std::string> quests;
    for (auto& key : Script::table(DialogueLua::itemTable).keys()) {
        std::string name = key.to<std::string>();
        // The table holds plain items beside the quests, so those marked "Is Item" are left out. A
        // quest passes if its state shares a bit with the mask; Active | CanBeDone lists quests in
        // either state.
        if (!DialogueLua::getQuestField(name, "Is Item").asBool() && isQuestInStateMask(name, stateMask))
            quests.push_back(name);
    }
    return quests;
}

}
