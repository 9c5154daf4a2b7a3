// Levels as people write them: a picture of the board and a few lines about it (content/levels/*.level).
//
//   # A comment
//   name: Palm Bay
//   moves: 24                      # or  seconds: 60
//   attempts: 2                    # how many a player is expected to need
//   goals: redBlock 20, bv_box1 8, cell bv_ice1 12
//   colours: red green blue yellow 0.5      # equal chances unless a weight follows
//   board:
//       - o o o o o -
//       o o 1 1 1 o o
//       o x R R x o o
//   ground:                        # what lies under the blocks, in the same shape
//       . . i i i . .
//   legend: s = iceBlock1 + randomBlock, j = fireflyJar
//   bears: 3 1x2                   # so many of that size below the ice; the goal is "cell bear_cell 3"
//   tnt: 12, 3,4 8, 6-7,4 10       # moves until a keg explodes, and until those in other places do
//   surprise: 1-3 fireworkBlockView multicolorBlock    # how many come out of one, and what
//   teleport: 3,2 > 5,9            # columns and rows count from 1 at the lower left
//   wall: 3,4 up, 5,1 right
//   gravity: 1-4,1-9 left
//   sectors: 1-7,1-7 1, 1-7,8-14 2 # played one after the other; belts, the tunnel and events are for the first
//   generators: 3,9 4,9            # else the top position of each column, in each sector
//   queue: 3,9 redBlock blueBlock x2
//   spawn: 2,2 3,3 4,4 5,5         # where boosts place blocks first
//   noSpawn: 6,2                   # where those that were taken along place none
//   noShuffle: 1,1
//   element: jelly3 = jellyBlockView, lifeCount=3         # one of the level's own, from a view or a type of elements
//   belt: 2,3 6,3 6,1 2,1          # round these corners; after each move its blocks go on by one place
//   tunnel: 2,1 2,4 6,4            # Panda's way from its start round the corners to his home
//   net: 2-4,1 bv_thing1           # catches such blocks there
//   crabs: every 2 3, most 5, from 1-8,1
//   event: 3 redButterfly 2,1      # appears after that move; "3 or earlier": or when none of these is left
//   hint: 0 "SwapHintKey" 3,3 4,3 | 5,3     # after no move: swap these two; the third is shown, too
//   hint: 2 "HammerKey" boost=boostHammer   # take this tool
//   hint: 1 "IceKey" tag=ice | 3-5,1-5      # counts as the first meeting with it, which SimplifiedHints would tell
//   gold: 2   attempts, threshold, throughHoles: no, limitGoals: yes
//   for: attempted_3_times         # who gets this board, if it's one more of a level: see LevelImporter
//   adaptivity: 5                  # the level's own way to adapt, see AdaptivityVersionModel; else the player's
//   band: redBlock 0-0.04 0.02-0.11 …    # in which the progress lies as a rule: 20 parts, from the first move to the last
//
// On the board: "-" no position, "." an empty one, "o" a block of any colour, "R G B Y P O" a colour, "1" to "5" a box of
// that strength, "x X" a chain, "#" a rock, "*" ice around the block. On the ground: "." nothing more, "i j k" ice of one
// to three layers, "c" carpet. Everything else is named in the legend, by the views of built-in elements, from the
// outside in. A firework of four positions has its parts on top:
//
//   legend: F = bigFireworkTopLeft + bigFireworkBlockView_4, f = bigFireworkTopRight,
//           b = bigFireworkBottomLeft, e = bigFireworkBottomRight
#pragma once

#include "models/ingame/InGameModel.h"

namespace game {

class LevelText {
public:
    struct Problem {
        int line;
        std::string text;
    };
    // Null when there are errors.
    static std::shared_ptr<InGameModel> read(std::string_view text, std::vector<Problem>& errors);
    // The same, but all that the InGameModelValidator finds is an error, too.
    static std::shared_ptr<InGameModel> readPlayable(std::string_view text, std::vector<Problem>& errors,
                                                     std::vector<Problem>& warnings);

    // What can be read of a text with mistakes, to be seen while somebody writes it, and never null.
    struct Reading {
        std::shared_ptr<InGameModel> level;
        std::map<std::string, std::shared_ptr<GridObjectModel>> elements; // the text's own, by their names
    };
    static Reading readAnyway(std::string_view text, std::vector<Problem>& errors);

    // The text with this board in it. Lines that say what they said before stay as they are, with all comments. Empty, with
    // errors, when the text has no word for something: it's named. What follows from the rest, such as the parts of a large
    // block or a generator's rules, may be missing in the board.
    static std::string write(const InGameModel& board, std::string_view oldText,
                             std::vector<Problem>& errors);
};

}
