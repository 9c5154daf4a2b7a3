/*
 * Describes the names as a field that an asset can fill.
 */
#include "quests/spare/QuestIconsCollection.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(QuestIconsCollection) {
    d.base<Assetlet>();
    d.field("names", &QuestIconsCollection::names);
}

}
