// What a player does that earns or costs something, written down while it happens, and what it sums up to.
#pragma once

#include "tests/tools/life/PlayedGame.h"

namespace game {

// Something that earns or costs. What the player has by it is a line of PlayedGame::possessions(), or nothing. What has a
// mark counts once, on however many devices it was given.
struct Deed {
    char possession[60], mark[60];
    int gold, stars, tools;
};

// Written by a session, read by the test.
struct Diary {
    std::atomic<int> begun, saved; // deeds
    std::array<Deed, 40> deeds;

    void begin(const std::string& possession, int gold, int stars, int tools = 0,
               const std::string& mark = {}) {
        Deed& deed = deeds.at(size_t(begun));
        possession.copy(deed.possession, sizeof deed.possession - 1);
        mark.copy(deed.mark, sizeof deed.mark - 1);
        deed.gold = gold;
        deed.stars = stars;
        deed.tools = tools;
        ++begun;
    }
};

// What a device has, or what some deeds bring.
struct Books {
    int gold = 0, stars = 0, tools = 0, spentGold = 0, spentStars = 0, spentTools = 0;
    int mostGold = 0, mostStars = 0, mostTools = 0, leastStars = 0; // see join()
    int givenGold = 0, givenTools = 0; // by the story, and by packs for money, of what there is
    std::set<std::string> possessions = {}, marks = {};
    std::set<std::string> missingSales = {}; // see PlayedGame

    std::array<int, 3> amounts() const { return {gold, stars, tools}; }
    Books known() const {
        return {.possessions = possessions, .marks = marks};
    } // what can't come a second time

    void add(const Deed& deed) {
        if (deed.possession == std::string_view(PlayedGame::gift) && possessions.contains(deed.possession))
            return; // two devices took it, and it counts once
        if (*deed.mark && !marks.insert(deed.mark).second) return;
        gold += deed.gold;
        stars += deed.stars;
        tools += deed.tools;
        spentGold -= std::min(0, deed.gold);
        spentStars -= std::min(0, deed.stars);
        spentTools -= std::min(0, deed.tools);
        if (*deed.possession) possessions.insert(deed.possession);
    }
    // One of a new device, before the player's progress came to it: what it has brought stays, but of gold and tools only what
    // is more than the player has.
    void join(const Deed& deed) {
        if (!mostGold) mostGold = PlayedGame::firstGold;
        mostGold += std::max(0, deed.gold);
        mostTools += std::max(0, deed.tools);
        mostStars += std::max(0, deed.stars);
        leastStars += std::min(0, deed.stars);
        if (*deed.possession) possessions.insert(deed.possession);
    }
};

}
