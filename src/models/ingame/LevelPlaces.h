// Places of the board as a level's text names them: columns and rows count from 1 at the lower left.
#pragma once

#include "engine/base/Text.h"
#include "models/ingame/LevelLines.h"

namespace game {

class LevelPlaces {
public:
    LevelPlaces(LevelLines& lines, const InGameModel& level) : lines_(lines), level_(level) {}

    // "3,4" or "1-5,2-7": the lower left and the upper right corner, from 0.
    static std::optional<std::pair<IntVector2, IntVector2>> cornersOf(const std::string& text);
    // All positions of such a rectangle. None is an error.
    std::vector<IntVector2> read(const std::string& text, int line);
    // "2,1 2,4 6,4": all positions on the straight ways from one to the next. A gap is an error, and the way is empty.
    std::vector<IntVector2> readWay(const std::vector<std::string>& corners, int line);

    // The same counted from the corner of the first sector, the only one that has belts, a tunnel and events. Outside of it is
    // an error.
    std::vector<IntVector2> inFirstSector(std::vector<IntVector2> places, int line);

    // "3,4 up, 1-3,2 left": calls take(place, word, line).
    template<class Take> void eachWithWord(const char* name, const Take& take) {
        for (auto* line : lines_.all(name)) {
            auto words = LevelLines::pieces(Text::replace(line->value, ", ", " "), " ");
            for (size_t i = 0; i + 1 < words.size(); i += 2)
                for (IntVector2 place : read(words[i], line->number)) take(place, words[i + 1], line->number);
            if (words.size() % 2) lines_.error(line->number, "wanted places, each with a word");
        }
    }

    // The other way round: "1-5,2-7 3,8" for any places, in few words.
    static std::string say(std::set<IntVector2> places);
    // "1-3,2 left, 3,4 up": places, each with its word.
    static std::string sayEach(const std::map<std::string, std::set<IntVector2>>& places);

private:
    LevelLines& lines_;
    const InGameModel& level_;
};

}
