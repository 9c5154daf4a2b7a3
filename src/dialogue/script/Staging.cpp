/*
 * Remembers who stands left and right from one line to the next, so speak() must be called in the
 * order of the lines.
 */
#include "dialogue/script/Staging.h"

#include "dialogue/script/ScriptWords.h"

namespace game {

Staging::Place Staging::speak(int speaker, int next) {
    constexpr int captain = ScriptWords::captain;
    bool isCaptainNear = left_ == captain || next == captain;
    bool isLeft = speaker == captain ||
                  (speaker != right_ && !isCaptainNear && (!left_ || speaker == left_ || last_ == right_));
    int &own = isLeft ? left_ : right_, &opposite = isLeft ? right_ : left_;
    // If Nora stands left and spoke last, she moves right to listen; otherwise the captain would
    // take her place and she'd be gone.
    if (speaker == captain && own == last_ && own != captain) opposite = own; // whom he answers
    own = speaker;
    if (opposite == speaker) opposite = 0;
    last_ = speaker;
    return {isLeft, opposite ? opposite : next ? next : ScriptWords::player};
}

void Staging::leave(int person) {
    for (int* place : {&left_, &right_})
        if (*place == person) *place = 0;
}

}
