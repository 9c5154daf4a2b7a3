#include "lobby/objects/TmpIsoMigrationManager.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Player.h"
#include "dialogue/IQuestLog.h"
#include "lobby/objects/AbstractIsoStaticObject.h"
#include "lobby/save/IsoModelUserData.h"

namespace game {

DESCRIBE(TmpIsoMigrationManager::TmpIsoMigrationDescription) {
    using T = TmpIsoMigrationManager::TmpIsoMigrationDescription;
    d.field("objectName", &T::objectName);
    d.field("stateName", &T::stateName);
    d.field("questName", &T::questName);
    d.field("questState", &T::questState);
}
DESCRIBE(TmpIsoMigrationManager) {
    d.base<Assetlet>();
    d.field("migrations", &TmpIsoMigrationManager::migrations);
}

namespace {

using Keys = IsoModelUserData::Keys;

// With nothing being built. Nothing when the data says so already.
std::optional<JSONNode> withState(const IsoModelUserData& data, const std::string& stateName) {
    if (data.stateName() == stateName) return {};
    JSONNode json = data.json();
    json[Keys::stateName] = stateName;
    JSONArray bought;
    for (auto& name : data.boughtStateNames().value_or(std::vector<std::string>()))
        if (name != stateName) bought.add(name);
    bought.add(stateName);
    json[Keys::boughtStateNames] = bought;
    return json;
}

std::optional<JSONNode> withStateOf(const IsoModelUserData& data, const IsoModelUserData& group) {
    if (data.stateName() == group.stateName() && data.boughtStateNames() == group.boughtStateNames())
        return {};
    JSONNode json = data.json(), other = group.json();
    for (const char* key : {Keys::stateName, Keys::boughtStateNames}) {
        json.remove(key);
        if (other.containsKey(key)) json[key] = JSONNode(other[key]);
    }
    return json;
}

}

void TmpIsoMigrationManager::tryApplyIsoMigration(AbstractIsoStaticObject& object) const {
    auto quests = D::i<IQuestLog>();
    auto manager = D::i<AbstractGEManager>();
    if (!quests || !manager) return;
    for (size_t i = migrations.size(); i-- > 0;) {
        auto& migration = migrations[i];
        if (migration.objectName != object.name ||
            int(quests->getQuestState(migration.questName)) <= int(migration.questState))
            continue;
        auto data = object.model()->isoUserData();
        std::optional<JSONNode> json;
        if (migration.stateName == fromComposite) {
            auto group = object.topParent();
            auto model = manager->getModelManager()->getModel<IsoModel>(group->name);
            if (group == &object || !model || !model->isoUserData())
                return DebugConsole::log("Failed to apply migration for object " + object.name,
                                         LogType::Error);
            json = withStateOf(*data, *model->isoUserData());
        } else {
            json = withState(*data, migration.stateName);
        }
        if (!json) return;
        json->remove(Keys::buildStartedAt);
        json->remove(Keys::buildStateName);
        if (auto modification = data->createModification(json->toString()))
            Player::data()->applyUDModifications({modification}, {.mayWait = false});
        return DebugConsole::log("Migration applied for object " + object.name);
    }
}

}
