#include "data/prefs/PersistentJsonData.h"

namespace game {

PersistentJsonData::PersistentJsonData(Service<IPersistentPrefs> manager, std::string prefsKey)
    : manager_(std::move(manager)), prefsKey_(std::move(prefsKey)) {
    try {
        node_ = JSONNode::parse(manager_->getString(prefsKey_, "{}"));
    } catch (const JSONError&) {
    }
    if (!node_.isObject()) node_ = JSONClass();
}

void PersistentJsonData::clear() {
    node_ = JSONClass();
    savePref();
}

}
