// Small values that are stored with the player's progress and come with it to other devices. All are texts.
//
//   auto prefs = D::I<PersistentPrefsManager>();
//   prefs->SetInt("expLvl", prefs->GetInt("expLvl", 0) + 1);
//
// What is written before the player's data is loaded, or while the prefs are locked, can be read at once and is applied
// later.
#pragma once

#include "core/json/JSONNode.h"
#include "core/ports/IPersistentPrefs.h"
#include "data/gem/AbstractGEManager.h"

namespace game {

class PersistentPrefsManager : public Scriptlet, public IPersistentPrefs {
public:
    void Set(const std::string& prefName, const std::string& value, bool force = false); // even when locked
    std::string Get(const std::string& prefName,
                    const std::string& defaultValue = {}) const; // also for an empty text
    bool HasKey(const std::string& prefName) const;
    // A new and empty object when the value is none. To change it, write its text.
    JSONNode GetJSON(const std::string& prefName) const;

    // For work that must not be interrupted by changes of the player's data.
    bool IsLocked() const { return isLocked_; }
    void SetLocked(bool isLocked);

    bool IsReady() const override;
    Event<>& Ready() override { return ready_; }
    int GetInt(const std::string& prefName, int defaultValue) const override;
    std::string GetString(const std::string& prefName, const std::string& defaultValue) const override {
        return Get(prefName, defaultValue);
    }
    void SetInt(const std::string& prefName, int value) override { Set(prefName, Text::toText(value)); }
    void SetString(const std::string& prefName, const std::string& value) override { Set(prefName, value); }

    void onCreate() override;
    void onStart() override { startSteplet(waitForManager()); }
    static void describe(Describe<PersistentPrefsManager>&);

private:
    using Values = std::map<std::string, std::string>;

    Steplet waitForManager();
    void onLoaded();
    void applyWaiting();
    void apply(const Values& values);

    Ref<AbstractGEManager> manager_;
    Values waiting_; // not applied yet
    bool isLocked_ = false;
    Event<> ready_;
};

}
