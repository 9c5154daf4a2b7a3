// A level while somebody draws it. Its text is all there is: a stroke changes the text, and the board is what the text says.
//
//   LevelDraft draft(text);
//   draft.beginStroke();                      // all that follows is one step for undo()
//   draft.paint({3, 4}, "bv_box2");           // columns and rows count from 0 at the lower left
//   draft.mark({3, 4}, "wall", "up");
//   draft.takeOff({5, 5});
//   draw(*draft.board());  show(draft.text(), draft.errors());
//
// Elements are named as in the text: by the view of a built-in one, or by a name that the text gives.
#pragma once

#include "models/ingame/LevelPage.h"
#include "models/ingame/LevelText.h"

namespace game {

class LevelDraft {
public:
    using Problem = LevelText::Problem;
    using Stack = LevelPage::Stack;

    explicit LevelDraft(const std::string& text);

    std::string text() const { return page_.text(); }
    void type(const std::string& text,
              bool goesOn = false); // somebody wrote it; `goesOn`: it belongs to the last step
    void beginStroke();
    bool undo(); // false: there is nothing to take back
    bool redo();

    // As far as the text can be read, never null; a new one after each change.
    std::shared_ptr<InGameModel> board() const;
    // Why the level can't be saved, with the lines, counted from 1; 0: it's about the whole level.
    const std::vector<Problem>& errors() const;
    const std::vector<Problem>& warnings() const;

    IntVector2 size() const { return page_.size(); }
    // The lower left corner stays. New positions have blocks of any colour, and no board gets smaller or larger than the game plays.
    void setSize(IntVector2 size);
    bool has(IntVector2 place) const { return page_.has(place); }

    // A block takes the place of what was there, one that only covers others comes on top. A large one comes with all its
    // parts, to the right and below. A cell becomes the ground, and "" an empty position.
    void paint(IntVector2 place, const std::string& element);
    void takeOff(IntVector2 place); // the topmost block, else the ground, else the position itself

    static bool isCover(const BlockModel& block); // it needs another block below it

    // All layers of a place, for another one.
    struct Layers {
        bool isThere = false;
        Stack blocks, ground; // from the outside in
        friend bool operator==(const Layers&, const Layers&) = default;
    };
    Layers pick(IntVector2 place) const;
    void put(IntVector2 place, const Layers& layers);

    // The lines that name places: "wall" (up, right, down, left), "gravity" (left, up, right), "sectors" (a number), "net" (a
    // block), "tnt" (moves), "queue" (blocks), "event" ("3 redButterfly"), and without a word "generators", "spawn", "noSpawn",
    // "noShuffle" and "crabs". Turtles hide anywhere below the ice: "bears" ("1x2") makes them one more, or one less.
    void mark(IntVector2 place, const std::string& kind, const std::string& word = "");
    void unmark(IntVector2 place, const std::string& kind, const std::string& word = "");
    // "belt" and "tunnel" by their corners, "teleport" by its two ends, "hint" by the blocks to swap. unmark() takes one off by
    // any of its places.
    void join(const std::string& kind, const std::vector<IntVector2>& places);

    // What the lines of a kind say about places, in a word: the number of a sector.
    std::map<IntVector2, std::string> marked(const std::string& kind) const;

private:
    using Places = std::set<IntVector2>;
    struct Read {
        std::shared_ptr<InGameModel> board;
        std::vector<Problem> errors, warnings;
    };

    LevelPage& change(); // what was read is no longer so
    void take(const std::string& text);
    const Read& read() const;

    std::shared_ptr<GridObjectModel> modelOf(const std::string& element) const;
    void paintLarge(IntVector2 place, const std::string& element, const std::string& parts);
    bool removeLarge(IntVector2 place); // if it has a part there
    void setBlocks(IntVector2 place, const Stack& blocks);

    Places placesIn(const std::string& text) const;                     // "1-3,2 5,4"
    std::map<std::string, Places> marks(const std::string& kind) const; // by their words
    void setMarks(const std::string& kind, const std::map<std::string, Places>& marks);
    void countBears(const std::string& size, int more);
    bool goesThrough(const std::string& kind, const std::string& line, IntVector2 place) const;
    void forgetGonePlaces();

    LevelPage page_;
    std::map<std::string, std::shared_ptr<GridObjectModel>> own_; // elements of the text
    std::vector<std::string> before_, after_;                     // for undo and redo
    mutable std::optional<Read> read_;
};

}
