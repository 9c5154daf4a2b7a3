// Small values that are stored with the player's progress and come with it to other devices. All are texts.
//
//   auto prefs = D::i<PersistentPrefsManager>();
//   prefs->setInt("expLvl", prefs->getInt("expLvl", 0) + 1);
//
// What is written before the player's data is loaded, or while a conversation runs, can be read at once and is applied
// later.
#pragma once

#include "core/json/JSONNode.h"
#include "core/ports/IPersistentPrefs.h"
#include "data/entities/AbstractGEManager.h"

namespace game {

class PersistentPrefsManager : public Scriptlet, public IPersistentPrefs {
public:
    using Values = std::map<std::string, std::string>; // by name

    void set(const std::string& prefName, const std::string& value,
             bool force = false);                         // even in a conversation
    void set(const Values& values) { apply(values, {}); } // as one change; once they are ready
    Values withPrefix(const std::string& prefix) const;
    std::string get(const std::string& prefName,
                    const std::string& defaultValue = {}) const; // also for an empty text
    bool hasKey(const std::string& prefName) const;
    // A new and empty object when the value is none. To change it, write its text.
    JSONNode getJSON(const std::string& prefName) const;

    bool isReady() const override;
    Event<>& ready() override { return ready_; }
    int getInt(const std::string& prefName, int defaultValue) const override;
    std::string getString(const std::string& prefName, const std::string& defaultValue) const override {
        return get(prefName, defaultValue);
    }
    void setInt(const std::string& prefName, int value) override { set(prefName, Text::toText(value)); }
    void setString(const std::string& prefName, const std::string& value) override { set(prefName, value); }
    int getSum(const std::string& prefName) const override;
    void addToSum(const std::string& prefName, int amount) override;

    void onCreate() override;
    void onStart() override { startSteplet(waitForManager()); }
    static void describe(Describe<PersistentPrefsManager>&);

private:
    Steplet waitForManager();
    void onDataThere();
    void apply(const Values& values, UDApplyOptions options);
    std::optional<std::string> find(const std::string& prefName) const;

    Ref<AbstractGEManager> manager_;
    Values early_; // until the player's data is loaded
    Event<> ready_;
};

}
