// Entities that one part of the game brings along: its quests, its conversations, what can be built on the island. The
// game finds every module by its description and loads, links and saves its entities with all others:
//
//   class QuestModule : public GEModule {
//   public:
//       Types modelTypes() const override { return {{&Type::of<QuestModel>(), &Type::of<QuestModelUserData>()}}; }
//       std::shared_ptr<AbstractModelProvider> createModelProvider() const override;
//       static void describe(Describe<QuestModule>&);
//   };
//   DESCRIBE(QuestModule) { d.base<GEModule>().creates<GEModule>(); }
//
// The player's data of a type goes to other devices if the type has a serverModelType (GEModel.h).
#pragma once

#include "data/entities/AbstractGEModelManager.h"

namespace game {

class GEModule : public Described {
public:
    static const std::vector<std::shared_ptr<GEModule>>& all();

    static bool brings(const Type& modelType); // one of them does

    // With the class of the player's data of each type, or null when it has none.
    using Types = OrderedMap<const Type*, const Type*>;
    virtual Types modelTypes() const = 0;

    // Where the entities are stored; it supports all these types.
    virtual std::shared_ptr<AbstractModelProvider> createModelProvider() const = 0;

    // After each load, and again when entities come late. All of them are there, and those of the game itself linked.
    virtual void linkModels(const AbstractGEModelManager&) const {}
};

}
