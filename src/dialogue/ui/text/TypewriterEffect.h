// Lets the text of the label on its node appear letter by letter, evenly in time at any frame rate, with rests as a
// speaker makes them. It begins when it is enabled, and shows the whole text when it is disabled.
#pragma once

#include "core/game.h"
#include "dialogue/lines/ITypewriterEffect.h"
#include "engine/base/Event.h"
#include "engine/ui/Label.h"

namespace game {

class TypewriterEffect : public Scriptlet, public virtual ITypewriterEffect {
public:
    float restAtComma = 0, restAtEnd = 0; // seconds after a part of a sentence, and after all of it

    Event<> onTypeFinished; // also when it is cut short

    bool isPlaying() const override { return isPlaying_; }
    bool isWriting() const; // false also in a rest
    void pause() override { isPaused_ = true; }
    void unpause() override { isPaused_ = false; }
    void play() override;
    void stop() override;
    void setStartDelay(float seconds) override { startDelay_ = seconds; }

    void onCreate() override;
    void onEnable() override { play(); }
    void onFrame() override;
    void onDisable() override { stop(); }
    static void describe(Describe<TypewriterEffect>&);

protected:
    virtual float lettersPerSecond() const = 0; // 0: all at once
    // What the label shows when so many letters of the text have appeared.
    virtual std::string compose(const std::string& text, int letters) const = 0;

private:
    void plan();
    void show(int letters);

    Ref<Label> control_;
    std::string original_;
    std::vector<float> times_; // when each letter appears, in seconds after the start delay
    double time_ = 0;
    float startDelay_ = 0;
    int letters_ = 0; // that have appeared
    bool isPlaying_ = false, isPaused_ = false;
};

}
