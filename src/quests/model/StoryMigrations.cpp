/*
 * Judges whether a quest migration may run, and returns stars for quests that have become cheaper.
 * Conditions form two levels, each joined by "and" or "or", and are checked against the QuestLog
 * at the moment of the call. The refund adds up the deltas of quests already paid, and a
 * preference named after the migration keeps it from being paid twice. Versions, actions and name
 * patches are plain data that is only described.
 */
#include "quests/model/StoryMigrations.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/QuestModel.h"
#include "goods/claims/PlayerWallet.h"

namespace game {

DESCRIBE(QuestMigration::QuestConditionPair) {
    d.field("questName", &QuestMigration::QuestConditionPair::questName);
    d.field("questState", &QuestMigration::QuestConditionPair::questState);
    d.field("isTrue", &QuestMigration::QuestConditionPair::isTrue);
}
DESCRIBE(QuestMigration::QuestCondition) {
    d.field("disjunction", &QuestMigration::QuestCondition::disjunction);
    d.field("quests", &QuestMigration::QuestCondition::quests);
}
DESCRIBE(QuestMigration::QuestPair) {
    d.field("questName", &QuestMigration::QuestPair::questName);
    d.field("questState", &QuestMigration::QuestPair::questState);
}
DESCRIBE(QuestMigration) {
    d.base<Assetlet>();
    d.field("migrationVersion", &QuestMigration::migrationVersion);
    d.field("disjunction", &QuestMigration::disjunction);
    d.field("conditions", &QuestMigration::conditions);
    d.field("actions", &QuestMigration::actions);
}
DESCRIBE(QuestNamePatch) {
    d.field("oldQuest", &QuestNamePatch::oldQuest);
    d.field("newQuest", &QuestNamePatch::newQuest);
}
DESCRIBE(QuestStarsMigration::QuestDeltaInfo) {
    d.field("questName", &QuestStarsMigration::QuestDeltaInfo::questName);
    d.field("delta", &QuestStarsMigration::QuestDeltaInfo::delta);
}
DESCRIBE(QuestStarsMigration) {
    d.field("migrationName", &QuestStarsMigration::migrationName);
    d.field("deltas", &QuestStarsMigration::deltas);
}
DESCRIBE(StoryMigrations) {
    d.base<Assetlet>();
    d.field("questMigrations", &StoryMigrations::questMigrations);
    d.field("questNamePatches", &StoryMigrations::questNamePatches);
    d.field("questStarsMigrations", &StoryMigrations::questStarsMigrations);
}

namespace {

// Without anything to ask, both hold.
template<class T, class Holds> bool check(const std::vector<T>& list, bool isOneEnough, Holds holds) {
    // any_of is false for an empty list, so that case goes to all_of, which is true.
    return isOneEnough && !list.empty() ? std::ranges::any_of(list, holds) : std::ranges::all_of(list, holds);
}

}

// The outer flag joins the conditions, the inner one the quests within a condition. With the outer
// false, "A or B" and "C" need C and at least one of A and B.
bool QuestMigration::checkConditions() const {
    return check(conditions, disjunction, [](const QuestCondition& condition) {
        return check(condition.quests, condition.disjunction, [](const QuestConditionPair& pair) {
            auto quests = D::i<AbstractGEManager>()->getModelManager();
            // The existence test comes first, since a quest that is merely absent from the states
            // asked for would otherwise pass when isTrue is false.
            return quests->getModel<QuestModel>(pair.questName) &&
                   QuestLog::isQuestInStateMask(pair.questName, pair.questState) == pair.isTrue;
        });
    });
}

// The stars and the mark that they were given are one change.
void QuestStarsMigration::apply() const {
    std::string mark = "questStarsMigration_" + migrationName;
    auto stars = PlayerWallet::of(PlayerWallet::starResource);
    // Without the star resource no mark is set either, so a later call can still pay.
    if (!stars || D::i<PersistentPrefsManager>()->getInt(mark, 0) == 1) return;
    // States before the payment. A quest in none of them counts as paid.
    constexpr int isNotPaid =
        int(QuestState::Unassigned) | int(QuestState::Active) | int(QuestState::CanBeDone);
    int total = 0;
    // With deltas of 2, 1 and 3 and the second quest still Active, the total is 5.
    for (auto& [quest, delta] : deltas)
        if (!QuestLog::isQuestInStateMask(quest, isNotPaid)) total += delta;
    DebugConsole::log("QuestStarsMigration " + migrationName + " total: " + std::to_string(total) + " stars");
    auto changes = stars->createModificationByValue(total);
    // The mark is added even for a total of 0: whoever had paid nothing by now gets nothing from
    // this migration later.
    changes.push_back(UDModification::createStringUDModification<PersistentPrefModel>(
        mark, PersistentPrefUserData::dataFieldName, "1"));
    PlayerWallet::apply(changes);
}

}
