// A text of the story as it is shown. Its tags were read once, from left to right; what variables hold is plain text:
//   [var=Name]  the value of that variable        |        a new line
//   [pic=3]     the speaker's mood; pica, picc    [f]      a menu even for a single answer
//   [em1]…[/em1] stressed                         [a]      not spoken: in italics
//   [lua(code)] what it gives                     [var=?Name] the player types that variable
#pragma once

#include "core/game.h"
#include "engine/base/Colour.h"

namespace game {

struct FormattedText {
    static constexpr int noAssignedPosition = -1, noPicOverride = 0;
    struct Emphasis {
        int startIndex = 0, length = 0;
        Colour color;
        bool bold = false, italic = false, underline = false;
    };

    std::string text = {};
    std::vector<Emphasis> emphases = {};
    bool italic = false;
    int position = noAssignedPosition;
    bool forceMenu = false;
    int pic = noPicOverride, picActor = noPicOverride, picConversant = noPicOverride;
    std::string variableInputPrompt = {}; // the variable that the player is asked for

    bool hasVariableInputPrompt() const { return !variableInputPrompt.empty(); }

    // For lines of talks alone, since it runs what stands in them. Emphases become tags of the text, or one style for all
    // of it.
    static FormattedText parse(const std::string& rawText, bool richTextEmphases = true);
    // For any other text, wherever it comes from: only [var=Name] and | count.
    static std::string fillIn(const std::string& rawText);
};

}
