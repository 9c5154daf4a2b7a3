#include "data/prefs/PersistentJsonData.h"

namespace game {

PersistentJsonData::PersistentJsonData(Service<IPersistentPrefs> manager, std::string prefsKey)
    : manager_(std::move(manager)), prefsKey_(std::move(prefsKey)) {
    try {
        node_ = JSONNode::Parse(manager_->GetString(prefsKey_, "{}"));
    } catch (const JSONError&) {
    }
    if (!node_.IsObject()) node_ = JSONClass();
}

void PersistentJsonData::Clear() {
    node_ = JSONClass();
    SavePref();
}

}
