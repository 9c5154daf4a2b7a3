/*
 * Fills a level with what moves or appears by itself, with one reader for each kind of line. The
 * readers take the words apart, let places_ turn coordinates into places and elements_ turn names
 * into ids of the level's banks, and write the outcome to level_. A mistake becomes an error at
 * the line's number, and reading goes on with the next line. The board's cells must exist before
 * read(), since nets and crabs are put on their stacks.
 */
#include "models/ingame/LevelMechanics.h"

#include "engine/base/Text.h"
#include "models/elements/BlockKinds.h"
#include "models/elements/InGameModelsCollection.h"

namespace game {

void LevelMechanics::read() {
    for (auto* line : lines_.all("belt")) readBelt(*line);
    readTunnel();
    readNets();
    readCrabs();
    readEvents();
}

// "2,3 6,3 6,1 2,1": round these corners and back to the first.
void LevelMechanics::readBelt(const LevelLines::Line& line) {
    auto corners = LevelLines::pieces(line.value, " ");
    if (corners.size() < 3) return lines_.error(line.number, "a belt has three corners or more");
    corners.push_back(corners[0]);
    auto way = places_.inFirstSector(places_.readWay(corners, line.number), line.number);
    if (way.empty()) return;
    // With the first corner added at the end, the way stops where it began. That place goes, or
    // the belt would have it twice.
    way.pop_back();
    auto belt = std::make_shared<InGameConveyerModel>();
    belt->id = int(level_.conveyers.size()) + 1;
    belt->conveyerName = "belt " + std::to_string(belt->id);
    for (IntVector2 place : way) belt->conveyerNodes.push_back({place.x, place.y});
    level_.conveyers.push_back(belt);
}

// "2,1 2,4 6,4": from the first place round the corners to the last.
void LevelMechanics::readTunnel() {
    auto* line = lines_.one("tunnel");
    if (!line) return;
    auto way = places_.inFirstSector(places_.readWay(LevelLines::pieces(line->value, " "), line->number),
                                     line->number);
    // An empty way ends here too, before front() and back() are used.
    if (way.size() < 2) return lines_.error(line->number, "a tunnel has a start and a finish");
    auto& tunnel = level_.tunnel;
    tunnel.startCol = way.front().x, tunnel.startRow = way.front().y;
    tunnel.finishCol = way.back().x, tunnel.finishRow = way.back().y;
    // These are the places strictly between start and finish; a way of two places leaves the path
    // empty.
    tunnel.path.assign(way.begin() + 1, way.end() - 1);
    tunnel.forbidFallIntoTunnel = true; // or it fills up again
}

// "2-4,1 bv_thing1": there such blocks are caught.
void LevelMechanics::readNets() {
    std::map<int, int> nets; // by what they catch
    places_.eachWithWord("net", [&](IntVector2 place, const std::string& view, int line) {
        int caught = elements_.blockId(view, line);
        if (!caught) return;
        // A new entry starts at 0, so the first place with this block makes the net and, through
        // the reference, keeps its id for the next ones. Two lines that catch the same block thus
        // share one cell.
        int& id = nets[caught];
        if (!id) {
            auto net = std::static_pointer_cast<BlockCatchCellModel>(
                InGameModelsCollection::instance().getModel("blockCatchCellView"));
            net->targetBlock = caught;
            id = elements_.addCell(net);
        }
        level_.getCellPositionByCoordinates(place.x, place.y)->cellStack.push_back(id);
    });
}

// "every 2 3, most 5, from 1-8,1": how often they come (one of these is drawn), how many there are at once, and where.
void LevelMechanics::readCrabs() {
    auto* line = lines_.one("crabs");
    if (!line) return;
    auto crabs = std::make_shared<InGameArisingModel>();
    std::vector<IntVector2> places;
    std::string what;
    // A comma goes when a space follows it, so the one in "1-8,1" stays. The latest keyword says
    // what a number means: "every 2 3, most 5" gives the intervals 1 and 2 and a maximum of 5.
    for (std::string word : LevelLines::pieces(Text::replace(line->value, ", ", " "), " ")) {
        auto number = Text::parse<int>(word);
        if (word == "every" || word == "most" || word == "from")
            what = word;
        else if (what == "every" && number && *number > 0)
            crabs->intervals.push_back(*number - 1); // moves in between
        else if (what == "most" && number)
            crabs->maxOnGrid = *number;
        else if (what == "from")
            std::ranges::copy(places_.read(word, line->number), std::back_inserter(places));
        else
            lines_.error(line->number, "wanted \"every 2 3, most 5, from 1-8,1\"");
    }
    // Finds a part that is missing altogether, which the loop can't notice. The level gets its
    // crabs after this check, so never half of them.
    if (crabs->intervals.empty() || crabs->maxOnGrid < 1 || places.empty())
        return lines_.error(line->number, "wanted \"every 2 3, most 5, from 1-8,1\"");
    level_.arisingModel = crabs;
    // The ids aren't used here: asking for them brings the blocks into the level's bank.
    for (auto& model : InGameModelsCollection::instance().getTypeModelCollection<ArisingBlockModel>())
        elements_.blockId(model->view, line->number);
    auto generators =
        InGameModelsCollection::instance().getTypeModelCollection<ArisingBlockGeneratorCellModel>();
    // One generator cell serves all the places.
    int id = elements_.addCell(generators.at(0));
    for (IntVector2 place : places)
        level_.getCellPositionByCoordinates(place.x, place.y)->cellStack.push_back(id);
}

// "3 redButterfly 2,1 blueButterfly 6,1": what appears after that move, and where. "3 or earlier redButterfly 2,1": or as
// soon as none of what the line names is left on the board.
void LevelMechanics::readEvents() {
    for (auto* line : lines_.all("event")) {
        auto words = LevelLines::pieces(line->value, " ");
        auto move = words.empty() ? std::nullopt : Text::parse<int>(words[0]);
        bool isEarlier = words.size() > 2 && words[1] == "or" && words[2] == "earlier";
        // Without these two words both forms read alike: "3 or earlier redButterfly 2,1" is left
        // with three words.
        if (isEarlier) words.erase(words.begin() + 1, words.begin() + 3);
        // A move and its pairs of name and place make an odd count: 3 words for one pair, 5 for
        // two.
        if (!move || words.size() < 3 || words.size() % 2 == 0) {
            lines_.error(line->number, "wanted \"3 redButterfly 2,1\"");
            continue;
        }
        for (size_t i = 1; i + 1 < words.size(); i += 2) {
            // Brings the block into the bank. An unknown name skips its own pair, and the line's
            // other pairs still count. The event keeps the name, not the id.
            if (!elements_.blockId(words[i], line->number)) continue;
            // One word can stand for several places, and each gets an event of its own.
            for (IntVector2 place :
                 places_.inFirstSector(places_.read(words[i + 1], line->number), line->number)) {
                InGameEventModel event;
                event.moveNumber = *move;
                event.orEarlier = isEarlier;
                event.row = place.y, event.column = place.x;
                event.type = words[i];
                level_.events.push_back(event);
            }
        }
    }
}

}
