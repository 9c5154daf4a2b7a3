// Changes of the island that came after some players had already got there: when a quest is past a state, a thing of the
// stored data is brought into the state that it has in the game now, before it is restored.
#pragma once

#include "core/registry/SingletonAssetlet.h"
#include "dialogue/QuestState.h"

namespace game {

class AbstractIsoStaticObject;

class TmpIsoMigrationManager : public SingletonAssetlet<TmpIsoMigrationManager> {
public:
    // The state of the group that the thing belongs to.
    static constexpr const char* fromComposite = "FROM_COMPOSITE";

    struct TmpIsoMigrationDescription {
        std::string objectName, stateName, questName;
        QuestState questState = QuestState::Success;
        static void describe(Describe<TmpIsoMigrationDescription>&);
    };
    std::vector<TmpIsoMigrationDescription> migrations; // of those for a thing the last that fits counts

    void tryApplyIsoMigration(AbstractIsoStaticObject& object) const;

    static void describe(Describe<TmpIsoMigrationManager>&);
};

}
