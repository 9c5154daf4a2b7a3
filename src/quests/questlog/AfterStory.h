// What the list of tasks shows when the story is over: thanks, and a row for each thing that there still is. Looks that were
// never tried, letters, and levels.
#pragma once

#include "engine/ui/Label.h"
#include "lobby/objects/AbstractIsoStaticObject.h"

namespace game {

class Popup;

class AfterStory : public Scriptlet {
public:
    Ref<Popup> popup;                      // of the list
    Ref<SceneNode> thanks;                 // whose place something else may take
    Ref<SceneNode> looks, letters, levels; // the rows
    Ref<Label> looksCount, lettersCount, levelsCount, play;
    std::string lettersPopup = "LettersPopup";

    void onLooks();
    void onLetters();
    void onPlay();

    void onCreate() override;
    static void describe(Describe<AfterStory>&);

private:
    void close(Action<> closed);

    Ref<AbstractIsoStaticObject> untried_; // the first thing with such a look
};

}
