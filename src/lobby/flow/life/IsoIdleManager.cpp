/*
 * Keeps a busy mark and a countdown for each registered character. The countdown, started by a
 * user interaction and run down in onFrame, is what makes tryInterrupt refuse; the busy mark alone
 * doesn't.
 */
#include "lobby/flow/life/IsoIdleManager.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(IsoIdleManager) {
    d.base<Scriptlet>().implements<IIslandIdleManager>();
    d.field("mainCharacterName", &IsoIdleManager::mainCharacter);
    d.field("minTimeBetweenUserInteractions", &IsoIdleManager::minTimeBetweenUserInteractions);
}

void IsoIdleManager::onCreate() {
    SceneComponentProvider::registerComponent<IsoIdleManager>(this);
    // Registered under both types, so it is found by those who ask for the class and those who ask
    // for the interface.
    SceneComponentProvider::registerComponent<IIslandIdleManager>(Ref<IIslandIdleManager>(this, *this));
}

void IsoIdleManager::onFrame() {
    for (auto& info : characters_) info.userInteractionTimer -= float(Time::delta());
}

// The pointer leads into the vector, so it mustn't be kept across a registerCharacter. Characters
// that are gone are skipped.
IsoIdleManager::CharacterInfo* IsoIdleManager::find(const std::string& name) {
    for (auto& info : characters_)
        if (info.character && info.character->name == name) return &info;
    return nullptr;
}

void IsoIdleManager::registerCharacter(IsoAlive& character) { characters_.push_back({&character}); }

void IsoIdleManager::markBusy(const std::string& characterName, bool isUserInteraction) {
    auto* info = find(characterName);
    if (!info) return;
    info->isBusy = true;
    // Without a user interaction a countdown that is already running goes on unchanged.
    if (isUserInteraction) info->userInteractionTimer = minTimeBetweenUserInteractions;
}

void IsoIdleManager::markFree(const std::string& characterName) {
    auto* info = find(characterName);
    // The exchange clears the mark and yields the old one, so the error appears only for someone
    // who wasn't busy. Unknown names pass silently.
    if (info && !std::exchange(info->isBusy, false))
        DebugConsole::log(characterName + " is already free", LogType::Error);
}

bool IsoIdleManager::isCharacterBusy(const std::string& characterName) const {
    auto* info = const_cast<IsoIdleManager*>(this)->find(characterName);
    return info && info->isBusy;
}

// An unknown name has nobody to disturb, so the callback runs at once. Otherwise true means that
// the cancel was requested, and the callback follows from it.
bool IsoIdleManager::tryInterrupt(const std::string& characterName, Action<> onInterrupted) {
    auto* info = find(characterName);
    if (!info) {
        onInterrupted();
        return true;
    }
    if (info->userInteractionTimer > 0) return false;
    auto person = info->character;
    // The busy mark is looked up anew by name, as info may point nowhere if the vector has grown
    // meanwhile. If the person is gone by then, onInterrupted isn't called.
    person->cancelAction({this, [this, person, onInterrupted] {
                              if (!person) return;
                              person->hardCancel();
                              if (isCharacterBusy(person->name)) markFree(person->name);
                              onInterrupted();
                          }});
    return true;
}

void IsoIdleManager::hardStopAllIdleActivity() {
    for (auto& info : characters_) {
        // Disabled people are passed over and keep their busy mark.
        if (!info.character || !info.character->isCharacterEnabled()) continue;
        info.character->hardCancel();
        info.isBusy = false;
    }
    // Raised once for everybody, even if nobody had to be stopped, through a tween in real time
    // with no delay.
    Tween::call(node(), 0, {this, [this] { allIdleActivityStopped.raise(); }}).realTime();
}

}
