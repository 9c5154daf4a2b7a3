// How hard the level on the editor's desk is: once nobody has drawn for a moment, the bot plays it.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "tools/editor/BotGames.h"

namespace game {

class BotVerdict : public Scriptlet {
public:
    Ref<Label> words;
    Ref<Image> won; // a bar

    void onOpened();  // another level; one that comes back from a trial isn't played again
    void onChanged(); // it is another board now

    void onFrame() override;
    static void describe(Describe<BotVerdict>&);

private:
    void say(const std::string& text);
    void showFigures();

    BotGames bot_;
    double changedAt_ = 0; // by the real clock
    bool isTried_ = false; // the bot has begun with the board as it is
};

}
