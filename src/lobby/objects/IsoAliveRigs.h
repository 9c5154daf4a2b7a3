// The bodies of a person of the island: the main one, which stays, and others that take its place for a while.
//
// A new one is seen when the old one goes, in the same frame and in the same pose. Whoever asks for a body is told in any
// case: also when it can't be had, with a log line that says why. Only restoreDefaultRigHard() forgets who waits.
#pragma once

#include "lobby/characters/IsoAliveRig.h"
#include "lobby/characters/IsoAliveRigSettings.h"

namespace game {

class IsoAlive;

class IsoAliveRigs : public std::enable_shared_from_this<IsoAliveRigs> {
public:
    explicit IsoAliveRigs(IsoAlive& person) : person_(&person) {}

    Ref<IsoAliveRig> main() const { return main_; }
    Ref<IsoAliveRig> current() const { return current_; }
    bool isSpawning() const { return isSpawning_; }

    Ref<IsoAliveRigSettings> settingsOf(const std::string& rigName) const; // some are blueprints instead
    void initRig(Action<> done); // the main one, as soon as its bundles are there
    void preLoadRig(const std::string& rigName, Action<Ref<IsoAliveRig>> onRigLoaded);
    void unloadAllOneShotRigs() { loaded_.clear(); }

    void play(const std::string& rigName, Action<> done);
    void restoreDefaultRig(Action<> done);
    void restoreDefaultRigHard(); // now, and no other one comes that was asked for before
    void setEnabled(bool isEnabled);
    void stopSpawning() { isSpawning_ = false; } // the scene ends, and its routines with it

private:
    const PathAndBundleNamePair* pathOf(const std::string& rigName) const;
    Steplet waitForBundles(Ref<IsoAliveRigSettings> settings, Action<> done);
    void goToIdle(Action<> then);
    void spawnNewRig(const std::string& rigName, Action<> done);
    Steplet spawn(Ref<IsoAliveRigSettings> settings, Action<> done);
    Steplet loadRig(PathAndBundleNamePair path, Action<Ref<IsoAliveRig>> onRigLoaded);
    Steplet change(Ref<IsoAliveRig> rig, Action<> done);
    void setCurrent(Ref<IsoAliveRig> rig);

    Ref<IsoAlive> person_;
    Ref<IsoAliveRig> main_, current_;
    std::map<std::string, Ref<IsoAliveRig>> loaded_; // blueprints
    bool isSpawning_ = false;                        // the main one
    int hardRestores_ = 0;                           // so many so far
};

}
