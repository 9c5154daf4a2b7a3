// Seasons as people write them (content/levels/*.season, named by the season): their episodes, and the levels of each.
//
//   # The way through the game
//   id: 1                          # for ever: players' progress goes by it
//   main: yes                      # the one that players walk through; its levels lie beside this file
//   active: no                     # else yes
//   1 Palm Bay: 1-15               # an episode's id and name, and its levels
//   2 Shipwreck Cove:              # has none yet, so the game doesn't know it
//
// The levels of another season than the main one lie in a folder that is called like it, counted from 1.
#pragma once

namespace game {

struct SeasonText {
    struct Problem {
        int line;
        std::string text;
    };
    struct Episode {
        int line = 0, id = 0;
        std::string name;
        int first = 0, last = -1; // of its levels
        bool isEmpty() const { return last < first; }
    };

    int id = 0;
    bool isMain = false, isActive = true;
    std::vector<Episode> episodes;

    const Episode* episodeOf(int level) const; // null when it's in none
    int lastLevel() const;                     // 0: there is none

    // Each level belongs to one episode, and they follow each other without a gap.
    static SeasonText read(std::string_view text, std::vector<Problem>& errors);
};

}
