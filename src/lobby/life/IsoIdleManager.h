// Gives the people of the island something to do while nobody needs them.
//
// Who has been free for some seconds looks for an idle at the places around, and one of those found is played as a talk in
// bubbles. A tap on a place sends the main character there. While a conversation runs, or a popup covers the island, nobody
// starts anything; what was begun goes on afterwards.
//
// Silent scenes are played wherever people are, spoken ones only in the picture, one after the other. Who was left sitting by
// the story gets up after a while.
#pragma once

#include "engine/base/Random.h"
#include "engine/base/Stopwatch.h"
#include "lobby/characters/IIslandIdleManager.h"
#include "lobby/objects/IsoAlive.h"

namespace game {

class BarkConversations;
class IdleItem;

class IsoIdleManager : public Scriptlet, public virtual IIslandIdleManager {
public:
    std::string mainCharacter = "captain";    // whom the player's taps command
    float minTimeBetweenUserInteractions = 3; // seconds

    void init(); // the lobby is there: life begins
    bool isActive() const { return !stops_.isLocked(); }
    Ref<IsoAlive> mainCharacterPerson() const;
    void startIdleExternal(const IdleItem& idle); // chosen by somebody else; they break off what they do
    bool isSomebodySpeaking() const { return std::ranges::any_of(characters_, &CharacterInfo::isSpeaking); }
    bool areThere(const std::vector<std::string>& characterNames) const;
    // In the picture with the place, and clear of the signs at its edges. An empty place is wherever they are.
    bool areSeen(const std::vector<std::string>& characterNames, const std::string& place) const;
    void bringIntoPicture(const std::string& characterName); // who is there already stays
    // Where something happens that belongs to this time of the day; nothing at others.
    Ref<IsoFieldObject> placeOfTheHour() const;

    const std::string& mainCharacterName() const override { return mainCharacter; }
    void registerCharacter(IsoAlive& character) override;
    void registerIdleObject(IsoIdleObject& place) override;
    void markBusy(const std::string& characterName, bool isUserInteraction) override;
    void markFree(const std::string& characterName) override;
    bool isCharacterBusy(const std::string& characterName) const override;
    void tryStartIdleOnUserClick(IsoIdleObject& place) override;
    bool tryInterrupt(const std::string& characterName, Action<> onInterrupted) override;
    void interrupt(const std::string& characterName, Action<> onStanding) override;
    void hardStopAllIdleActivity() override;
    void softStopAllIdleActivity() override; // tells allIdleActivityStopped, too
    [[nodiscard]] Lock stopIdleManager() override { return stops_.lock(); }

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<IsoIdleManager>&);

private:
    using Idles = std::vector<std::shared_ptr<IdleItem>>;
    struct CharacterInfo {
        Ref<IsoAlive> character;
        float idleTimer = 0;            // until they look for an idle; stands still while they are busy
        float userInteractionTimer = 0; // above 0: the player can't disturb them
        bool isBusy = false, isSpeaking = false;
        Action<> onInterrupted = {}; // while they end what they do
    };

    CharacterInfo* find(const std::string& name);
    const CharacterInfo* find(const std::string& name) const;
    void setRandomIdleTimer(CharacterInfo& info);
    Steplet search(Ref<IsoAlive> character);
    void stopCurrentIdleSearch();
    bool isOffered(const IdleItem& idle) const;
    bool canBeHeard(const IdleItem& idle) const;
    void letSomebodyRise();
    std::shared_ptr<IdleItem> idleOfTheHour() const;
    static bool canBeStopped(const CharacterInfo& info);
    void startRandomIdle(const Idles& idles, bool startedByUser);
    void startIdle(IdleItem& idle, bool startedByUser);
    bool isRecent(const IdleItem& idle) const;
    void stroll(const std::string& name); // when there is nothing else to do
    void sendTo(const Ref<IsoFieldObject>& place);
    void stopped();

    void onPopupOpens(const std::string& name);
    void onPopupGone();
    Steplet resume();

    std::vector<CharacterInfo> characters_;
    std::vector<Ref<IsoFieldObject>> idleObjects_;
    Lockable stops_;
    Lock untilInit_, popup_;
    bool areHidden_ = false; // for the popup
    Steplet search_, resume_;
    Ref<IsoAlive> searching_;
    float untilRise_ = 0; // seconds until the next one whom the story has left in a pose gets up
    std::map<std::string, double> doneAt_; // who did what and where, and when
    std::set<std::string> stoppingCharacters_;
    bool isStopping_ = false;
    Random chance_ = Random::shared(); // a copy: boards and rewards don't depend on it
};

}
