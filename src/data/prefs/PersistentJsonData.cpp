#include "data/prefs/PersistentJsonData.h"

#include "core/json/JSON.h"

namespace game {

PersistentJsonData::PersistentJsonData(Service<IPersistentPrefs> manager, std::string prefsKey)
    : manager_(std::move(manager)), prefsKey_(std::move(prefsKey)),
      node_(JSON::objectOf(manager_->getString(prefsKey_, ""))) {}

void PersistentJsonData::clear() {
    node_ = JSONClass();
    savePref();
}

}
