// What a pointer does to a level that somebody draws, from its press to its release: a brush, a rectangle or a fill, mirrored if
// wanted, with an element, a line's mark, or the layers that were picked.
//
//   BoardBrush brush;
//   brush.choose("wall up");
//   brush.begin(draft, {3, 4});  brush.move(draft, {4, 4});  brush.end(draft);
//
// Wares are named as in the text: "bv_box2", "wall up", "generators"; "-" is no position, "." an empty one. "belt", "tunnel",
// "teleport" and "hint" go from the press to the release. "bears 1x2" is one more with each press.
#pragma once

#include "tools/editor/LevelDraft.h"

namespace game {

class BoardBrush {
public:
    enum class Way { Brush, Rectangle, Fill, Pick };

    Way way = Way::Brush;
    bool mirrorsAcross = false, mirrorsUp = false;

    void choose(const std::string& ware);
    const std::string& ware() const { return ware_; } // empty: what was picked
    const std::string& kind() const { return kind_; } // of a line's mark; empty: it's none

    void begin(LevelDraft& draft, IntVector2 place, bool takesOff = false);
    void move(LevelDraft& draft, IntVector2 place);
    void end(LevelDraft& draft);
    bool isAtWork() const { return from_.has_value(); }

    // The place and its mirrors, without repetitions.
    std::vector<IntVector2> mirrored(const LevelDraft& draft, IntVector2 place) const;
    // Lower left and upper right of what the release will fill, if it does.
    std::optional<std::pair<IntVector2, IntVector2>> area() const;

private:
    struct Mirror {
        bool isAcross, isUp;
    };
    std::vector<Mirror> mirrors() const;
    static IntVector2 turned(const LevelDraft& draft, IntVector2 place, Mirror mirror);
    static std::string turned(const std::string& word, Mirror mirror);
    bool isJoined() const;                           // from the press to the release
    bool isOnce() const { return kind_ == "bears"; } // wherever one presses

    void apply(LevelDraft& draft, IntVector2 place) const;
    void change(LevelDraft& draft, IntVector2 place, Mirror mirror) const;
    void takeOff(LevelDraft& draft, IntVector2 place) const;
    void fill(LevelDraft& draft, IntVector2 place) const;
    void join(LevelDraft& draft) const;

    std::string ware_ = "bv_box1", kind_, word_; // the line and the word of a mark; both empty for an element
    LevelDraft::Layers picked_;
    std::optional<IntVector2> from_;
    IntVector2 to_;
    bool takesOff_ = false;
};

}
