/*
 * Ties a quest's definition to the player's progress. QuestModel holds what is the same for
 * everybody and can be built from a database record by of(), while QuestModelUserData holds a
 * numeric state code that is translated to and from QuestState through one table. A change of that
 * code is passed on through a static event, so a listener needn't know the single quests. Progress
 * is changed by building modifications here, which leave the fields themselves untouched.
 * canStartNextQuest() asks QuestLog, not the user data.
 */
#include "dialogue/database/QuestModel.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "dialogue/database/Quest.h"
#include "dialogue/database/QuestLog.h"

namespace game {

DESCRIBE(QuestModelUserData) {
    d.base<GEUserData>().creates<GEUserData, GEModelRef>().tag(geUserDataSection, "quests");
}
DESCRIBE(QuestNodeFGInfo) {
    d.field("fgId", &QuestNodeFGInfo::fgId);
    d.field("stars", &QuestNodeFGInfo::stars);
}
DESCRIBE(QuestModel) {
    d.base<DialogueModel>().creates<GEModel, int, std::string>().tag(serverModelType, "Quests");
    // Describes a field and tags it as a model field under the same name, so the two names can't
    // drift apart.
    auto stored = [&](const char* name, auto field) { d.field(name, field).tag(modelField, name); };
    stored("triggerEvent", &QuestModel::trigEvent);
    stored("eventName", &QuestModel::eventName);
    stored("eventArgs", &QuestModel::eventArgs);
    stored("requiredBundleName", &QuestModel::requiredBundleName);
    stored("location", &QuestModel::location);
    stored("isFinal", &QuestModel::isFinal);
    stored("parentQuestName", &QuestModel::parentQuestName);
    stored("baseRequiredStars", &QuestModel::baseRequiredStars);
    stored("locationBlueprint", &QuestModel::locationBlueprint);
    stored("notHidingPers", &QuestModel::notHidingPers);
    stored("seasonId", &QuestModel::seasonId);
    stored("focusGroups", &QuestModel::focusGroups);
    stored("sortingNum", &QuestModel::sortingNum);
    stored("requiredResource", &QuestModel::requiredResource);
    // The condition is stored as JSON text, so it goes through a getter and a setter instead of a
    // plain member; setting it parses the text.
    d.field("questCondition", &QuestModel::questConditionString, &QuestModel::setQuestConditionString)
        .tag(modelField, "questCondition");
}

namespace {

// Read in both directions, so no code and no state may appear twice. Failure is left out on
// purpose of the lookups below: a code without a row, such as 25, reads as Failure, and Failure
// itself has no code to store.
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
    // Raised only for a real change: 10 to 15 is passed on, 10 to 10 is not. The handler sits on a
    // member of this object, which is why it can hold a bare this.
    state.valueChangeEvent.add([this](int64_t before, int64_t now) {
        if (now != before) stateChangedEvent.raise(*this);
    });
}

QuestState QuestModelUserData::questState() const {
    auto found = std::ranges::find(codes, int(state.value()), &std::pair<int, QuestState>::first);
    return found == std::end(codes) ? QuestState::Failure : found->second;
}

std::optional<int> QuestModelUserData::codeOf(QuestState state) {
    auto found = std::ranges::find(codes, state, &std::pair<int, QuestState>::second);
    return found == std::end(codes) ? std::nullopt : std::optional(found->first);
}

// Null when the model is of another kind.
std::shared_ptr<QuestModel> QuestModelUserData::quest() const {
    return std::dynamic_pointer_cast<QuestModel>(model());
}

UDModifications QuestModelUserData::createQuestStateModifications(QuestState state) const {
    auto code = codeOf(state);
    // Success, for instance, gives one modification that sets "state" to 20. The caller has to
    // apply it; this object's state is still the old one afterwards. An empty list means that
    // there is nothing to apply.
    if (code)
        return {UDModification::createUDModification<QuestModel>(model()->name(), stateFieldName,
                                                                 {.value = *code})};
    DebugConsole::log("Unsupported quest state: " + QuestLog::stateToString(state), LogType::Error);
    return {};
}

UDModifications QuestModelUserData::createQuestSeenModification(int value) const {
    return {
        UDModification::createUDModification<QuestModel>(model()->name(), seenFieldName, {.value = value})};
}

// Copies the record's values but joins nothing: the parent quest, subquests, transitions and the
// record itself are still unset in the result. The id and the name are the record's, and the name
// is what finds the quest in QuestLog.
std::shared_ptr<QuestModel> QuestModel::of(const parlivo::Quest& record) {
    auto model = std::make_shared<QuestModel>(record.id, record.name);
    model->eventName = "QUEST_STATE_EVENT"; // of any quest; the lobby's start repeats it
    // One group with only its id given, so its stars stay at -1, the base price.
    model->focusGroups = {{CustomBuildSettings::instance()->defaultFocusGroupId}};
    model->requiredBundleName = record.requiredBundleName;
    model->location = record.location;
    model->isFinal = record.isFinal;
    model->parentQuestName = record.parentQuestName;
    model->baseRequiredStars = record.baseRequiredStars;
    model->locationBlueprint = record.locationBlueprint;
    model->notHidingPers = record.notHidingPers;
    model->requiredResource = record.requiredResource;
    model->questDelta = record.questDelta;
    return model;
}

int QuestModel::requiredStars() const {
    // Looked up at each call, so the price can differ between two calls once a provider is there
    // or changes its mind.
    auto prices = D::i<IQuestStarsProvider>();
    return prices ? prices->requiredStars(*this) : baseRequiredStars;
}

bool QuestModel::canStartNextQuest() const {
    // Takes the state that the scripts see. Success is not enough: the quest must have reached
    // ReadyToBeAbandoned or Abandoned.
    return QuestLog::isQuestInStateMask(name(),
                                        int(QuestState::ReadyToBeAbandoned) | int(QuestState::Abandoned));
}

bool QuestModel::hasFocusGroup(int fgId) const {
    return std::ranges::find(focusGroups, fgId, &QuestNodeFGInfo::fgId) != focusGroups.end();
}

// Also null if the data is of another type, so callers have to check before use.
std::shared_ptr<QuestModelUserData> QuestModel::questUserData() const {
    return std::dynamic_pointer_cast<QuestModelUserData>(userData());
}

}
