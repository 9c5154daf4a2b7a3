// What a level's text calls its elements: built-in ones by their view, others by a name that a line "element:" gives them.
#pragma once

#include "models/ingame/InGameModel.h"

namespace game {

class LevelNames {
public:
    using Own = std::map<std::string, std::shared_ptr<GridObjectModel>>;

    LevelNames(const InGameModel& level, const Own& own); // the text's own elements, as it has them now

    // Those that have none yet get one. Throws an Error for what no text can describe.
    std::string of(const InGameModel& level, const GridObjectModel& element);
    std::string ofBlock(const InGameModel& level, int id);
    std::string ofCell(const InGameModel& level, int id);

    // The new ones: "jelly3 = jellyBlockView, lifeCount=3"
    const std::vector<std::string>& added() const { return added_; }

private:
    using Fields = std::map<std::string, std::string>;

    std::string describe(const InGameModel& level, const GridObjectModel& element);
    Fields fieldsOf(const InGameModel& level, const GridObjectModel& element);
    std::string newName(const GridObjectModel& element) const;

    std::map<const GridObjectModel*, std::string> own_;
    std::map<std::string, std::string> names_; // by what they mean
    std::set<std::string> taken_;
    std::vector<std::string> added_;
    int depth_ = 0; // of elements that make elements
};

}
