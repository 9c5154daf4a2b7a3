// What the player gets to see by itself in a visit to the island. Whoever opens a window unasked, or answers the last level,
// asks here: Visit::instance().
//
// A visit begins with a start of the game, with the end of a level, and when the player comes back after half an hour or more.
// Who goes from level to level begins one each time, and the island is where it is seen.
#pragma once

#include "core/ports/IStartService.h"
#include "core/registry/Service.h"
#include "engine/base/Event.h"
#include "engine/base/Type.h"

namespace game {

class Visit : public std::enable_shared_from_this<Visit>, public IStartService {
public:
    enum class Beginning { Start, Return, Won, Lost }; // a level that was left counts as lost

    // Windows that nobody asked for come to players who have got to the first of these levels: one in a visit, and two once
    // they are at the second. The others wait.
    static constexpr int firstLevelWithUnasked = 4, firstLevelWithTwo = 20;
    static int mostWindows(int userLevel) {
        return userLevel < firstLevelWithUnasked ? 0 : userLevel < firstLevelWithTwo ? 1 : 2;
    }
    static constexpr float pauseAfterLoss = 8; // seconds, before an offer

    static Service<Visit> instance(); // never null: where none was made all may come

    Event<> began; // the island has just opened for it. Services that start later find the first one begun
    Event<>
        returned; // the player is back after half an hour or more, wherever the game is; the visit may begin later
    Beginning beginning() const;
    bool needsComfort() const { return beginning() == Beginning::Lost; }

    bool hasWindows() const; // whether any come by themselves to this player at all
    int windowsLeft() const; // that may still come
    void countWindow() { ++windows_; }
    void keepQuiet(bool isQuiet = true) { isQuiet_ = isQuiet; } // something was told, and may sink in

    // For tools and tests: another one on the same island, and so many windows in this one, whatever else holds.
    void begin();
    void allow(int windows) { allowed_ = windows_ + windows; }
    bool isAllowed() const { return allowed_.has_value(); }

    void make() override;
    void onNewProgress() override { hasReturned_ = false; }
    static void describe(Describe<Visit>&);

private:
    void onSceneLoadStart();
    void onSceneLoaded();
    void onReturned();

    void reset();

    int windows_ = 0; // that came by themselves
    std::optional<int> allowed_;
    bool isQuiet_ = false;
    bool isNew_ = true, hasReturned_ = false;
};

}
