// Words over the island for a moment, beside any conversation. Who shows one takes it away again.
#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"
#include "ui/tweens/UITweener.h"

namespace game {

class TextBlob : public Scriptlet {
public:
    Ref<Label> label;
    Ref<UITweener> tween; // brings it, and takes it away backwards

    void hide(Action<> onHidden = {}); // it is destroyed then
    static void describe(Describe<TextBlob>&);

protected:
    void appear();
};

class SimpleTextBlob : public TextBlob {
public:
    void show(const std::string& text);
    static void describe(Describe<SimpleTextBlob>&);
};

// Names the day of the story that begins.
class NewDayBlob : public TextBlob {
public:
    Ref<Label> number; // "Day 2"

    void show(int day);
    static void describe(Describe<NewDayBlob>&);
};

}
