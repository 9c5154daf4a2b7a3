// Knows who of the island's people has nothing to do, and who mustn't be disturbed.
#pragma once

#include "lobby/flow/characters/IIslandIdleManager.h"
#include "lobby/world/objects/IsoAlive.h"

namespace game {

// Looks after characters only: idle objects and the player's taps on them have empty bodies here.
class IsoIdleManager : public Scriptlet, public IIslandIdleManager {
public:
    std::string mainCharacter = "captain";    // whom the player's taps command
    // With 0, a user interaction doesn't protect anyone from tryInterrupt.
    float minTimeBetweenUserInteractions = 3; // seconds

    const std::string& mainCharacterName() const override { return mainCharacter; }
    void registerCharacter(IsoAlive& character) override;
    void registerIdleObject(IsoIdleObject&) override {}
    // False marks them busy too, only without starting the countdown; markFree is what ends it.
    void markBusy(const std::string& characterName, bool isUserInteraction) override;
    void markFree(const std::string& characterName) override;
    bool isCharacterBusy(const std::string& characterName) const override;
    void tryStartIdleOnUserClick(IsoIdleObject&) override {}
    bool tryInterrupt(const std::string& characterName, Action<> onInterrupted) override;
    void hardStopAllIdleActivity() override;
    // The caller has to hold on to the returned Lock.
    [[nodiscard]] Lock stopIdleManager() override { return stops_.lock(); }

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<IsoIdleManager>&);

private:
    struct CharacterInfo {
        Ref<IsoAlive> character;
        float userInteractionTimer = 0; // above 0: the player can't disturb them
        // Independent of the timer: somebody busy can be interrupted once the timer is at 0 or
        // below.
        bool isBusy = false;
    };
    CharacterInfo* find(const std::string& name);

    // In order of registration; if names repeat, find takes the first.
    std::vector<CharacterInfo> characters_;
    Lockable stops_;
};

}
