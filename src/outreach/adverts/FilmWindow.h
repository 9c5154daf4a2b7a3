// A film of the captain's paper theatre, ten seconds in real time: he praises something, and Ilka knows better. It lies over
// everything. The cross ends it at any moment.
//
// Its clip moves the scenery and says who speaks.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiRect.h"

namespace game {

class FilmWindow : public Scriptlet {
public:
    Ref<ClipPlayer> curtain, captain, ilka; // a figure's first clip speaks, its second one is silent
    Ref<ClipPlayer> film;
    Ref<SceneNode> bubble, noReward; // the bubble's joint is the tip of its tail
    Ref<UiRect> paper;               // of the bubble
    Ref<Label> words, noRewardText, secondsLeft;
    Ref<Image> timeLeft;

    Event<> ended, closed; // it was seen to its end; it is gone. The second one always comes

    static std::string pathOf(const std::string& name) { return "theatre/Films/" + name; }
    static Ref<FilmWindow> play(const std::string& name,
                                bool isRewarded); // absent: there is none of this name

    void onCaptain(const std::string& textKey) { say(captain, textKey); }
    void onIlka(const std::string& textKey) { say(ilka, textKey); }
    void onSound(const std::string& name);
    void onSilence();
    void close();

    void onStart() override;
    void onFrame() override;
    static void describe(Describe<FilmWindow>&);

private:
    Steplet run();
    void say(const Ref<ClipPlayer>& who, const std::string& textKey);

    double start_ = 0; // in real time
};

}
