// Says a board in the words of a level's text, kind by kind. Two boards are the same when they say the same.
//
// Throws an Error for what the text has no word for.
#pragma once

#include "models/ingame/LevelNames.h"
#include "models/ingame/LevelSigns.h"

namespace game {

class LevelWords {
public:
    using Lines = std::vector<std::string>; // the values of all lines of a kind
    using Stack = LevelSigns::Stack;

    LevelWords(const InGameModel& level, LevelNames& names);

    // All kinds of lines but the pictures and what the names of elements bring with them.
    static const std::vector<std::string>& kinds();
    Lines say(const std::string& kind);

    std::string goalName(const WinConditionModel& goal); // "cell bv_ice1", without how many
    const std::map<IntVector2, std::shared_ptr<CellPositionModel>>& places() const { return places_; }
    Stack blocksAt(IntVector2 place); // from the outside in
    Stack groundAt(IntVector2 place);

private:
    using Places = std::set<IntVector2>;

    Lines sayBudget(const std::string& kind) const;
    Lines sayGoals();
    Lines sayBands();
    Lines sayColours();
    Lines sayBears();
    Lines saySurprise();
    Lines sayFuses() const;
    Lines sayTeleports() const;
    Lines sayWalls() const;
    Lines sayGravity() const;
    Lines saySectors() const;
    Lines sayGenerators() const;
    Lines sayQueues() const;
    Lines sayBelts() const;
    Lines sayTunnel() const;
    Lines sayNets();
    Lines sayCrabs() const;
    Lines sayEvents() const;
    Lines sayHints() const;
    void checkRest() const; // that no text has ever said

    std::string sayWay(const std::vector<IntVector2>& way, bool isRound) const;
    IntVector2 firstCorner() const; // of the first sector, from which belts, the tunnel and events count
    std::string blockName(int id);
    std::string cellName(int id);
    template<class T> std::map<IntVector2, std::vector<std::shared_ptr<T>>> cellsOf() const;
    template<class T> Places placesOf() const;
    static Lines line(const std::string& text) { return text.empty() ? Lines() : Lines{text}; }

    const InGameModel& level_;
    LevelNames& names_;
    std::map<IntVector2, std::shared_ptr<CellPositionModel>> places_;
    std::map<int, std::shared_ptr<CellModel>> cells_;
    std::map<int, std::string> blockNames_, cellNames_; // known ones, by id
};

}
