// Writes the words of a button or a tab no larger than those beside it in the same window, so that neighbours look alike
// however long a word is.
#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"

namespace game {

class EvenLetters : public Scriptlet {
public:
    void onCreate() override;
    void onLateFrame() override;
    static void describe(Describe<EvenLetters>&);

private:
    float sizeAlone(); // for which its place has room
    bool isBeside(const EvenLetters& other) const;

    Ref<Label> label_;
    SceneNode* window_ = nullptr;
    float size_ = 0; // as it was drawn
    DrawnText alone_;
};

}
