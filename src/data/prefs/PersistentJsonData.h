// A record of named values in one persistent pref. Values are numbers, texts, bools and dates, and lists of these.
//
//   PersistentJsonData icon(prefs, "skyRaceAnim");
//   icon.set("lastProgress", icon.get<int>("lastProgress") + 1);
#pragma once

#include "core/json/JSONNode.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/Service.h"

namespace game {

class PersistentJsonData {
public:
    PersistentJsonData(Service<IPersistentPrefs> manager, std::string prefsKey);

    // 0, false, an empty text or list when there is none of this kind.
    template<class T> T get(std::string_view keyName) const {
        return node_.containsKey(keyName) ? JSONNode(node_[keyName]).as<T>().value_or(T()) : T();
    }
    // Saves the record when the value is another one.
    template<class T> void set(std::string_view keyName, const T& data) {
        if (get<T>(keyName) == data) return;
        JSONNode value("");
        value.setAs(data);
        node_.add(keyName, value);
        savePref();
    }
    void clear();

private:
    void savePref() const { manager_->setString(prefsKey_, node_.toString()); }

    const Service<IPersistentPrefs> manager_;
    const std::string prefsKey_;
    JSONNode node_;
};

}
