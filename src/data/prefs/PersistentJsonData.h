// A record of named values in one persistent pref. Values are numbers, texts, bools and dates, and lists of these.
//
//   PersistentJsonData icon(prefs, "skyRaceAnim");
//   icon.Set("lastProgress", icon.Get<int>("lastProgress") + 1);
#pragma once

#include "core/json/JSONNode.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/Service.h"

namespace game {

class PersistentJsonData {
public:
    PersistentJsonData(Service<IPersistentPrefs> manager, std::string prefsKey);

    // 0, false, an empty text or list when there is none of this kind.
    template<class T> T Get(std::string_view keyName) const {
        return node_.ContainsKey(keyName) ? JSONNode(node_[keyName]).As<T>().value_or(T()) : T();
    }
    // Saves the record when the value is another one.
    template<class T> void Set(std::string_view keyName, const T& data) {
        if (Get<T>(keyName) == data) return;
        JSONNode value("");
        value.SetAs(data);
        node_.Add(keyName, value);
        SavePref();
    }
    void Clear();

private:
    void SavePref() const { manager_->SetString(prefsKey_, node_.ToString()); }

    const Service<IPersistentPrefs> manager_;
    const std::string prefsKey_;
    JSONNode node_;
};

}
