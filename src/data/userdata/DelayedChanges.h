// All that changes the player's data while a conversation runs, gold and goods included. It waits here, so that a kill in
// the middle leaves everything as it was before; with the last release it is applied and saved as one change.
//
//   Lock together = D::i<DelayedChanges>()->lock();
//   PlayerWallet::apply(price);
//   QuestLog::setQuestState(quest->name, QuestState::Success);
//
// Who changes the player's data doesn't have to know: applyUDModifications() hands over what has to wait, and it counts at
// once. No gold is spent twice (checkUDModificationsApplying(), pay()), counters show ResourceUserData::balance(), and the
// persistent prefs have their new values. All other data of the player stays as it was until the end.
//
// What is won is applied before what is paid, whatever the order in which it came.
//
// These don't wait: what comes from the server, and changes that say so (UDApplyOptions::mayWait), such as goods that a
// store has been paid for.
#pragma once

#include "data/userdata/UDModificationsApplier.h"
#include "engine/base/Lock.h"

namespace game {

class DelayedChanges {
public:
    DelayedChanges(AbstractGEUserDataManager& player, const UDModificationsApplier& applier);
    ~DelayedChanges() { locks_.changed.clear(); } // a lock may be released later

    [[nodiscard]] Lock lock() { return locks_.lock(); }
    bool isLocked() const { return isLocked_; }
    void cancel(); // a conversation that was broken off: as if nothing had been changed since the first lock

    // For who keeps changes in a form of its own, such as the things of the island or the variables of the story. It writes
    // them down through applyUDModifications().
    Event<> beginning; // what was changed before belongs to before
    Event<> ending;    // what is written now belongs to it
    Event<> cancelled; // all is forgotten

    // For the manager of the player's data.
    bool take(const UDModifications& changes, const UDApplyOptions& options); // false: they don't wait
    void count();                                   // anew, when the player's data has changed meanwhile
    void joinWith(const UDModifications& received); // so that no text that waits takes them back
    const std::string* findText(const Type& modelType, const std::string& modelName,
                                const std::string& fieldName) const;

private:
    void onLocked(bool isLocked);
    void forgetOlder(const UDModification& change);
    void countIn(const UDModification& change);

    AbstractGEUserDataManager& player_;
    const UDModificationsApplier& applier_;
    Lockable locks_;
    bool isLocked_ = false;
    UDModifications changes_, payments_;
    std::map<std::shared_ptr<ResourceUserData>, int> counted_; // what they add to each balance
};

}
