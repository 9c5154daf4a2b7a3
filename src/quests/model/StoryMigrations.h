// What brings players of an older story into the present one, once for each of them.
#pragma once

#include "core/registry/SingletonAssetlet.h"
#include "dialogue/QuestState.h"

namespace game {

// Sets quests to other states. One whose conditions don't hold when its turn comes never runs.
class QuestMigration : public Assetlet {
public:
    struct QuestConditionPair {
        std::string questName;
        int questState = 0; // of QuestState, any number of them
        bool isTrue = true; // false: it is in none of them. A quest that doesn't exist fails both ways
        static void describe(Describe<QuestConditionPair>&);
    };
    struct QuestCondition {
        bool disjunction = false; // one of them is enough
        std::vector<QuestConditionPair> quests;
        static void describe(Describe<QuestCondition>&);
    };
    struct QuestPair {
        std::string questName;
        QuestState questState = QuestState::Unassigned;
        static void describe(Describe<QuestPair>&);
    };
    static constexpr const char* versionPref = "migrVers"; // of the last one that had its turn

    int migrationVersion = 0;
    bool disjunction = false;
    std::vector<QuestCondition> conditions;
    std::vector<QuestPair> actions;

    bool checkConditions() const;
    static void describe(Describe<QuestMigration>&);
};

// A quest that has another name now.
struct QuestNamePatch {
    std::string oldQuest, newQuest;
    static void describe(Describe<QuestNamePatch>&);
};

// Gives stars back to those who paid for a quest that costs less now.
struct QuestStarsMigration {
    struct QuestDeltaInfo {
        std::string questName;
        int delta = 0;
        static void describe(Describe<QuestDeltaInfo>&);
    };
    std::string migrationName;
    std::vector<QuestDeltaInfo> deltas;

    void apply() const;
    static void describe(Describe<QuestStarsMigration>&);
};

class StoryMigrations : public SingletonAssetlet<StoryMigrations> {
public:
    std::vector<Ref<QuestMigration>> questMigrations; // by rising version
    std::vector<QuestNamePatch> questNamePatches;
    std::vector<QuestStarsMigration> questStarsMigrations;

    static void describe(Describe<StoryMigrations>&);
};

}
